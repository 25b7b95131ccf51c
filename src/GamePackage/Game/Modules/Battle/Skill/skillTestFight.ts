/** For tests: runs a short fight in which somebody has the tested skill, and returns statistics. */
import { ConfigManager, SpineObj } from "#core";
import { Clock } from "#engine";
import { DynamicConfigData, FIRST_CAREER } from "#game";
import type { ClientDriver } from "../../../../../../tests/driver/ClientDriver";
import { BattleCampType, EntityType } from "../Const/enums";
import { NO_MOUNT, NOT_WORN } from "../Const/playerFightData";
import { Entity } from "../Entity/Entity";
import { share } from "../Tools/bigNumberArithmetic";
import { Dice } from "../Tools/Dice";
import { FormulaUtil } from "../Tools/FormulaUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { type Attributes, BOSS, COMMON, fightRow, TestBattle, testSide } from "../testing";
import { SkillUtil } from "./SkillUtil";
import { SkillType } from "./skillEnums";
import type { SkillRow } from "./skillRows";

export type SkillSource = "treasure" | "pet" | "worn" | "scroll" | "career" | "chosen" | "boss";

export interface TestedSkill {
  source: SkillSource;
  skill: SkillRow;
  /** Of the pet, scroll or career that has the tested skill. */
  id?: number;
  level?: number;
}

export interface FightSetup {
  hero?: Attributes;
  foes?: Attributes;
  /** Ids of the monsters in each wave. By default three monsters and a boss. */
  wave?: number[];
  /**
   * In addition to the tested skill: keys of `t_SkillEquip`, keys of `t_Pet`, and automatic or passive skills (`worn`).
   */
  scrolls?: number[];
  pets?: number[];
  worn?: number[];
  seconds?: number;
  /**
   * From 0 to 1: the result of every draw that decides whether something with a certain chance happens. At 0, the
   * default, everything possible happens.
   */
  draw?: number;
  /** Called once per second while the hero is alive. */
  meanwhile?(hero: Entity, arena: TestBattle): void;
}

/** From the point of view of the tested skill's owner. */
export class FightStats {
  dealt = 0;
  taken = 0;
  healed = 0;
  /**
   * Casts of skills with a button, and of other skills. Each adds the seconds left until `MAX_SECONDS`, so earlier ones
   * count more.
   */
  buttons = 0;
  ownCasts = 0;
  /** Sum of the monsters' x positions in each second. Shows whether the skill changes their speed. */
  distance = 0;
  /** Of all stunned, frozen and knocked-up enemies together. */
  controlledSeconds = 0;
  limit = 0;
  /** Earlier ones count more, as with `buttons`. */
  kills = 0;
  /**
   * By skill id the number of hits, or of casts if the skill deals no damage. By buff id how often the buff was added.
   */
  readonly acts = new Map<number, number>();
  /** By their chance of success in ten-thousandths. */
  readonly draws = new Map<number, number>();

  count(key: number, counts = this.acts) {
    counts.set(key, (counts.get(key) ?? 0) + 1);
  }
}

const SECONDS = 12;
const MAX_SECONDS = 60;
/** Length, in seconds, of the frame after each battle second. */
const FRAME_TIME = 0.25;
/** Initial share of the hero's hit points (ten-thousandths): less than all, so that healing has an effect. */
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

const cleanups: (() => void)[] = [];

/** Until the end of the fight. `vi.spyOn` isn't used, because it would record every call. */
function replace<Owner extends object, Key extends keyof Owner>(owner: Owner, key: Key, value: Owner[Key]) {
  const before = Object.getOwnPropertyDescriptor(owner, key) ?? {};
  Object.defineProperty(owner, key, { value, configurable: true });
  cleanups.push(() => Object.defineProperty(owner, key, before));
}

export async function simulateFight(client: ClientDriver, tested: TestedSkill, setting: FightSetup) {
  try {
    equip(tested, setting);
    fixRandomDraws(setting);
    // Otherwise hits would wait for their effects to load, but only in the first fight, and the fights would differ.
    replace(SpineObj, "startCutEffect", true);
    const arena = arenaFor(tested, setting);
    cleanups.push(() => arena.view.dispose());
    const outcome = watch(arena, tested.source === "boss" ? BattleCampType.Right : BattleCampType.Left);
    const { scene } = arena;
    scene.start();
    scene.pause();
    await client.until(() => isLoaded(arena), "the fighters");
    const [hero] = arena.heroes;
    hero.hpObj?.setHp(share(hero.getMaxHp(), HEALTH));
    if (tested.source === "chosen") scene.learnSkill(hero, tested.skill);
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
    for (const undo of cleanups.splice(0).reverse()) undo();
  }
}

