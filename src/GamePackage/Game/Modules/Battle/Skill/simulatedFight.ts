/** For tests: a short fight in which one side owns one thing, and what came of it. */
import { ConfigManager, SpineObj } from "#core";
import { Clock } from "#engine";
import { DynamicConfigData, FIRST_CAREER } from "#game";
import type { ClientDriver } from "../../../../../../tests/driver/ClientDriver";
import { NO_MOUNT, NOT_WORN } from "../Const/battleReport";
import { BattleCampType, EntityType } from "../Const/enums";
import { Entity } from "../Entity/Entity";
import { share } from "../Tools/bigNumberText";
import { Dice } from "../Tools/Dice";
import { FormulaUtil } from "../Tools/FormulaUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { type Attributes, BOSS, COMMON, fightRow, TestBattle, testSide } from "../testing";
import { SkillUtil } from "./SkillUtil";
import { SkillType } from "./skillEnums";
import type { SkillRow } from "./skillRows";

/** The ways in which a skill comes into a fight. */
export type SkillSource = "treasure" | "pet" | "worn" | "scroll" | "career" | "chosen" | "boss";

export interface TestedSkill {
  door: SkillSource;
  skill: SkillRow;
  /** Of its pet, scroll or career. */
  id?: number;
  level?: number;
}

export interface FightSetup {
  hero?: Attributes;
  foes?: Attributes;
  /** Who comes in each wave; without it three monsters and a boss. */
  wave?: number[];
  /** Keys of `t_SkillEquip` and of `t_Pet`, and skills that the hero casts by itself. */
  scrolls?: number[];
  pets?: number[];
  worn?: number[];
  seconds?: number;
  /** The fraction that is drawn for every chance. Without it each one above 0 comes true. */
  draw?: number;
  /** Done once in every second. */
  meanwhile?(hero: Entity, arena: TestBattle): void;
}

/** As the owner's side sees it. */
export class FightStats {
  dealt = 0;
  taken = 0;
  healed = 0;
  /** For each cast of a button, and of what the hero casts by itself, the seconds that were left: more if they come sooner. */
  buttons = 0;
  ownCasts = 0;
  /** The sum of the enemies' places in every second. */
  distance = 0;
  /** Seconds for which enemies were stunned, frozen or in the air. */
  held = 0;
  limit = 0;
  /** Like the casts: more if they come sooner. */
  kills = 0;
  /** By the id of a skill: its hits, or its casts if it deals nothing. By the id of a buff: how often it was given. */
  readonly acts = new Map<number, number>();
  /** By the chance, in ten-thousandths: how often it was tried. */
  readonly draws = new Map<number, number>();

  count(key: number, counts = this.acts) {
    counts.set(key, (counts.get(key) ?? 0) + 1);
  }
}

const SECONDS = 12;
const LONGEST = 60;
/** What goes by frame time gets so much of it with each second of steps. */
const FRAME_TIME = 0.25;
/** Of its hit points, at the start: there is something to heal. */
const HEALTH = 7000;

const COEFFICIENTS = { attackCoefficient: 10_000, skillCoefficient: 10_000, beaBackCoefficient: 10_000 };
const HERO: Attributes = {
  finalHp: 1e7,
  finalAttack: 1000,
  finalAttackSpeed: 10_000,
  critDamage: 15_000,
  ...COEFFICIENTS,
  PeltCoefficient: 10_000,
  beaBackInterval: 10,
};
const FOES: Attributes = { finalHp: 1e7, finalAttack: 1000, critDamage: 15_000 };

const slotted = (ids: number[]) => ids.map((id, pos) => ({ id, pos, level: 1 }));

/** What puts back all that a fight has replaced. Spies would note every one of a million calls. */
const undoings: (() => void)[] = [];

function replace<Owner extends object, Key extends keyof Owner>(owner: Owner, key: Key, value: Owner[Key]) {
  const before = Object.getOwnPropertyDescriptor(owner, key) ?? {};
  Object.defineProperty(owner, key, { value, configurable: true });
  undoings.push(() => Object.defineProperty(owner, key, before));
}

