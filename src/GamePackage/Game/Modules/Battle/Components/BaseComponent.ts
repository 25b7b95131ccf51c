import type { Entity } from "../Entity/Entity";

/** One job of a fighter, done once in every step of the battle. */
export class BaseComponent<Owner extends Entity = Entity> {
  constructor(readonly entityNode: Owner) {}

  start() {}
  /** `dt` is in battle seconds, with the speed in it already. */
  update(_dt: number, _speed: number) {}
  onClear() {}
  /** Those that attack look for a target at once when asked. */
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

/** Each class says which kind of fighter it serves; the modes' lists give it to no other. */
type ComponentClass = new (owner: any) => BaseComponent;

const classes: { [Name in ComponentName]?: ComponentClass } = {};

/** Lets fighters take these components by name. */
export function registerComponents(more: typeof classes) {
  Object.assign(classes, more);
}

export function createComponent(name: ComponentName, owner: object) {
  const Component = classes[name];
  if (!Component) throw new Error(`no battle component is registered as "${name}"`);
  return new Component(owner);
}
