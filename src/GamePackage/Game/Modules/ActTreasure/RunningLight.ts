/** Speeds are in the same unit, per second. */
const POSITION_DISTANCE = 100;
const START_SPEED = 2000;
const MIN_SPEED = 200;
const SPEED_LOSS_PER_TICK = 200;
const SLOW_POSITIONS = 3;
const TEN_DRAWS_SPEEDUP = 10;
/** Positions from one sound to the next. After a single draw, the prize also has a sound. */
const [SOUND_INTERVAL, SOUND_INTERVAL_OF_TEN] = [2, 3];

/** Moves the light around the board: always forward, a full lap and on to its target, slowing down at the end. */
export class RunningLight {
  /** From 1. */
  curIndex = 1;
  private lastStartIndex = 1;
  private moveSpeed = 0;
  private minSpeed = 0;
  private subSpeed = 0;
  private moveTime = 0;
  private moveStep = 0;
  /** Positions that are left to pass. */
  needMoveDis = 0;
  private isTen = false;

  constructor(private readonly places: number) {}

  moveTo(place: number, isTen: boolean) {
    const scale = isTen ? TEN_DRAWS_SPEEDUP : 1;
    this.needMoveDis = this.places + ((place - this.lastStartIndex + this.places) % this.places);
    [this.moveSpeed, this.minSpeed, this.subSpeed] = [START_SPEED, MIN_SPEED, SPEED_LOSS_PER_TICK].map(
      (x) => x * scale,
    );
    this.lastStartIndex = place;
    this.moveStep = 0;
    this.isTen = isTen;
  }

  /** Moves the light by one position at most. */
  tick(seconds: number) {
    this.moveTime += seconds;
    const hasMoved = this.needMoveDis > 0 && this.moveSpeed * this.moveTime >= POSITION_DISTANCE;
    const isSoundDue =
      hasMoved &&
      (this.isTen
        ? this.moveStep % SOUND_INTERVAL_OF_TEN === 0
        : this.moveStep % SOUND_INTERVAL === 0 || this.needMoveDis === 1);
    if (hasMoved) {
      this.moveTime = 0;
      this.curIndex = (this.curIndex % this.places) + 1;
      this.moveStep++;
      this.needMoveDis--;
    }
    if (this.needMoveDis <= SLOW_POSITIONS)
      this.moveSpeed = Math.max(this.minSpeed, this.moveSpeed - this.subSpeed);
    return { hasMoved, isSoundDue };
  }
}
