/** Targets of casts, and the points at which projectiles start and hit. */
import type { Point } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BulletBegin, SkillTargetType } from "./skillEnums";
import { type EffectRow, parseNumbers, type SkillRow } from "./skillRows";

const { HitType } = BattleConfigure;

export const ORIGIN: Readonly<Point> = { x: 0, y: 0 };

/** Relative to the fighter, if there is one; otherwise on the field. */
export interface AnchoredPoint {
  fighter?: Entity;
  position: Point;
}

export function resolvePoint({ fighter, position }: AnchoredPoint): Point | undefined {
  if (!fighter) return position;
  return isOnField(fighter) ? plus(fighter, position) : undefined;
}

export const plus = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y });

/** 1: right, -1: left. */
export const facingOf = (fighter: Entity) => ((fighter.skinObj?.scaleX ?? 1) < 0 ? -1 : 1);

/** Dead or alive, but neither destroyed nor in its pool. */
export const isOnField = (fighter: Entity | undefined): fighter is Entity =>
  !!fighter?.isValid && !!fighter.parent;

export const hasLife = (fighter: Entity | undefined) => isOnField(fighter) && fighter.getRecordHp() !== "0";

export function offsetOf(text: string, direction = 1): Point {
  const [x = 0, y = 0] = parseNumbers(text);
  return { x: x * direction, y };
}

export const onFigure = ({ figure }: Entity, point: Point) => figure.toFieldPoint(point);

const boneOf = ({ skinObj }: Entity, name: string) => skinObj?.restingPoint(name) ?? ORIGIN;

/**
 * For a monster the first hero, for everybody else the monster nearest to the heroes. In a duel, the other side's hero.
 */
export function nearestEnemy(fighter: Entity, needsLife = true) {
  const search = fighter.entityType === EntityType.Monster ? "getNearestPlayers" : "getNearestToMonster";
  return fighter.battleUtil[search](fighter.campType, fighter, needsLife);
}

export function chooseTarget(caster: Entity, { skillTargetType }: SkillRow): Entity | undefined {
  const { battleUtil, campType } = caster;
  const isMonster = caster.entityType === EntityType.Monster;
  switch (skillTargetType) {
    case SkillTargetType.Current:
      return caster.liveTarget ?? nearestEnemy(caster);
    case SkillTargetType.Self:
      return caster;
    case SkillTargetType.Random:
      return isMonster ? nearestEnemy(caster) : battleUtil.getRandomToMonster(campType);
    case SkillTargetType.Boss:
      return battleUtil.getBossToMonster();
  }
}

/** Relative to the fighter's feet. */
export function getTargetHitPoint(
  fighter: Entity | undefined,
  { hitType }: SkillRow,
  rows: readonly EffectRow[] = [],
) {
  if (!isOnField(fighter)) return ORIGIN;
  if (rows[0]?.bulletHitPoint === 1 || hitType === HitType.Pitfall) return getHitRootPoint(fighter);
  const isOnBody = hitType === HitType.Point || hitType === HitType.Unfollow || hitType === HitType.Follow;
  return isOnBody ? getHitRandomPoint(fighter, boneOf(fighter, "hit_1"), boneOf(fighter, "hit_2")) : ORIGIN;
}

const getHitRootPoint = (fighter: Entity) => onFigure(fighter, boneOf(fighter, "root"));

/**
 * Uses the battle's random numbers, because the point decides when a projectile arrives. The number isn't stored in the
 * battle record: a replay draws the same one again.
 */
function getHitRandomPoint(fighter: Entity, a: Point, b: Point) {
  const { dice } = fighter.battleUtil;
  const between = (one: number, other: number) => Math.round(one + (other - one) * dice.next());
  return onFigure(fighter, { x: between(a.x, b.x), y: between(a.y, b.y) });
}

/** Of a projectile, on the field. */
export function getStartPos(
  caster: Entity,
  target: Entity | undefined,
  hitPoint: Point,
  { bulletBegin, bulletPos }: EffectRow,
  start: AnchoredPoint | undefined,
): Point {
  if (!caster.isValid || !caster.skinObj) return ORIGIN;
  const from = start && resolvePoint(start);
  if (from) return plus(from, offsetOf(bulletPos));
  const aim = isOnField(target) ? target : caster.dummyObj;
  if (bulletBegin === BulletBegin.Target && isOnField(aim))
    return plus(plus(aim, hitPoint), offsetOf(bulletPos));
  const bone = boneOf(caster, bulletBegin === BulletBegin.HiddenWeapon ? "anqi" : "stack_point");
  return plus(plus(caster, onFigure(caster, bone)), offsetOf(bulletPos, facingOf(caster)));
}

export const canBeAimedAt = (fighter: Entity | undefined) => isOnField(fighter) && !fighter.isNotSelectable();
