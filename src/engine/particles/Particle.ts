/*
 * Simulates one particle. The constructor rolls all random values once and picks a step function,
 * which keeps the speed or the place on the circle in its closure. `advance` ages the particle and
 * runs that step, while size, angle and colour are interpolated from the age when they are read.
 * Once `advance` returns false, the owner must drop the particle. The owner may also shift `x` and
 * `y`, so the steps add to them instead of setting them.
 */
import type { ColorSpread, Flight, Orbit, ParticleSettings, Spread } from "./particleSettings";

const RADIANS = Math.PI / 180;

/**
 * Evenly spread around the value: [100, 20] gives 80 to 120.
 */
const randomize = ([value, variance]: Spread) => value + variance * (Math.random() * 2 - 1);
const randomColor = (color: ColorSpread) => color.map(randomize) as [number, number, number, number];
const lerp = (from: number, to: number, progress: number) => from + (to - from) * progress;

/** Positions are relative to the emitter, y points up. */
export class Particle {
  x: number;
  y: number;
  private age = 0;
  private readonly life: number;
  private readonly colors: readonly [start: number[], end: number[]];
  private readonly sizes: readonly [start: number, end: number];
  private readonly spins: readonly [start: number, end: number];
  private readonly step: (dt: number) => void;
  /** Direction of flight in radians, if the picture points in that direction. */
  private heading?: number;

  constructor(settings: ParticleSettings) {
    // A large variance can push the life below 0; a life of 0 ends at the first `advance`.
    this.life = Math.max(randomize(settings.life), 0);
    this.colors = [randomColor(settings.startColor), randomColor(settings.endColor)];
    this.sizes = [randomize(settings.startSize), randomize(settings.endSize)];
    this.spins = [randomize(settings.startSpin), randomize(settings.endSpin)];
    this.x = randomize([0, settings.area[0]]);
    this.y = randomize([0, settings.area[1]]);
    // Has to come last: an orbit takes its first step in here, which reads `life` and adds to `x`
    // and `y`.
    this.step = this.motionOf(settings);
  }

  advance(dt: number) {
    this.age += dt;
    // Checked before the step, so that the progress of a living particle stays below 1.
    if (this.age >= this.life) return false;
    this.step(dt);
    return true;
  }

  get size() {
    // A negative size would turn the picture by 180 degrees instead of hiding it.
    return Math.max(lerp(...this.sizes, this.progress), 0);
  }

  /** Radians, counter-clockwise. */
  get angle() {
    return this.heading ?? lerp(...this.spins, this.progress) * RADIANS;
  }

  /** `part`: from 0 (red) to 3 (alpha). */
  color(part: number) {
    const [start, end] = this.colors;
    return lerp(start[part]!, end[part]!, this.progress) / 255;
  }

  private get progress() {
    return this.age / this.life;
  }

  private motionOf({ motion, angle }: ParticleSettings): (dt: number) => void {
    const direction = randomize(angle) * RADIANS;
    if (!motion) return () => {};
    if (motion.kind === "orbit") return this.orbit(motion, direction);
    return this.flight(motion, direction);
  }

  private flight(motion: Flight, direction: number): (dt: number) => void {
    const speed = randomize(motion.speed);
    const radial = randomize(motion.radial);
    const tangential = randomize(motion.tangential);
    const [gravityX, gravityY] = motion.gravity;
    let speedX = Math.cos(direction) * speed;
    let speedY = Math.sin(direction) * speed;
    if (motion.pointsAhead) this.heading = direction;
    return (dt) => {
      // Exactly at the centre there is no outward direction; dividing by 1 makes it 0 instead of
      // NaN, and gravity alone acts.
      const distance = Math.hypot(this.x, this.y) || 1;
      const [outX, outY] = [this.x / distance, this.y / distance];
      // The speed changes before the position. (-outY, outX) is the outward direction turned left
      // by 90 degrees, hence counter-clockwise.
      speedX += (outX * radial - outY * tangential + gravityX) * dt;
      speedY += (outY * radial + outX * tangential + gravityY) * dt;
      this.x += speedX * dt;
      this.y += speedY * dt;
      if (motion.pointsAhead) this.heading = Math.atan2(speedY, speedX);
    };
  }

  private orbit(motion: Orbit, direction: number): () => void {
    const radii = [randomize(motion.startRadius), randomize(motion.endRadius)] as const;
    const turn = randomize(motion.turn) * RADIANS;
    // Last offset from the centre of the circle. The particle is moved by the difference to the next offset, because
    // the emitter may have moved it too.
    let [offsetX, offsetY] = [0, 0];
    const step = () => {
      const radius = lerp(...radii, this.progress);
      // Taken from the age and not summed up: 180 degrees per second give a quarter of the circle
      // after 0.5 seconds.
      const angle = direction + turn * this.age;
      const [x, y] = [Math.cos(angle) * radius, Math.sin(angle) * radius];
      this.x += x - offsetX;
      this.y += y - offsetY;
      [offsetX, offsetY] = [x, y];
    };
    // Moves the particle from the centre onto its circle at once; with radius 50 and direction 0,
    // `x` grows by 50.
    step();
    return step;
  }
}
