import type { Entity } from "../Entity/Entity";

/** Each of a fighter's components does one job in every step of the battle. */
export class BaseComponent<Owner extends Entity = Entity> {
  constructor(readonly entityNode: Owner) {}

  start() {}
  /** Arguments as in `StepListener`. */
  update(_dt: number, _speed: number) {}
  onClear() {}
  /** Only attack components have this method. */
  seekTargetObj?(): void;
}

export type ComponentName =
  | "AttackComponent"
  | "PvpAttackComponent"
  | "MoveComponent"
  | "FollowComponent"
  | "SearchTargetComponent"
  | "PlayerAIComponent"
  | "MonsterAIComponent"
  | "PutAIComponent"
  | "PokemonAIComponent"
  | "PokemonAttackComponent"
  | "PokemonMoveComponent"
  | "HpRecoverComponent"
  | "TimeBleedComponent"
  | "CoinAttackCompont"
  | "CoinMoveComponent"
  | "CoinFollowComponent"
  | "CoinPutAIComponent"
  | "CoinMonsterAIComponent"
  | "FaceComponent"
  | "SkillAIComponent"
  | "CollectionSkillAIComponent"
  | "BuffComponent"
  | "EgoAIComponent";

/**
 * `any`, because each class requires a certain kind of fighter. `BattleModeConfigure` only gives fighters components
 * that fit them.
 */
type ComponentClass = new (owner: any) => BaseComponent;

const classes: { [Name in ComponentName]?: ComponentClass } = {};

/** Importing the classes here would be circular: they extend `BaseComponent`. */
export function registerComponents(more: typeof classes) {
  Object.assign(classes, more);
}

export function createComponent(name: ComponentName, owner: object) {
  const Component = classes[name];
  if (!Component) throw new Error(`no battle component is registered as "${name}"`);
  return new Component(owner);
}