export async function simulateFight(client: ClientDriver, thing: TestedSkill, setting: FightSetup) {
  try {
    equip(thing, setting);
    loadDice(setting);
    // A blow would wait for its effect to load, but only in the first fight.
    replace(SpineObj, "startCutEffect", true);
    const arena = arenaFor(thing, setting);
    undoings.push(() => arena.view.dispose());
    const outcome = watch(arena, thing.door === "boss" ? BattleCampType.Right : BattleCampType.Left);
    const { scene } = arena;
    scene.start();
    scene.pause();
    await client.until(() => isLoaded(arena), "the fighters");
    const [hero] = arena.heroes;
    hero.hpObj?.setHp(share(hero.getMaxHp(), HEALTH));
    if (thing.door === "chosen") scene.learnSkill(hero, thing.skill);
    outcome.limit = scene.getBattleTime();
    for (let second = 0; second < (setting.seconds ?? SECONDS) && !arena.isOver; second++) {
      scene.resume();
      arena.step(1);
      scene.pause();
      Clock.tick(FRAME_TIME);
      await client.wait();
      await client.until(() => arena.isOver || isLoaded(arena), "the next wave");
      if (hero.isAlive) setting.meanwhile?.(hero, arena);
      for (const { x } of arena.monsters) outcome.distance += x;
    }
    return structuredClone(outcome);
  } finally {
    for (const undo of undoings.splice(0).reverse()) undo();
  }
}

const isLoaded = ({ monsters, heroes, battle }: TestBattle) =>
  monsters.length > 0 &&
  [...monsters, ...heroes, ...battle.petList, ...battle.pokemonList].every(({ skinObj }) =>
    skinObj?.isLoadComplete(),
  );

/** The player has nothing but the thing and what the setting lends; pets, career and boss lose their other gifts. */
function equip(
  { door, skill, id = 0, level = 10 }: TestedSkill,
  { hero, scrolls = [], pets: lent = [] }: FightSetup,
) {
  const { t_Pet, t_skill, t_monster, t_Career, t_SkillEquip } = DynamicConfigData;
  // Of pets that share a tag only the best one gives its gift.
  const pets = lent.filter((pet) => door !== "pet" || t_Pet[pet].tag[0] !== t_Pet[id].tag[0]);
  const { attrs } = testSide({ ...HERO, ...hero });
  const withOwn = (wanted: SkillSource, others: number[]) => [
    ...new Set(door === wanted ? [id, ...others] : others),
  ];
  const careerId = door === "career" ? id : FIRST_CAREER;
  const owned = Object.values(t_SkillEquip).map((row) => t_skill[row.skill]);
  replace(LocalPlayer, "attribute", (attribute) => attrs[attribute]?.value ?? "0");
  replace(LocalPlayer, "careerId", careerId);
  replace(LocalPlayer, "skills", slotted(withOwn("scroll", scrolls)));
  replace(LocalPlayer, "pets", slotted(withOwn("pet", pets)));
  replace(LocalPlayer, "collections", door === "treasure" ? [[skill.skillId, level]] : []);
  replace(LocalPlayer, "skillDelays", []);
  replace(LocalPlayer, "hasSkill", () => true);
  replace(LocalPlayer, "skillLevel", () => 1);
  replace(LocalPlayer, "petLevel", () => 1);
  replace(LocalPlayer, "skillsOfQuality", (rank) =>
    owned.filter(({ skillRank }) => skillRank === rank).map(({ skillId }) => [skillId, 1]),
  );

  const { get } = ConfigManager;
  const changed = (name: string, rows: object) =>
    [name, Object.assign(Object.create(get(name)), rows)] as const;
  const tables = new Map([
    changed("t_skill", { [skill.skillId]: skill }),
    changed("t_Pet", Object.fromEntries(pets.map((pet) => [pet, { ...t_Pet[pet], squadSkill: 0 }]))),
    changed("t_Career", { [careerId]: { ...t_Career[careerId], skillStage4: [], skillStage5: [] } }),
    changed("t_monster", {
      [BOSS]: { ...t_monster[BOSS], passiveSkills: door === "boss" ? [skill.skillId] : [] },
    }),
  ]);
  replace(ConfigManager, "get", (name) => tables.get(name) ?? get(name));
}

