/** Whom a cast is meant for, and the points from which and at which it goes. */
import type { Point } from "#engine";
import { BattleConfigure } from "../Const/BattleConfigure";
import { EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { BulletBegin, SkillTargetType } from "./skillEnums";
import { type EffectRow, parseNumbers, type SkillRow } from "./skillRows";

const { HitType } = BattleConfigure;

export const ORIGIN: Readonly<Point> = { x: 0, y: 0 };

/** A place on the field that goes where its fighter goes, if it has one. */
export interface AnchoredPoint {
  fighter?: Entity;
  position: Point;
}

/** Nothing once that fighter has left. */
export function resolvePoint({ fighter, position }: AnchoredPoint): Point | undefined {
  if (!fighter) return position;
  return isOnField(fighter) ? plus(fighter, position) : undefined;
}

export const plus = (a: Point, b: Point): Point => ({ x: a.x + b.x, y: a.y + b.y });

/** 1 for one who looks right, -1 for one who looks left. */
export const facingOf = (fighter: Entity) => ((fighter.skinObj?.scaleX ?? 1) < 0 ? -1 : 1);

/** It is on the field, dead or alive: neither destroyed nor waiting in its pool. */
export const isOnField = (fighter: Entity | undefined): fighter is Entity =>
  !!fighter?.isValid && !!fighter.parent;

export const hasLife = (fighter: Entity | undefined) => isOnField(fighter) && fighter.getRecordHp() !== "0";

/** A point that a table holds as text; `way` -1 mirrors it. */
export function offsetOf(text: string, way = 1): Point {
  const [x = 0, y = 0] = parseNumbers(text);
  return { x: x * way, y };
}

/** A point of a fighter's resting body, y down, as a point from the fighter's feet. */
export const onFigure = ({ figure }: Entity, point: Point) => figure.onField(point);

const boneOf = ({ skinObj }: Entity, name: string) => skinObj?.restingPoint(name) ?? ORIGIN;

/** The hero in front for a monster, the monster in front for all others. */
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

/** Where on a fighter a blow lands, from its feet. `rows` may say that it is always the feet. */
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

/** It isn't recorded, but decides when a shot arrives. */
function getHitRandomPoint(fighter: Entity, a: Point, b: Point) {
  const { dice } = fighter.battleUtil;
  const between = (one: number, other: number) => Math.round(one + (other - one) * dice.next());
  return onFigure(fighter, { x: between(a.x, b.x), y: between(a.y, b.y) });
}

/** Where a projectile starts on the field. */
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
