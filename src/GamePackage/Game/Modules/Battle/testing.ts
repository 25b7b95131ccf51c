/** Battles for tests, separate from the chapter battle of the running client. */
import { onTestFinished, vi } from "vitest";
import { ConfigManager, LayerDepth, ViewManager } from "#core";
import { BattleType, BindManager, DynamicConfigData, FightAttrType } from "#game";
import { createPart, UIComponent } from "#uikit";
import type { Client } from "../../../../../tests/client";
import { BattleParam } from "./BattleParam";
import { BattleConfigure } from "./Const/BattleConfigure";
import { BattleCampType, CharacterState, FightType } from "./Const/enums";
import type { FightRow, PetRow } from "./Const/fightRowTypes";
import type { ReportSide } from "./Const/playerFightData";
import type { Entity } from "./Entity/Entity";
import type { HarmedEvent } from "./Entity/fighterEvents";
import { Monster } from "./Entity/Monster";
import { Pet } from "./Entity/Pet";
import { Player } from "./Entity/Player";
import type { BuffExtra } from "./Manager/Buff";
import { BuffTriggerType, type BuffType, SkillType } from "./Skill/skillEnums";
import type { BuffRow, SkillRow } from "./Skill/skillRows";
import { Dice } from "./Tools/Dice";

export type Attributes = { [Name in keyof typeof FightAttrType]?: number | string };

/**
 * Turns names into the game's numeric ids and values into text: `{ finalHp: 1000 }` becomes one
 * entry with the id `FightAttrType.finalHp` and the value "1000". A name that isn't in the enum
 * would get an undefined id, which the type of the keys prevents.
 */
const numbered = (attributes: Attributes) =>
  Object.entries(attributes).map(([name, value]) => ({
    id: FightAttrType[name as keyof Attributes],
    value: String(value),
  }));

/** Keys of `t_monster`. */
export const [COMMON, BOSS] = [5001, 5003];

/** With the difficulty of the first chapter. */
export const fightRow = (more: Partial<FightRow> = {}): FightRow => ({
  fightId: 1001,
  battleType: BattleType.Boss,
  fightType: FightType.Normal,
  maxTime: 0,
  mosterId1: [COMMON],
  bornPoint: 2,
  monsterSize: 100,
  map: 1,
  autoUseSkill: 0,
  nextAnimation: "",
  ...more,
});

/** Deals 100 % of the attack. */
export const testSkill = (more: Partial<SkillRow> = {}): SkillRow => ({
  ...DynamicConfigData.t_skill[DynamicConfigData.t_monster[COMMON].monsterSkill],
  skillId: 990_000,
  skillType: SkillType.Skill,
  initialDamage: 10_000,
  upgradeDamage: 0,
  triggerId: "",
  ...more,
});

/**
 * A side of a battle report, with the attributes keyed by their id. An `attrs` in `more` replaces
 * them altogether.
 */
export const testSide = (attributes: Attributes, more: Partial<ReportSide> = {}): ReportSide => ({
  role: { id: 1, level: 1 },
  attrs: Object.fromEntries(numbered(attributes).map((attribute) => [attribute.id, attribute])),
  ...more,
});

/** By key, also of a table that can't be iterated. */
export function rowsOf<Name extends keyof Tables>(name: Name): Record<number, Tables[Name]> {
  const table = ConfigManager.get(name);
  // A table with `getkeys` is copied into a plain object, so that it can be spread. Other tables
  // are returned as they are, so a caller must not change the result.
  return table?.getkeys ? Object.fromEntries(table.getkeys.map((key: string) => [key, table[key]])) : table;
}

/**
 * Adds rows to tables, or replaces rows, until the test ends. A row with an existing key replaces
 * the old one as a whole, not field by field. Tables that aren't named still come from the real
 * `get`, which is why it is taken before the spy is installed.
 */
export function withRows(tables: Record<string, object>) {
  const { get } = ConfigManager;
  const more = new Map(
    Object.entries(tables).map(([name, rows]) => [name, { ...rowsOf(name as keyof Tables), ...rows }]),
  );
  const spy = vi.spyOn(ConfigManager, "get").mockImplementation((name) => more.get(name) ?? get(name));
  onTestFinished(() => spy.mockRestore());
}