function loadDice({ draw = 0 }: FightSetup) {
  const { isLottery } = FormulaUtil;
  let [draws, isChance] = [0, false];
  replace(Dice.prototype, "next", () => (isChance ? draw : 0.5));
  replace(FormulaUtil, "isLottery", (...lottery) => {
    isChance = true;
    const outcome = isLottery(...lottery);
    isChance = false;
    return outcome;
  });
  replace(FormulaUtil, "getRandomNum", (most) => draws++ % (most + 1));
  replace(Dice.prototype, "pick", (choices) => choices[draws++ % choices.length]);
}

function arenaFor(
  { door, skill }: TestedSkill,
  { foes, wave = [COMMON, COMMON, COMMON, BOSS], worn = [] }: FightSetup,
) {
  const waves = { mosterId1: wave, mosterId2: wave, mosterId3: wave };
  const arena = new TestBattle(
    fightRow({ ...waves, maxTime: 2000 * LONGEST, bornPoint: 0, autoUseSkill: 1 }),
    {
      getLeftHeroOtherSkill: () => (door === "worn" ? [...worn, skill.skillId] : worn),
      getBattleHeroMount: () => NO_MOUNT,
      getBattleHeroHiddenWeapon: () => NOT_WORN,
      getBattleHeroBackDecoration: () => NOT_WORN,
      getBattleGodEquip: () => NOT_WORN,
    },
  );
  arena.view.visible = false;
  const attributes = Object.values(testSide({ ...FOES, ...foes }).attrs);
  arena.scene.setFinalHp = (monster) => {
    for (const attribute of attributes) if (attribute) monster.setAttr(attribute.id, attribute.value);
  };
  return arena;
}

function watch({ battle }: TestBattle, side: BattleCampType) {
  const outcome = new FightStats();
  const { subHp, loseHp, addHp, addBuff } = Entity.prototype;
  const { playSkill } = SkillUtil.prototype;
  const left = () => LONGEST - battle.getRunTime();
  const change = (fighter: Entity, callback: () => void) => {
    const before = Number(fighter.getHp());
    callback();
    return Math.abs(Number(fighter.getHp()) - before);
  };
  battle.battleTimerMgr.listen((dt) => {
    for (const enemy of battle.fightersOf(
      side === BattleCampType.Left ? BattleCampType.Right : BattleCampType.Left,
    ))
      if (enemy.isControlledState()) outcome.held += dt;
  });
  const { isLottery } = FormulaUtil;
  replace(FormulaUtil, "isLottery", (chance, ...draw) => {
    outcome.count(chance, outcome.draws);
    return isLottery(chance, ...draw);
  });
  replace(Entity.prototype, "loseHp", function (this: Entity, amount) {
    outcome[this.campType === side ? "taken" : "dealt"] += change(this, () => loseHp.call(this, amount));
    if (this.campType !== side && this.getHp() === "0") outcome.kills += left();
  });
  replace(Entity.prototype, "addHp", function (this: Entity, ...healing) {
    const healed = change(this, () => addHp.apply(this, healing));
    if (this.campType === side && !healing[1]) outcome.healed += healed;
  });
  replace(Entity.prototype, "subHp", function (this: Entity, ...hit) {
    const landed = subHp.apply(this, hit);
    if (landed && hit[3]) outcome.count(hit[3].skillId);
    return landed;
  });
  replace(Entity.prototype, "addBuff", function (this: Entity, ...buff) {
    outcome.count(buff[2]);
    addBuff.apply(this, buff);
  });
  replace(SkillUtil.prototype, "playSkill", function (this: SkillUtil, ...cast) {
    const [, caster, { skillId, skillType, activeSkill, initialDamage }] = cast;
    if (skillType === SkillType.Skill && !initialDamage) outcome.count(skillId);
    if (skillType === SkillType.Skill && caster.entityType === EntityType.Hero)
      outcome[activeSkill ? "buttons" : "ownCasts"] += left();
    playSkill.apply(this, cast);
  });
  return outcome;
}
