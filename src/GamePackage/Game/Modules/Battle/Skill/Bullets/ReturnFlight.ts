import type { Node, Point } from "#engine";
import { FormulaUtil } from "../../Tools/FormulaUtil";
import { RADIANS_PER_DEGREE } from "./BulletSkill";

const CIRCLE = { height: 220, radius: 100 };
/** How far ahead the projectile looks for the circle. It turns until the circle lies ahead. */
const SIGHT = 1000;

enum Stage {
  Approach = -1,
  Choose = 0,
  FlyIn = 1,
  Circle = 2,
}

/** Doesn't choose the shorter way: 0 and 360 are different angles. */
export const turnTowards = (angle: number, wanted: number, step: number) =>
  Math.abs(wanted - angle) <= step ? wanted : angle + Math.sign(wanted - angle) * step;

/** Adds or subtracts 360 degrees so that the difference is smallest. */
function getMinTargetAngle(a: number, b: number): [number, number] {
  const forms = (angle: number) => (angle < 0 ? [angle, angle + 360] : [angle - 360, angle]);
  const pairs = forms(a).flatMap((one) => forms(b).map((other): [number, number] => [one, other]));
  return pairs.reduce((best, pair) =>
    Math.abs(pair[0] - pair[1]) < Math.abs(best[0] - best[1]) ? pair : best,
  );
}

/** A projectile without a target flies back to its caster, then in circles above the caster's head. */
export class ReturnFlight {
  stage = Stage.Approach;
  private cutPoint: Point = { x: 0, y: 0 };
  /** 1 is counter-clockwise. */
  private dir = 1;

  constructor(private readonly shot: Node) {}

  /** `turn` is the maximum, in degrees. */
  step(caster: Point, stepLength: number, turn: number) {
    const centre = { x: caster.x, y: caster.y + CIRCLE.height };
    if (this.stage === Stage.Approach) this.approach(centre, stepLength, turn);
    else if (this.stage === Stage.Choose) this.choose(centre);
    else if (this.stage === Stage.FlyIn) this.flyIn(centre, stepLength, turn);
    else this.circle(centre, stepLength);
  }

  private approach(centre: Point, stepLength: number, turn: number) {
    const { shot } = this;
    const isOutside = distance(shot, centre) >= CIRCLE.radius;
    this.steer(centre, isOutside ? turn : 0);
    shot.position = this.ahead(stepLength);
    const far = this.ahead(SIGHT);
    if (
      isOutside &&
      FormulaUtil.checkLineCircleIntersect(shot.x, shot.y, far.x, far.y, centre.x, centre.y, CIRCLE.radius)
    )
      this.stage = Stage.Choose;
  }

  /**
   * The projectile enters the circle at its left or right edge, as seen from the projectile, whichever needs the
   * smaller turn.
   */
  private choose(centre: Point) {
    const { shot } = this;
    const radius = FormulaUtil.getTargetAngle(shot, centre);
    const sameSign = shot.x >= centre.x === shot.y >= centre.y;
    const [preferred, other] = (sameSign ? [-90, 90] : [90, -90]).map((side) =>
      onCircle(centre, radius + side),
    );
    const turnTo = (point: Point) => {
      const [wanted, angle] = getMinTargetAngle(FormulaUtil.getTargetAngle(point, shot), shot.angle);
      return Math.abs(wanted - angle);
    };
    this.cutPoint = turnTo(other) < turnTo(preferred) - 1e-9 ? other : preferred;
    this.stage = Stage.FlyIn;
  }

  private flyIn(centre: Point, stepLength: number, turn: number) {
    const { shot } = this;
    this.steer(this.cutPoint, turn);
    const next = this.ahead(stepLength);
    if (next.y !== shot.y) this.dir = next.y > shot.y === shot.x >= centre.x ? 1 : -1;
    shot.position = next;
    if (distance(shot, this.cutPoint) <= stepLength) this.stage = Stage.Circle;
  }

  private circle(centre: Point, stepLength: number) {
    const { shot } = this;
    const next = onCircle(
      centre,
      FormulaUtil.getTargetAngle(shot, centre) + (this.dir * stepLength) / CIRCLE.radius / RADIANS_PER_DEGREE,
    );
    shot.angle = FormulaUtil.getTargetAngle(next, shot);
    shot.position = next;
  }

  private steer(point: Point, turn: number) {
    const [wanted, angle] = getMinTargetAngle(FormulaUtil.getTargetAngle(point, this.shot), this.shot.angle);
    this.shot.angle = turnTowards(angle, wanted, turn);
  }

  private ahead(stepLength: number) {
    return onCircle(this.shot, this.shot.angle, stepLength);
  }
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y);

const onCircle = ({ x, y }: Point, degrees: number, radius = CIRCLE.radius): Point => ({
  x: x + radius * Math.cos(degrees * RADIANS_PER_DEGREE),
  y: y + radius * Math.sin(degrees * RADIANS_PER_DEGREE),
});
