/** Checks that no combination breaks a fight. `skillsHaveEffect.test.ts` checks what each skill does. */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ConfigManager, SpineObj } from "#core";
import { BattleType, DynamicConfigData, FightAttrType } from "#game";
import { seededRandom } from "../../../../../../sandbox/art/seededRandom";
import { playing } from "../../../../../../tests/client";
import type { BattleParam } from "../BattleParam";
import { FightType } from "../Const/enums";
import { battleReportOf, type ReportSide } from "../Const/playerFightData";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";
import { BattleUtil } from "../Tools/BattleUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { type Attributes, fightRow, rowsOf, TestBattle, testSide, withChance } from "../testing";
import { CollectionSkillUtil } from "./Collection/CollectionSkillUtil";
import { SkillEntity } from "./SkillEntity";
import { SkillUtil } from "./SkillUtil";
import { SkillType } from "./skillEnums";

/**
 * Every test of the file shares this client, so what a test changes globally has to be undone
 * before the next one.
 */
const client = playing("everything");

/**
 * Time limit of a fight against monsters; a fight between players gets 10 seconds more, so 22.
 */
const SECONDS = 12;
const MAX_FIGHTS = 40;
/** Passive rules per side and fight, and as many skills that weren't cast before. */
const HAND = 36;

/** A small chance of everything, so that every skill that depends on a chance is triggered. */
const HERO: Attributes = {
  finalHp: 100_000,
  finalAttack: 1000,
  finalAttackSpeed: 15_000,
  finalHpRecover: 50,
  critDamage: 15_000,
  attackCoefficient: 10_000,
  skillCoefficient: 10_000,
  petAttCoefficient: 10_000,
  PeltCoefficient: 10_000,
  beaBackCoefficient: 10_000,
  beaBackInterval: 500,
  cureWeight: 100,
  crit: 2500,
  skillCrit: 2500,
  doubleAttack: 2500,
  beaBackProb: 2500,
  dodge: 1500,
  stun: 1000,
  strikeToFly: 1000,
  cureProb: 1000,
};

/**
 * Deals its cards without repeating one until the whole deck is used up, so none can be missed by
 * bad luck. With 7 cards and hands of 5, the deals have 5 cards, then 2, then 5 of a new shuffle.
 */
class Deck<Card> {
  private rest: Card[] = [];

  constructor(
    readonly cards: readonly Card[],
    private readonly random: () => number,
  ) {}

  /**
   * Returns fewer cards than wanted when the rest runs short, as it isn't refilled in the middle
   * of a deal. An empty deck gives an empty list.
   */
  deal(count: number) {
    if (this.rest.length === 0) {
      // Each card gets its random place before the sort; a comparison that drew numbers itself
      // would contradict itself from call to call.
      const places = new Map(this.cards.map((card) => [card, this.random()]));
      this.rest = this.cards.toSorted((a, b) => (places.get(a) ?? 0) - (places.get(b) ?? 0));
    }
    return this.rest.splice(0, count);
  }
}

const idsOf = (table: object) => Object.keys(table).map(Number);
/**
 * Decides how a skill counts as used: a rule by being applied, any other by being cast.
 */
const isRule = (id: number) => DynamicConfigData.t_skill[id].skillType === SkillType.Passive;
/** Passive skills without a rule (`trigger`) only give bonuses, which the server adds to the attributes. */
const belongsInBattle = (id: number) => !isRule(id) || DynamicConfigData.t_skill[id].trigger !== "";
const inSlots = (ids: number[]) => ids.map((id, pos) => ({ id, pos, level: 10 }));

/**
 * Remembers what is still unused through all fights of one test, and builds fights that favour it.
 * The constructor's spies strike off skills while a fight runs, `findInvalid` strikes off monsters
 * and pets, and `left` tells the test whether to go on. The spies sit on prototypes, so the mocks
 * must be restored before another run is created.
 */
class Run {
  /** Skills that were neither cast nor applied, and monsters and pets that weren't on the field. */
  readonly waiting = {
    skills: new Set(idsOf(rowsOf("t_skill")).filter(belongsInBattle)),
    monsters: new Set(idsOf(ConfigManager.get("t_monster"))),
    pets: new Set(idsOf(DynamicConfigData.t_Pet)),
  };
  private readonly decks;

