/** A place costs so much way; speeds are way in a second. */
const PLACE = 100;
const START_SPEED = 2000;
const MIN_SPEED = 200;
/** Lost with every tick once so few places are left. */
const SUB_SPEED = 200;
const SLOWS_BEFORE = 3;
/** So much faster while ten prizes are shown. */
const MOVE_SCALE = 10;
/** Of the places that it passes, every so many sound. */
const [SOUNDING, SOUNDING_OF_TEN] = [2, 3];

/** How a light runs round a board: always forward, a whole lap and on to its place, slower before it stops. */
export class RunningLight {
  /** The place that is lit, from 1. */
  curIndex = 1;
  private lastStartIndex = 1;
  private moveSpeed = 0;
  private minSpeed = 0;
  private subSpeed = 0;
  private moveTime = 0;
  private moveStep = 0;
  /** Places still to go. */
  needMoveDis = 0;
  private isTen = false;

  constructor(private readonly places: number) {}

  moveTo(place: number, isTen: boolean) {
    const scale = isTen ? MOVE_SCALE : 1;
    this.needMoveDis = this.places + ((place - this.lastStartIndex + this.places) % this.places);
    [this.moveSpeed, this.minSpeed, this.subSpeed] = [START_SPEED, MIN_SPEED, SUB_SPEED].map(
      (x) => x * scale,
    );
    this.lastStartIndex = place;
    this.moveStep = 0;
    this.isTen = isTen;
  }

  /** Lets time pass, for one place at most. The answer is whether it has moved, and whether that can be heard. */
  tick(seconds: number) {
    this.moveTime += seconds;
    const hasMoved = this.needMoveDis > 0 && this.moveSpeed * this.moveTime >= PLACE;
    const isHeard =
      hasMoved &&
      (this.isTen
        ? this.moveStep % SOUNDING_OF_TEN === 0
        : this.moveStep % SOUNDING === 0 || this.needMoveDis === 1);
    if (hasMoved) {
      this.moveTime = 0;
      this.curIndex = (this.curIndex % this.places) + 1;
      this.moveStep++;
      this.needMoveDis--;
    }
    if (this.needMoveDis <= SLOWS_BEFORE)
      this.moveSpeed = Math.max(this.minSpeed, this.moveSpeed - this.subSpeed);
    return { hasMoved, isHeard };
  }
}