/** Replaces the random numbers of all battles. */
export function withChance(source: () => number) {
  // Changed on the prototype, so dice that already exist use the source too. The original must be
  // put back, or later tests in the same process would keep the fixed numbers.
  const { next } = Dice.prototype;
  Dice.prototype.next = source;
  onTestFinished(() => void (Dice.prototype.next = next));
}

/**
 * Names of the mode's hooks, so that `callsOf` can give the details the types of that hook's
 * parameters.
 */
type Hook = Extract<keyof BattleParam, `on${string}`>;

/**
 * A battle scene with its own mode, in which tests place fighters by hand and advance time with
 * `step`, or let `scene.start()` run a real fight. The view is disposed when the test ends, so a
 * battle must be created while a test is running.
 */
export class TestBattle {
  readonly view = createPart("BattleScene/BattleScene");
  readonly scene = BindManager.bindBattle(this.view);
  readonly mode: BattleParam;
  /**
   * Calls of the mode's hooks in the order in which they came, each with the hook's name first.
   */
  readonly calls: [hook: string, ...details: unknown[]][] = [];

  constructor(fight = fightRow(), changes: Partial<BattleParam> = {}) {
    ViewManager.getParentLayer(LayerDepth.Window)?.addChild(this.view);
    onTestFinished(() => this.view.dispose());
    this.mode = Object.assign(new BattleParam(this.scene, new UIComponent()), changes);
    // Wraps the hooks after `changes` has been applied, so a hook that a test supplies is recorded
    // and still runs. The names come from the prototype of `BattleParam`, so a function in
    // `changes` under a name unknown there isn't recorded. Each call is noted before the hook
    // itself runs, so it is in the list even if the hook throws.
    for (const hook of Object.getOwnPropertyNames(BattleParam.prototype)) {
      if (!hook.startsWith("on") || hook === "onLoopBattleSkillSpeak") continue;
      const own = Reflect.get(this.mode, hook).bind(this.mode);
      Reflect.set(this.mode, hook, (...details: unknown[]) => {
        this.calls.push([hook, ...details]);
        own(...details);
      });
    }
    this.scene.setData(this.mode);
    this.scene.setBattleConfig(fight);
  }

  get battle() {
    return this.scene.battleUtil;
  }

  get monsters() {
    return this.battle.monsterQueue.getAllObj();
  }

  get heroes() {
    return this.battle.allHeroes;
  }

  /**
   * Details only, without the hook's name: after `onBattleWin` has been called twice, the result
   * has two entries.
   */
  callsOf<Name extends Hook>(hook: Name) {
    return this.calls
      .filter(([name]) => name === hook)
      .map(([, ...details]) => details as Parameters<BattleParam[Name]>);
  }

  /**
   * True once the mode has been told of a victory or a defeat.
   */
  get isOver() {
    return this.callsOf("onBattleWin").length + this.callsOf("onBattleLose").length > 0;
  }

  /** Without drawing frames. */
  step(seconds: number) {
    // Rounds up to whole frames: if a frame took 0.05 seconds, 0.12 seconds would be 3 steps. Each
    // step passes the fixed duration, so the outcome doesn't depend on the speed of the machine.
    for (let steps = Math.ceil(seconds / BattleConfigure.FrameDuration); steps > 0; steps--)
      this.battle.battleTimerMgr.update(BattleConfigure.FrameDuration);
  }

  /**
   * The camp is set before the fighter joins the scene, and it also decides which of the two hero
   * queues takes it.
   */
  hero(attributes: Attributes = {}, camp = BattleCampType.Left) {
    const hero = this.addTestFighter(Object.assign(new Player(), { campType: camp }), attributes);
    (camp === BattleCampType.Left ? this.battle.heroQueue : this.battle.heroRightCampQueue).addObj(hero);
    return hero;
  }

  /**
   * Pass an instance as `monster` to place a subclass. `more` is applied after the camp and can
   * therefore override it, but the fighter joins the monsters' queue in either case.
   */
  monster(attributes: Attributes = {}, more: Partial<Monster> = {}, monster = new Monster()) {
    const placed = this.addTestFighter(
      Object.assign(monster, { campType: BattleCampType.Right }, more),
      attributes,
    );
    this.battle.monsterQueue.addObj(placed);
    return placed;
  }