  constructor(private readonly random: () => number) {
    const { t_SkillEquip, t_Pet, t_Career } = DynamicConfigData;
    const deck = (ids: number[]) => new Deck(ids, random);
    const rules = [...this.waiting.skills].filter(isRule);
    this.decks = {
      scrolls: deck(idsOf(t_SkillEquip)),
      pets: deck(idsOf(t_Pet)),
      rules: deck(rules),
      careers: deck(idsOf(t_Career)),
      monsters: deck([...this.waiting.monsters]),
    };
    // Taken before the spies replace them: a wrapper that looked up the method on the prototype
    // would call itself without end.
    const { playSkill } = SkillUtil.prototype;
    const { apply } = CollectionSkillUtil.prototype;
    const { skills } = this.waiting;
    vi.spyOn(SkillUtil.prototype, "playSkill").mockImplementation(function (this: SkillUtil, ...cast) {
      // A passive rule that is cast stays on the list, since only `apply` can strike it off.
      if (!isRule(cast[2].skillId)) skills.delete(cast[2].skillId);
      playSkill.apply(this, cast);
    });
    vi.spyOn(CollectionSkillUtil.prototype, "apply").mockImplementation(function (
      this: CollectionSkillUtil,
      ...rule
    ) {
      // The result is handed on, so that callers get the same answer as without the spy.
      const isKnown = apply.apply(this, rule);
      if (isKnown) skills.delete(rule[1].skillId);
      return isKnown;
    });
  }

  /**
   * Entries such as "pets 7", so that the check at the end names what was never used.
   */
  get left() {
    return Object.entries(this.waiting).flatMap(([kind, ids]) => [...ids].map((id) => `${kind} ${id}`));
  }

  againstMonsters() {
    const { decks, random } = this;
    const { attrs, role, skills = {}, pets = {}, extraSkills = {} } = this.side();
    // These spies stay in place between fights; each new fight against monsters only replaces
    // their answers.
    vi.spyOn(LocalPlayer, "attribute").mockImplementation((id) => attrs[id]?.value ?? "0");
    vi.spyOn(LocalPlayer, "careerId", "get").mockReturnValue(role.career?.careerId ?? 0);
    vi.spyOn(LocalPlayer, "skills", "get").mockReturnValue(skills);
    vi.spyOn(LocalPlayer, "pets", "get").mockReturnValue(pets);
    // The fight may end before the second wave.
    const first = [...this.waiting.monsters, ...decks.monsters.deal(6)].slice(0, 6);
    // The first wave has unseen monsters in front and is topped up from the deck: with 2 unseen, 4
    // dealt ones join them.
    const waves = { mosterId1: first, mosterId2: decks.monsters.deal(3) };
    // The powers spread the strength evenly over orders of magnitude: draws of 0, 0.5 and 1 give
    // 20,000, 141,422 and 1,000,000 hit points, or an attack of 400, 1789 and 8000.
    const [hp, attack] = [Math.ceil(20_000 * 50 ** random()), Math.ceil(400 * 20 ** random())];
    const arena = new TestBattle(
      fightRow({ ...waves, maxTime: 1000 * SECONDS, bornPoint: 0, autoUseSkill: 1 }),
      {
        getLeftHeroOtherSkill: () => Object.values(extraSkills).map((skill) => skill?.id ?? 0),
      },
    );
    const { setFinalHp } = arena.scene;
    // Gives every monster this fight's strength instead of the value that the scene passes. It has
    // to be in place before the scene starts.
    arena.scene.setFinalHp = (monster) => {
      monster.setAttr(FightAttrType.finalAttack, attack);
      setFinalHp.call(arena.scene, monster, String(hp));
    };
    return arena;
  }

  betweenPlayers() {
    // The second side's rules continue in the deck where the first side's ended, but skills not
    // cast so far are shuffled anew for each side, so both may get the same one.
    const report = battleReportOf(this.side(), this.side());
    const mode: Partial<BattleParam> = {
      getBattleHeros: () => [],
      getBattleReportData: () => report,
      isPvp: () => true,
    };
    const fight = {
      battleType: BattleType.Pvp,
      fightType: FightType.Pvp,
      maxTime: 1000 * (SECONDS + 10),
      autoUseSkill: 1,
    };
    return new TestBattle(fightRow(fight), mode);
  }

