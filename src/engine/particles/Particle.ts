import type { ColorSpread, Flight, Orbit, ParticleSettings, Spread } from "./particleSettings";

const RADIANS = Math.PI / 180;

const around = ([value, variance]: Spread) => value + variance * (Math.random() * 2 - 1);
const colorAround = (color: ColorSpread) => color.map(around) as [number, number, number, number];
const between = (from: number, to: number, share: number) => from + (to - from) * share;

/** One particle of an effect. Positions are relative to the emitter, y points up. */
export class Particle {
  x: number;
  y: number;
  private age = 0;
  private readonly life: number;
  private readonly colors: readonly [start: number[], end: number[]];
  private readonly sizes: readonly [start: number, end: number];
  private readonly spins: readonly [start: number, end: number];
  private readonly step: (dt: number) => void;
  /** The particle's direction of flight in radians, if its picture points in that direction. */
  private heading?: number;

  constructor(settings: ParticleSettings) {
    this.life = Math.max(around(settings.life), 0);
    this.colors = [colorAround(settings.startColor), colorAround(settings.endColor)];
    this.sizes = [around(settings.startSize), around(settings.endSize)];
    this.spins = [around(settings.startSpin), around(settings.endSpin)];
    this.x = around([0, settings.area[0]]);
    this.y = around([0, settings.area[1]]);
    this.step = this.motionOf(settings);
  }

  /** Moves the particle. Returns false at the end of its life. */
  advance(dt: number) {
    this.age += dt;
    if (this.age >= this.life) return false;
    this.step(dt);
    return true;
  }

  get size() {
    return Math.max(between(...this.sizes, this.share), 0);
  }

  /** Rotation of the particle in radians, counter-clockwise. */
  get angle() {
    return this.heading ?? between(...this.spins, this.share) * RADIANS;
  }

  /** Returns one part of the particle's current colour, from 0 to 1: 0 is red, 3 is alpha. */
  color(part: number) {
    const [start, end] = this.colors;
    return between(start[part]!, end[part]!, this.share) / 255;
  }

  private get share() {
    return this.age / this.life;
  }

  private motionOf({ motion, angle }: ParticleSettings): (dt: number) => void {
    const direction = around(angle) * RADIANS;
    if (!motion) return () => {};
    if (motion.kind === "orbit") return this.orbit(motion, direction);
    return this.flight(motion, direction);
  }

  private flight(motion: Flight, direction: number): (dt: number) => void {
    const speed = around(motion.speed);
    const radial = around(motion.radial);
    const tangential = around(motion.tangential);
    const [gravityX, gravityY] = motion.gravity;
    let speedX = Math.cos(direction) * speed;
    let speedY = Math.sin(direction) * speed;
    if (motion.pointsAhead) this.heading = direction;
    return (dt) => {
      const distance = Math.hypot(this.x, this.y) || 1;
      const [outX, outY] = [this.x / distance, this.y / distance];
      speedX += (outX * radial - outY * tangential + gravityX) * dt;
      speedY += (outY * radial + outX * tangential + gravityY) * dt;
      this.x += speedX * dt;
      this.y += speedY * dt;
      if (motion.pointsAhead) this.heading = Math.atan2(speedY, speedX);
    };
  }

  private orbit(motion: Orbit, direction: number): () => void {
    const radii = [around(motion.startRadius), around(motion.endRadius)] as const;
    const turn = around(motion.turn) * RADIANS;
    // The particle's last offset from the centre of its circle. The particle is moved by the difference to the next
    // offset, because the emitter may have moved it too.
    let [placeX, placeY] = [0, 0];
    const step = () => {
      const radius = between(...radii, this.share);
      const angle = direction + turn * this.age;
      const [x, y] = [Math.cos(angle) * radius, Math.sin(angle) * radius];
      this.x += x - placeX;
      this.y += y - placeY;
      [placeX, placeY] = [x, y];
    };
    step();
    return step;
  }
}
