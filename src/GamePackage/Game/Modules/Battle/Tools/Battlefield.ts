import type { Point } from "#engine";
import { FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { Monster } from "../Entity/Monster";
import type { Pet } from "../Entity/Pet";
import type { Player } from "../Entity/Player";
import type { Pokemon } from "../Entity/Pokemon";
import type { SkillRow } from "../Skill/skillRows";
import { ObjQueue } from "../Structure/ObjQueue";
import { sum } from "./bigNumberArithmetic";
import { Dice } from "./Dice";

const heroQueue = () => new ObjQueue<Player>((a, b) => a.entityOrder < b.entityOrder);

/**
 * All fighters on the field, and the search for targets. In a duel there are no monsters, and the target is the
 * other side's hero.
 */
export class Battlefield {
  /** The monster nearest to the heroes comes first. */
  readonly monsterQueue = new ObjQueue<Monster>((a, b) => a.x < b.x);
  /**
   * Heroes who fight against monsters, including clones and other players' heroes. Empty in duels and in the team
   * dungeon.
   */
  readonly heroQueue = heroQueue();
  /** For duels. In the team dungeon the left list has the whole team. */
  readonly heroLeftCampQueue = heroQueue();
  readonly heroRightCampQueue = heroQueue();
  /** Only patch scripts add heroes to it. @published */
  readonly assistHeroQueue = heroQueue();
  readonly heroQueues = [
    this.heroQueue,
    this.heroLeftCampQueue,
    this.heroRightCampQueue,
    this.assistHeroQueue,
  ];
  /** Of both sides. */
  petList: Pet[] = [];
  pokemonList: Pokemon[] = [];
  /** See `WoodenStake`. */
  stakeObj?: Entity;
  dice = new Dice();

  get allHeroes() {
    const heroes: Player[] = [];
    for (const queue of this.heroQueues) if (queue.getObjCount() > 0) heroes.push(...queue.getAllObj());
    return heroes;
  }

  get allFighters(): Entity[] {
    return [...this.allHeroes, ...this.monsterQueue.getAllObj(), ...this.petList, ...this.pokemonList];
  }

  /** Without pets and summoned creatures, which can't be hit. */
  fightersOf(camp: BattleCampType): Entity[] {
    if (camp === BattleCampType.Left)
      return [...this.heroQueue.getAllObj(), ...this.heroLeftCampQueue.getAllObj()];
    if (camp === BattleCampType.Not) return [];
    return [...this.monsterQueue.getAllObj(), ...this.heroRightCampQueue.getAllObj()];
  }

  /** @published */
  pollingCampLeft(visit: (fighter: Entity) => void) {
    for (const fighter of this.fightersOf(BattleCampType.Left)) visit(fighter);
  }

  /** @published */
  pollingCampRight(visit: (fighter: Entity) => void) {
    for (const fighter of this.fightersOf(BattleCampType.Right)) visit(fighter);
  }

  /** In a duel or, for monsters, in the team dungeon. Undefined in other fights, whose heroes are in `heroQueue`. */
  opposingHero(camp: BattleCampType): Player | undefined {
    if (camp === BattleCampType.Left) return this.heroRightCampQueue.getMinObj();
    if (camp === BattleCampType.Right) return this.heroLeftCampQueue.getMinObj();
  }

  getNearestToMonster(camp: BattleCampType, _fighter?: Entity, needsLife = true): Entity | undefined {
    if (this.monsterQueue.getObjCount() === 0) return this.opposingHero(camp);
    return this.monsterQueue.find(needsLife ? canBeAttacked : isSelectable);
  }

  getNearestPlayers(camp: BattleCampType, _fighter?: Entity, needsLife = true): Entity | undefined {
    if (this.heroQueue.getObjCount() === 0) return this.opposingHero(camp);
    return this.heroQueue.find(needsLife ? canBeAttacked : isSelectable);
  }

  /** `entityOrder` is the lane. */
  getLineNearestToMonster(entityOrder: number, _fighter?: Entity, needsLife = true) {
    const suits = needsLife ? canBeAttacked : isSelectable;
    return this.monsterQueue.find((monster) => monster.entityOrder === entityOrder && suits(monster));
  }

  getRandomToMonster(camp: BattleCampType, excluded?: ReadonlySet<Entity>): Entity | undefined {
    if (this.monsterQueue.getObjCount() === 0) return this.opposingHero(camp);
    const all = this.monsterQueue.getAllObj().filter((one) => !excluded?.has(one) && canBeAttacked(one));
    const inSight = all.filter(({ x }) => x <= BattleConfigure.SceneLength);
    const choice = inSight.length > 0 ? inSight : all;
    return this.dice.pick(choice);
  }

  getRangeToMonster(
    camp: BattleCampType,
    centre: Point,
    halfWidth: number,
    excluded?: Entity,
    maxCount?: number,
  ) {
    if (this.monsterQueue.getObjCount() === 0) return this.opposingWithin(camp, centre, halfWidth);
    return within(this.monsterQueue.getAllObj(), centre, halfWidth, excluded, maxCount);
  }

  getRangeToPlayer(
    camp: BattleCampType,
    centre: Point,
    halfWidth: number,
    excluded?: Entity,
    maxCount?: number,
  ) {
    const heroes = within(this.fightersOf(BattleCampType.Left), centre, halfWidth, excluded, maxCount);
    return heroes.length > 0 ? heroes : this.opposingWithin(camp, centre, halfWidth);
  }

  /** The enemies around a point. A pet or a summoned creature has the same enemies as its owner. */
  getRangeToEntity(
    caster: Entity,
    camp: BattleCampType,
    centre: Point,
    skill: SkillRow,
    excluded?: Entity,
    maxCount?: number,
  ) {
    const search = caster.master.entityType === EntityType.Monster ? "getRangeToPlayer" : "getRangeToMonster";
    return this[search](
      camp,
      centre,
      skill.skillRange / 2,
      excluded,
      maxCount || skill.skillTargetNum || undefined,
    );
  }

  getBossToMonster() {
    return this.monsterQueue.find((monster) => monster.isBoss);
  }

  getAllPetAttack(camp: BattleCampType) {
    return this.petsOf(camp).reduce((all, pet) => sum(all, pet.getAttr(FightAttrType.finalAttack)), "0");
  }

  getAllPetTag(camp: BattleCampType, tags: readonly number[]) {
    return this.petsOf(camp).filter(({ petConfig }) => petConfig.tag.some((tag) => tags.includes(tag)))
      .length;
  }

  private petsOf(camp: BattleCampType) {
    return this.petList.filter((pet) => pet.campType === camp);
  }

  private opposingWithin(camp: BattleCampType, centre: Point, halfWidth: number): Entity[] {
    const hero = this.opposingHero(camp);
    return hero?.isValid && Math.abs(hero.x - centre.x) <= halfWidth ? [hero] : [];
  }
}

const isSelectable = (fighter: Entity) => !fighter.isNotSelectable();

export const canBeAttacked = (fighter: Entity) => isSelectable(fighter) && fighter.getRecordHp() !== "0";

function within(fighters: Entity[], centre: Point, halfWidth: number, excluded?: Entity, maxCount?: number) {
  return fighters
    .filter((one) => one !== excluded && isSelectable(one) && Math.abs(one.x - centre.x) <= halfWidth)
    .slice(0, maxCount);
}