  /** Also notes which monsters and pets were on the field. */
  findInvalid({ heroes, monsters, battle }: TestBattle) {
    for (const { entityId } of monsters) this.waiting.monsters.delete(entityId);
    for (const { entityId } of battle.petList) this.waiting.pets.delete(entityId);
    // The sum is finite only if all three numbers are, so one test finds NaN or Infinity in any of
    // them.
    const lost = battle.entityParent.children.filter(({ x, y, angle }) => !Number.isFinite(x + y + angle));
    // Hit points must print as digits alone: a minus sign, a decimal point, an exponent or "NaN"
    // fails. 1200 of 1000 passes the pattern but fails the comparison.
    const wrong = [...heroes, ...monsters].filter((fighter) => {
      const [hp, maxHp] = [fighter.getHp(), fighter.getMaxHp()];
      return !/^\d+$/.test(`${hp}${maxHp}`) || Number(hp) > Number(maxHp);
    });
    return [
      ...lost.map((node) => `${node.constructor.name} at ${node.x}, ${node.y}`),
      ...wrong.map((fighter) => `${fighter.entityId} with ${fighter.getHp()} of ${fighter.getMaxHp()}`),
    ];
  }

  /** The hero also gets passive rules, and skills not cast so far, even those of monsters and pets. */
  private side(): ReportSide {
    const { decks } = this;
    // Read afresh for each side, so a skill cast in an earlier fight isn't dealt again from here;
    // once all are cast, this part of the hand is empty.
    const uncast = [...this.waiting.skills].filter((id) => !isRule(id));
    const own = [...decks.rules.deal(HAND), ...new Deck(uncast, this.random).deal(HAND)];
    return testSide(HERO, {
      role: { id: LocalPlayer.roleId, level: 50, career: { careerId: decks.careers.deal(1)[0] } },
      skills: inSlots(decks.scrolls.deal(5)),
      skillData: Object.fromEntries(decks.scrolls.cards.map((id) => [id, { id, level: 10 }])),
      pets: inSlots(decks.pets.deal(5)),
      extraSkills: own.map((id) => ({ id })),
    });
  }
}

beforeEach(async () => {
  const home = await client.screen("MainUIView");
  // The battle on the home screen is paused only once it has monsters. Left running, it would go
  // on beside the tested fights, while the spies on prototypes aren't limited to one battle.
  await client.until(() => home.battleObj?.battleUtil.monsterQueue.getObjCount());
  home.battleObj?.pause();
});

afterEach(() => {
  // A plain assignment, which restoring the mocks doesn't undo.
  SpineObj.startCutEffect = false;
  vi.restoreAllMocks();
});

test.each([
  { seed: 1, seen: "shown", speed: 1 },
  { seed: 2, seen: "shown", speed: 2 },
  { seed: 3, seen: "hidden", speed: 1 },
  { seed: 4, seen: "hidden", speed: 2 },
  { seed: 5, seen: "reduced", speed: 3 },
])(
  "seed $seed: every skill, rule, pet and monster is used with effects $seen at speed $speed",

  async ({ seed, seen, speed }) => {
    withChance(seededRandom(seed));
    SpineObj.startCutEffect = seen === "reduced";
    // A generator of its own, so the hands that are dealt don't depend on how many chances the
    // fights draw.
    const run = new Run(seededRandom(-seed));
    for (let fight = 1; fight <= MAX_FIGHTS && run.left.length > 0; fight++) {
      // Fights 4, 8, 12 and so on are between players.
      const arena = fight % 4 === 0 ? run.betweenPlayers() : run.againstMonsters();
      arena.view.visible = seen !== "hidden";
      arena.mode.setBattleSpeed(speed);
      arena.scene.start();
      // Checks four times per second, so a failure shows up close to its cause. After 240 waits
      // without an end the test fails instead of hanging.
      for (let second = 0; !arena.isOver; second += 0.25) {
        expect(second, `fight ${fight} has no end`).toBeLessThan(60);
        await client.wait(0.25);
        expect(run.findInvalid(arena), `fight ${fight}`).toEqual([]);
      }
      const invalidCalls = arena.calls.flat().filter((detail) => /NaN|Infinity/.test(String(detail)));
      expect(invalidCalls, `fight ${fight}`).toEqual([]);
      // Clearing must remove skill entities that are still under way when the fight ends; it comes
      // before `dispose` so that the field can still be examined.
      arena.scene.clearAllEntity();
      expect(arena.battle.entityParent.children.filter((node) => node instanceof SkillEntity)).toEqual([]);
      arena.view.dispose();
    }
    expect(run.left).toEqual([]);
    const pools = [
      BattleUtil.entityPool.Monster,
      ...SkillUtil.bulletPool.values(),
      ...BattleObjPoolUtil.objTable.values(),
    ];
    // An object that was returned twice could later be handed to two users at once. Pooling a, b
    // and a gives a length of 3 but a set of 2.
    const pooled = pools.flat();
    expect(new Set(pooled).size).toBe(pooled.length);
  },
);