  /**
   * The pet has an attack of 1000, whatever the hero's is. Fields in `row` replace the harmless
   * defaults, which include no skill.
   */
  pet(hero: Player, row: Partial<PetRow> = {}, level = 1) {
    const pet = this.scene.addFighter(new Pet());
    const defaults = { name: "", model: "", quality: 1, scale: 100, skill: 0, squadSkill: "" };
    pet.petConfig = { ...defaults, tag: [], attSpeed: 100, attPara: 5000, levelPara: 100, ...row };
    pet.follow(hero);
    const { finalAttack: id } = FightAttrType;
    pet.updateReportAttribute({ [id]: { id, value: "1000" } }, { id: 1, pos: 0, level });
    this.battle.petList.push(pet);
    return pet;
  }

  /** The fighter only updates its buffs. `harms` records the hits that it takes, and words such as "dodged". */
  private addTestFighter<Fighter extends Entity>(fighter: Fighter, attributes: Attributes) {
    const harms: HarmedEvent[] = [];
    this.battle.entityParent.addChild(this.scene.addFighter(fighter));
    // A `finalHp` among the attributes takes the place of the default 1000, because it is spread
    // later. The attributes are set before `initHp`, so that the fighter starts with them.
    for (const { id, value } of numbered({ finalHp: 1000, ...attributes })) fighter.setAttr(id, value);
    fighter.addHpEntity();
    fighter.initHp();
    fighter.addComp("BuffComponent");
    // Registered last, so what happens during the setup isn't recorded. The list is the same array
    // that the caller sees as `harms`, and it grows as hits arrive.
    fighter.setCallState(CharacterState.Harmed, (_fighter, harm) => harms.push(harm));
    return Object.assign(fighter, { harms });
  }
}

/** Monsters that can't be beaten and deal hardly any damage. */
export const HARMLESS = { extraParam: { monsterHpRatio: 1e12, monsterAttackRatio: 1 } };

/** For fights that run in the frames of a running client. */
export const fightsIn = (client: Pick<Client, "until">) => {
  const wave = (arena: TestBattle) => client.until(() => arena.monsters.length > 0, "a wave");
  return {
    wave,
    // Starts a fight and returns when the first wave is there. A `mode` that is passed replaces
    // `HARMLESS` instead of adding to it, so include its `extraParam` if the monsters should stay
    // unbeatable.
    async started(fight: Partial<FightRow> = {}, mode: Partial<BattleParam> = HARMLESS) {
      const arena = new TestBattle(fightRow(fight), mode);
      arena.scene.start();
      await wave(arena);
      return arena;
    },
    // Crushes the monsters directly, which works in spite of the huge hit points of `HARMLESS`. It
    // waits for a wave first, so it can be called repeatedly for successive waves.
    async beatWave(arena: TestBattle) {
      await wave(arena);
      for (const monster of arena.monsters) monster.onCrush();
      await client.until(() => arena.monsters.length === 0, "the wave to fall");
    },
  };
};

/** Skills or pets, as in battle reports. */
export const inSlots = (ids: (number | undefined)[]) =>
  Object.fromEntries(ids.flatMap((id, pos) => (id ? [[pos, { pos, id, level: 1 }]] : [])));

/**
 * Counts up over the whole test file, so buffs from `testBuff` don't share an id unless a test
 * asks for it. The first one gets 980,001.
 */
let lastBuffId = 980_000;

/**
 * The numbers are stored as JSON text, as in `[5, 10]` becoming "[5,10]". By default the buff is
 * given with a probability of 10,000 and a duration of 60,000. Fields in `more` win, even over the
 * new `buffId`.
 */
export const testBuff = (kind: BuffType, numbers: number[] = [], more: Partial<BuffRow> = {}): BuffRow => ({
  buffId: ++lastBuffId,
  buffType: kind,
  buffEffect1: JSON.stringify(numbers),
  buffEffect2: "",
  buffEffect3: "",
  probability: 10_000,
  buffTarget: 1,
  buffTargetType: 1,
  skillTargetNum: 1,
  buffEffect: 0,
  buffLabel: "",
  duration: 60_000,
  sameBuffCd: 0,
  sameOverlay: 0,
  maxSameOverlay: 1,
  effectiveTimes: 0,
  ...more,
});

/**
 * The fighter is passed as the first argument of its own `addBuff`. Returns the row, so that a
 * buff created within the call can still be identified by its `buffId`.
 */
export function giveBuff(fighter: Entity, buff: BuffRow, extra?: BuffExtra, level = 1) {
  fighter.addBuff(fighter, undefined, buff.buffId, buff, level, BuffTriggerType.Skill, extra);
  return buff;
}