const isLoaded = ({ monsters, heroes, battle }: TestBattle) =>
  monsters.length > 0 &&
  [...monsters, ...heroes, ...battle.petList, ...battle.pokemonList].every(({ skinObj }) =>
    skinObj?.isLoadComplete(),
  );

/** Also removes the squad skills of the other pets, and passive skills of the career and the boss. */
function equip(
  { source, skill, id = 0, level = 10 }: TestedSkill,
  { hero, scrolls = [], pets: lent = [] }: FightSetup,
) {
  const { t_Pet, t_skill, t_monster, t_Career, t_SkillEquip } = DynamicConfigData;
  // Of several pets with the same tag, only the best one gives its squad skill.
  const pets = lent.filter((pet) => source !== "pet" || t_Pet[pet].tag[0] !== t_Pet[id].tag[0]);
  const { attrs } = testSide({ ...HERO, ...hero });
  const withOwn = (wanted: SkillSource, others: number[]) => [
    ...new Set(source === wanted ? [id, ...others] : others),
  ];
  const careerId = source === "career" ? id : FIRST_CAREER;
  const owned = Object.values(t_SkillEquip).map((row) => t_skill[row.skill]);
  replace(LocalPlayer, "attribute", (attribute) => attrs[attribute]?.value ?? "0");
  replace(LocalPlayer, "careerId", careerId);
  replace(LocalPlayer, "skills", slotted(withOwn("scroll", scrolls)));
  replace(LocalPlayer, "pets", slotted(withOwn("pet", pets)));
  replace(LocalPlayer, "collections", source === "treasure" ? [[skill.skillId, level]] : []);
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
      [BOSS]: { ...t_monster[BOSS], passiveSkills: source === "boss" ? [skill.skillId] : [] },
    }),
  ]);
  replace(ConfigManager, "get", (name) => tables.get(name) ?? get(name));
}

function fixRandomDraws({ draw = 0 }: FightSetup) {
  const { isLottery } = FormulaUtil;
  let [draws, isChance] = [0, false];
  replace(Dice.prototype, "next", () => (isChance ? draw : 0.5));
  replace(FormulaUtil, "isLottery", (...lottery) => {
    isChance = true;
    const outcome = isLottery(...lottery);
    isChance = false;
    return outcome;
  });
  replace(FormulaUtil, "getRandomNum", (max) => draws++ % (max + 1));
  replace(Dice.prototype, "pick", (choices) => choices[draws++ % choices.length]);
}

function arenaFor(
  { source, skill }: TestedSkill,
  { foes, wave = [COMMON, COMMON, COMMON, BOSS], worn = [] }: FightSetup,
) {
  const waves = { mosterId1: wave, mosterId2: wave, mosterId3: wave };
  const arena = new TestBattle(
    fightRow({ ...waves, maxTime: 2000 * MAX_SECONDS, bornPoint: 0, autoUseSkill: 1 }),
    {
      getLeftHeroOtherSkill: () => (source === "worn" ? [...worn, skill.skillId] : worn),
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
  const left = () => MAX_SECONDS - battle.getRunTime();
  const measureHpChange = (fighter: Entity, callback: () => void) => {
    const before = Number(fighter.getHp());
    callback();
    return Math.abs(Number(fighter.getHp()) - before);
  };
  battle.battleTimerMgr.listen((dt) => {
    for (const enemy of battle.fightersOf(
      side === BattleCampType.Left ? BattleCampType.Right : BattleCampType.Left,
    ))
      if (enemy.isControlledState()) outcome.controlledSeconds += dt;
  });
  const { isLottery } = FormulaUtil;
  replace(FormulaUtil, "isLottery", (chance, ...draw) => {
    outcome.count(chance, outcome.draws);
    return isLottery(chance, ...draw);
  });
  replace(Entity.prototype, "loseHp", function (this: Entity, amount) {
    outcome[this.campType === side ? "taken" : "dealt"] += measureHpChange(this, () =>
      loseHp.call(this, amount),
    );
    if (this.campType !== side && this.getHp() === "0") outcome.kills += left();
  });
  replace(Entity.prototype, "addHp", function (this: Entity, ...healing) {
    const healed = measureHpChange(this, () => addHp.apply(this, healing));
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
