/*
 * Checks the course of whole fights: waves and their server replies, spawning, time limits,
 * backgrounds, floating numbers, reuse of monsters, duels and cleaning up. Most tests start a
 * fight with `started`, which returns once it is running; those that need control over replies or
 * the first moments build a TestBattle and start its scene themselves. Time then passes through
 * the client or `arena.step`, and the results are read from the fighters or from the calls that
 * the game mode recorded. Replaced functions and table rows have to be set before the fight that
 * uses them starts.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { CacheManager, UICacheManager } from "#core";
import { BattleLoseType, BattleType, CopyType, DynamicConfigData, FightAttrType } from "#game";
import { RPCReq } from "#net";
import { seededRandom } from "../../../../../../sandbox/art/seededRandom";
import { playing } from "../../../../../../tests/client";
import type { BattleParam } from "../BattleParam";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, CharacterState, FightType, SpawnKind } from "../Const/enums";
import { battleReportOf } from "../Const/playerFightData";
import { Pilferer } from "../Entity/thiefStakeAndHouse";
import { BuffType } from "../Skill/skillEnums";
import { BattleUtil } from "../Tools/BattleUtil";
import { LocalPlayer } from "../Tools/LocalPlayer";
import {
  BOSS,
  COMMON,
  fightRow,
  fightsIn,
  giveBuff,
  HARMLESS,
  inSlots,
  TestBattle,
  testBuff,
  testSide,
  withChance,
  withRows,
} from "../testing";

const client = playing("fresh");
const { started, beatWave, wave } = fightsIn(client);
const { Left, Right } = BattleCampType;

/** Of the battle's requests. `respond` without a reply lets the sandbox answer. */
function holdReplies() {
  // The real function is kept before it is replaced, because other requests, and held ones that
  // are answered without a reply, still go through it.
  const { sendNow } = RPCReq;
  const held: { name: string; respond(reply?: object): void; refuse(): void }[] = [];
  const spy = vi.spyOn(RPCReq, "sendNow").mockImplementation((name, body, onOk, onFailed) => {
    if (!name.startsWith("Battle_")) return sendNow(name, body, onOk, onFailed);
    // A given reply goes straight to the success callback, and a request without such a callback
    // gets Boolean, which has no effect. Without a reply the request is sent only now.
    const respond = (reply?: object) =>
      reply ? Reflect.apply(onOk ?? Boolean, null, [reply]) : sendNow(name, body, onOk);
    held.push({ name, respond, refuse: () => onFailed?.() });
  });
  onTestFinished(() => spy.mockRestore());
  return held;
}

describe("waves of monsters", () => {
  test("waves follow one another, and the game mode receives all events in order", async () => {
    const arena = await started(
      { mosterId1: [COMMON, COMMON], mosterId2: [BOSS] },
      { extraParam: { monsterAttackRatio: 1 } },
    );
    await client.until(() => arena.isOver);
    // Calls about hit points and speech depend on how the blows happen to fall, so they are left
    // out of the order that is compared.
    const events = arena.calls
      .filter(([hook]) => !/Hp|Speak/.test(hook))
      .map(([hook, ...details]) => [hook, ...details].join(" "));
    // The last word of `onMonsterDead` says whether the wave has fallen with this monster: false
    // for the first of two, true for the second and for the lone boss. The victory's line ends in
    // a space because its last detail is an empty list, which joins to nothing.
    expect(events).toEqual([
      ...["onBattleEnter", "onBattleInit", "onBatchStart 1"],
      ...[`onMonsterDead 1 ${COMMON} false`, `onMonsterDead 1 ${COMMON} true`, "onBatchEnd 1"],
      ...["onNextAnimationStart 2 0 1 1.7", "onBatchStart 2", "onNextAnimationEnd 2 0 1 1.7"],
      ...[`onMonsterDead 2 ${BOSS} true`, "onBatchEnd 2", "onBattleWin 3 2 "],
    ]);
    // The first call only announces the boss, with damage 0 and its hit points as the fourth
    // value. The damage of the later calls has to add up to at least those hit points.
    const [placed, ...blows] = arena.callsOf("onBossSubHp");
    expect(placed[2]).toBe("0");
    expect(blows.reduce((all, [, , damage]) => all + Number(damage), 0)).toBeGreaterThanOrEqual(
      Number(placed[3]),
    );
  });

  // Both factors count in ten-thousandths, and results are rounded down but never below 1. With
  // 5000, 5 attack becomes 2.5 and so 2, and 3 hit points become 1.5 and so 1; with 1000, 0.5 and
  // 0.3 both become 1.
  test.each([
    [10_000, undefined, "5", "3"],
    [5000, undefined, "2", "1"],
    [1000, undefined, "1", "1"],
    [10_000, 5000, "2", "1"],
  ])(
    "with the server's factor %d and the game mode's %s, monsters of 5 attack and 3 HP get %s and %s, even if the replies come in reverse order",
    (factor, ratio, attack, hp) => {
      const held = holdReplies();
      const arena = new TestBattle(fightRow(), {
        extraParam: { monsterAttackRatio: ratio, monsterHpRatio: ratio },
      });
      arena.scene.start();
      // The second request, for the monsters, is answered before the first one, which brings the
      // factors. The monsters must still get their values scaled.
      held[1].respond({ monsterConfs: [{ monsterId: COMMON, attack: "5", hp: "3" }] });
      held[0].respond({ fightConfs: [{ attrATKParam1: String(factor), attrHPParam1: String(factor) }] });
      expect(
        arena.monsters.map((monster) => [monster.getAttr(FightAttrType.finalAttack), monster.getHp()]),
      ).toEqual([[attack, hp]]);
    },
  );

  test("the first common monster is moved to the edge of the wave's area; a boss isn't moved, and stands at the heroes' height", () => {
    const held = holdReplies();
    const arena = new TestBattle(
      fightRow({ mosterId1: [COMMON, COMMON, BOSS], bornPoint: SpawnKind.Rectangle }),
    );
    arena.scene.start();
    // Two draws place each common monster, x before y, and the last one is the boss's x. In an
    // area 300 wide that gives 150, 60 and 120. Moving the nearer common monster to the edge takes
    // 60 from both, which leaves 90 and 0, while the boss stays at 120.
    const draws = [0.5, 0, 0.2, 0, 0.4];
    // After the five planned draws, further ones give 0.
    withChance(() => draws.shift() ?? 0);
    held[0].respond({});
    held[1].respond({
      monsterConfs: [COMMON, BOSS].map((monsterId) => ({ monsterId, attack: "1", hp: "9" })),
    });
    const { x: edge, y: lowest } = arena.scene.slotOf("loader_bornRect");
    expect(arena.monsters.map(({ x, y, entityOrder }) => [x - edge, y, entityOrder])).toEqual([
      [0, lowest, 2],
      [90, lowest, 1],
      [120, arena.heroes[0].y, 1],
    ]);
  });

  test("late replies for a cancelled wave have no effect; the skills cast at a wave's start wait until the wave appears", async () => {
    const held = holdReplies();
    const arena = new TestBattle(fightRow(), HARMLESS);
    arena.scene.start();
    // The restart cancels the first wave, but its requests stay in `held` next to those of the new
    // wave.
    arena.scene.restart();
    const opening = vi.spyOn(arena.heroes[0], "useSkillByBatch");
    await client.wait(1);
    // Drops the calls made while no wave was there, so the single one expected below belongs to
    // the wave's appearance.
    opening.mockClear();
    // Answers the cancelled requests together with the current ones. If the old replies counted,
    // there would be more than one monster.
    for (const request of held) request.respond();
    await client.wait(0.8);
    expect([arena.monsters.length, opening.mock.calls.length]).toEqual([1, 1]);
  });

  test("a hero waits for a slow wave in its slot, and then fights", async () => {
    const held = holdReplies();
    const arena = new TestBattle(fightRow(), HARMLESS);
    arena.scene.start();
    await client.wait(3);
    const [hero] = arena.heroes;
    // Three seconds without a wave must not make the hero walk off.
    expect(hero.x).toBe(hero.bornPoint.x);
    for (const request of held) request.respond();
    await client.until(() => hero.state === CharacterState.Attacking, "its first attack");
  });

  test.each([
    ["refused", true, 1.5],
    ["never answered", false, 11],
  ])("a wave that is %s is reported to the game mode", async (_case, isRefused, seconds) => {
    const held = holdReplies();
    const arena = new TestBattle();
    arena.scene.start();
    // The first two requests are the ones a wave needs: the fight's factors and its monsters.
    if (isRefused) for (const request of held.slice(0, 2)) request.refuse();
    await client.wait(seconds);
    // Exactly one report is allowed, although two requests were refused or left open.
    expect(arena.callsOf("onBattleExceptional")).toHaveLength(1);
  });

  test("the runs listed for a fight follow one another; after the last one it is won, once, however fast the waves fall", async () => {
    const arena = await started({ mosterId2: [COMMON], nextAnimation: "[0,0,0]" });
    await beatWave(arena);
    await beatWave(arena);
    // Both waves have fallen, but the third run is still to come, and the victory waits for its
    // end.
    expect(arena.isOver).toBe(false);
    await client.wait(4);
    // Each entry pairs the wave that the run leads to with the run's index. Three runs for two
    // waves means one before each wave and one after the last.
    expect(arena.callsOf("onNextAnimationStart").map(([to, run]) => [to, run])).toEqual([
      [1, 0],
      [2, 1],
      [3, 2],
    ]);
    expect(arena.callsOf("onBattleWin")).toEqual([[3, Left, []]]);
  });

  test("a fight whose time runs out during a run isn't won at the end of the run", async () => {
    // The limit of 200 milliseconds passes while the opening run is still going on, so the defeat
    // comes first, and the end of the run must not add a victory.
    const arena = await started({ maxTime: 200, nextAnimation: "[0]" });
    await client.wait(2);
    expect([arena.callsOf("onBattleLose").length, arena.callsOf("onBattleWin").length]).toEqual([1, 0]);
  });

  test("the mount dungeon waits after each wave, and each wave has its own time limit", async () => {
    // One limit for each wave: the countdown's total has to be 20 in the first and 30 in the
    // second.
    withRows({ t_MountCopyConst: { 0: { mostersTimes: [20, 30] } } });
    const arena = await started(
      { battleType: BattleType.Mount, mosterId2: [COMMON] },
      { ...HARMLESS, copyId: CopyType.MountCopy },
    );
    await beatWave(arena);
    await client.wait(3);
    // Three seconds after the first wave no monster has come and the total is still 20. The next
    // wave appears only after the call of `next`.
    expect([arena.monsters.length, arena.callsOf("onBattleCountdown").at(-1)?.[1]]).toEqual([0, 20]);
    arena.scene.next();
    await wave(arena);
    expect(arena.callsOf("onBattleCountdown").at(-1)?.[1]).toBe(30);
  });

  test.each([
    ["[500]", [false, false], [true, false]],
    ["", [true, true], [true, true]],
  ])("monsters that enter one after another with the pause %j", async (interval, atOnce, later) => {
    const arena = await started({ battleType: BattleType.Village, mosterId1: [COMMON, COMMON], interval });
    // A monster counts as entered once it is active and has left the state Come. Sorting by order
    // puts the results in the sequence of entry.
    const entered = () =>
      arena.monsters
        .sort((a, b) => a.entityOrder - b.entityOrder)
        .map((one) => one.active && one.state !== CharacterState.Come);
    expect(entered()).toEqual(atOnce);
    // With a pause of 500, the first monster enters after 0.5 seconds and the second after 1.0, so
    // 0.7 lies between the two.
    await client.wait(0.7);
    expect(entered()).toEqual(later);
  });

  test("a monster that is cleared while it waits to enter doesn't enter when it is reused", async () => {
    const arena = await started({ battleType: BattleType.Village, mosterId1: [COMMON], interval: "[500]" });
    const [monster] = arena.monsters;
    arena.scene.clearAllMonster();
    // Inactive like a monster waiting for reuse. If its planned entry at 0.5 seconds were still
    // pending, it would become active again during the wait.
    monster.active = false;
    await client.wait(0.7);
    expect(monster.active).toBe(false);
    // Undoes the change made by hand, as this object may be used again by a later fight.
    monster.active = true;
  });

  test("the tower's boss has no stages, and keeps its own hit points", async () => {
    const arena = await started({ battleType: BattleType.Tower, mosterId1: [BOSS] });
    await client.wait(1);
    expect(arena.monsters.map((boss) => boss.isAlive)).toEqual([true]);
  });

  test("heroes chase a thief over scrolling ground, and he loses coins at most twice per second", async () => {
    const arena = await started({ battleType: BattleType.Coin, mosterId1: [BOSS] });
    const [thief] = arena.monsters;
    const tile = arena.scene.rollBgCom.ui.loader_bg_lv3_1;
    const before = tile.x;
    arena.step(0.03);
    // A shift of 3.3 in 0.03 seconds is a speed of 110 per second.
    expect([thief instanceof Pilferer, before - tile.x]).toEqual([true, expect.closeTo(3.3)]);
    // The ten hits fall without any time between them, so they may cost him coins only once. Were
    // each of them to count with at least 6 coins, there would be 60 or more.
    for (let hits = 0; hits < 10; hits++) thief.subHp("1");
    const coins = thief.children.find(({ name }) => name === "coins")?.children[0].children.length ?? 0;
    expect(coins - 3).toBeGreaterThanOrEqual(6);
    expect(coins - 3).toBeLessThanOrEqual(10);
  });

  test("the background has no gap, however far it has scrolled", async () => {
    const arena = await started({ battleType: BattleType.Coin, mosterId1: [BOSS] });
    const {
      loader_bg_lv1_1,
      loader_bg_lv1_2,
      loader_bg_lv3_1,
      loader_bg_lv3_2,
      loader_ground_1,
      loader_ground_2,
    } = arena.scene.rollBgCom.ui;
    for (let seconds = 0; seconds < 30; seconds++) {
      arena.step(1);
      for (const tiles of [
        [loader_bg_lv1_1, loader_bg_lv1_2],
        [loader_bg_lv3_1, loader_bg_lv3_2],
        [loader_ground_1, loader_ground_2],
      ]) {
        // The two tiles of a layer take turns at being in front, so they are sorted by position
        // first. There is no gap if the left one begins at 0 or before, the right one begins no
        // later than the left one ends, and that one reaches 720.
        const [left, right] = tiles.sort((a, b) => a.x - b.x);
        expect(left.x).toBeLessThanOrEqual(0);
        expect(right.x).toBeLessThanOrEqual(left.x + left.width);
        expect(right.x + right.width).toBeGreaterThanOrEqual(720);
      }
    }
  });

  test("an endless fight keeps only the current and the previous background in memory", async () => {
    const { scene } = await started({ map: 5 });
    for (const map of [6, 7, 8]) {
      scene.rollBgCom.setBg(map);
      scene.rollBgCom.showGround(true);
      // Gives each background time to load before the next one replaces it.
      await client.wait(1);
    }
    // Forces the clean-up now, so what is still cached afterwards is what the scene itself holds
    // on to.
    UICacheManager.takeOutTheTrash(true);
    const keptOf = (layer: string) =>
      [5, 6, 7, 8].filter((map) => CacheManager.get(`Map/${map}_${layer}.png`, "texture"));
    expect([keptOf("1"), keptOf("ground")]).toEqual([
      [7, 8],
      [7, 8],
    ]);
  });

  test("a monster that dies after the end of the fight returns to its pool once, and is reused without old data", async () => {
    const arena = await started(
      {},
      { ...HARMLESS, getMonsterOtherSkill: () => [DynamicConfigData.t_monster[COMMON].monsterSkill] },
    );
    const [monster] = arena.monsters;
    monster.updateSkillCDData(7, [0, 0, 9000]);
    monster.scale = 0.7;
    // Lasts 4000, so the monster dies while it is still knocked up. Neither the buff nor its
    // effect on the position may come back with the reused monster.
    giveBuff(monster, testBuff(BuffType.KnockFly, [300], { duration: 4000 }));
    // Set by hand, so the death below happens after the end and must not be reported to the game
    // mode.
    arena.battle.isGameEnd = true;
    await beatWave(arena);
    // The dead monster is cleared again here, and it still may be in the pool only once.
    arena.scene.clearAllEntity();
    expect(BattleUtil.entityPool.Monster.filter((pooled) => pooled === monster)).toHaveLength(1);
    expect(arena.callsOf("onMonsterDead")).toEqual([]);
    // Replaces the pool's whole content with this monster, so the next wave has to reuse it.
    BattleUtil.entityPool.Monster.splice(0, Number.POSITIVE_INFINITY, monster);
    arena.scene.restart();
    await wave(arena);
    // Read as soon as the wave appears and compared half a second later: an unfinished knock-up
    // would have changed the height by then.
    const { y, beHurtTime } = monster;
    await client.wait(0.5);
    expect([
      arena.monsters[0] === monster,
      monster.y,
      monster.scale,
      monster.skillBag.length,
      monster.getSkillEndCDTime(7),
      beHurtTime,
    ]).toEqual([true, y, 1, 1, 0, 0]);
  });
});

test("hits in quick succession are shown as one number, and no text covers another", async () => {
  const arena = await started({ mosterId1: [COMMON, COMMON] });
  await client.until(() => arena.monsters.every(({ state }) => state === CharacterState.Attacking));
  arena.scene.pause();
  // Lets numbers from earlier blows fade, so only those of the hits below are counted.
  await client.wait(2);
  const [first, second] = arena.monsters;
  second.x = first.x + 20;
  second.y = first.y;
  // The three hits are added up to 100 + 20 + 3 = 123 in one text. The critical hit on the
  // neighbour, 20 to the right, gets a text of its own, close enough to collide with it.
  for (const damage of ["100", "20", "3"]) first.subHp(damage);
  second.subHp("45", undefined, undefined, undefined, { isCrit: true });
  // Called by hand because the scene is paused.
  arena.scene.flyTexts.update();
  const texts = arena.scene.flyTexts.flyTextList.filter((text) => text.isPlaying);
  expect(texts.map((text) => text.comObj.ui.lbl_damage.text)).toEqual(["123", "暴击45"]);
  const [older, newer] = texts;
  // Two texts are clear of each other if their centres are at least half of both heights apart;
  // 0.01 allows for rounding.
  expect(Math.abs(newer.comObj.y - older.comObj.y)).toBeGreaterThanOrEqual(
    (older.height + newer.height) / 2 - 0.01,
  );
});

test("with the camera zoomed in, a number at the edge of the field is fully visible", async () => {
  const arena = await started();
  const { scene, view } = arena;
  view.setPages({ view: "near" });
  scene.pause();
  for (const [fighter, x] of [
    [arena.heroes[0], 10],
    [arena.monsters[0], 710],
  ] as const) {
    fighter.x = x;
    fighter.subHp("123456789");
  }
  // Left and right edge of both texts, converted from the field's coordinates to the view's, so
  // that the camera's zoom is taken into account.
  const edges = scene.flyTexts.flyTextList
    .filter(({ isPlaying }) => isPlaying)
    .flatMap(({ comObj, width }) => [comObj.x - width / 2, comObj.x + width / 2])
    .map((x) => view.ui.com_battle.localToObject({ x, y: 0 }, view).x);
  expect(edges).toHaveLength(4);
  expect(Math.min(...edges)).toBeGreaterThan(0);
  expect(Math.max(...edges)).toBeLessThan(view.width);
});

test("a hero's health bar isn't shown before it is at its place", async () => {
  const arena = new TestBattle();
  arena.scene.start();
  const [hero] = arena.heroes;
  // The condition returns the bar itself once it is visible, so its place is checked at the first
  // moment it can be seen.
  const bar = await client.until(() => hero.hpObj?.activeInHierarchy && hero.hpObj, "the bar");
  expect(Math.abs(bar.x - hero.x)).toBeLessThan(50);
});

test("a boss doesn't overlap the UI above the field, and stays large even if there is little room", async () => {
  const heightUnder = async (headroom: number) => {
    const arena = new TestBattle(fightRow({ mosterId1: [BOSS] }), HARMLESS);
    // Has to be set before the start, since the boss gets its size when it appears.
    arena.battle.headroom = headroom;
    arena.scene.start();
    await wave(arena);
    const { body } = arena.monsters[0].figure;
    await client.until(() => body?.isLoadComplete(), "its body");
    // The slot lies above the feet at a negative y, so the sign is turned to get the height, which
    // is then scaled like the body.
    return -arena.monsters[0].getSkinSlotPosition(2).y * (body?.scaleY ?? 0);
  };
  // Room of 10,000 is more than the boss needs and gives its natural height. With 0.9 of that it
  // shrinks to fit exactly; with room of 1 it stops shrinking at 0.7 and overlaps rather than
  // becoming tiny.
  const whole = await heightUnder(10_000);
  expect(await heightUnder(0.9 * whole)).toBeCloseTo(0.9 * whole);
  expect(await heightUnder(1)).toBeCloseTo(0.7 * whole);
});

test("the monsters of a wave stand one behind another, and the next one moves up when one falls", async () => {
  const arena = await started({ mosterId1: [COMMON, COMMON, COMMON] });
  const positions = async () => {
    await client.wait(5);
    return arena.monsters.map(({ x }) => x);
  };
  const [front, second, third] = await positions();
  expect(Math.min(second - front, third - second)).toBeGreaterThan(60);
  arena.monsters[0].onCrush();
  // The first position now belongs to the monster that stood second. It has to end up within 14 of
  // the place where the fallen one stood.
  expect(Math.abs((await positions())[0] - front)).toBeLessThan(14);
});

describe("the countdown of a fight's time limit", () => {
  test("a fight has its time limit with all bonuses, counted at the battle's speed, and a restart doesn't reset it", async () => {
    // Kept so that attributes other than the time limit still give their real values.
    const attribute = LocalPlayer.attribute;
    const spy = vi
      .spyOn(LocalPlayer, "attribute")
      .mockImplementation((id) => (id === FightAttrType.fightLimit ? "5000" : attribute(id)));
    onTestFinished(() => spy.mockRestore());
    const arena = await started({ maxTime: 30_000 });
    // At double speed 17.4 seconds count as 34.8, just under the limit of 30 + 5 = 35, and 0.6
    // seconds more make 36. Had the restart reset the clock, only 16 would have been counted by
    // then.
    arena.mode.setBattleSpeed(2);
    expect(arena.callsOf("onBattleCountdown")[0]).toEqual([35, 35]);
    await client.wait(10);
    arena.scene.restart();
    await client.wait(7.4);
    expect(arena.isOver).toBe(false);
    await client.wait(0.6);
    expect(arena.callsOf("onBattleCountdown").at(-1)).toEqual([0, 35]);
    // When time runs out, no side is named as the winner or loser: the camp is Not.
    expect(arena.callsOf("onBattleLose")).toEqual([[1, BattleLoseType.TimeOver, BattleCampType.Not, []]]);
  });

  test.each(["lost", "won"])(
    "a timed fight that was %s starts with the full time at the next attempt",
    async (how) => {
      const arena = await started({ maxTime: 30_000 });
      await client.wait(3);
      const [fallen] = how === "lost" ? arena.heroes : arena.monsters;
      fallen.onCrush();
      await client.until(() => arena.isOver);
      // Removes the countdown of the first attempt, so the single entry below comes from the
      // restart, with the 3 seconds already spent given back.
      arena.calls.length = 0;
      arena.scene.restart();
      expect(arena.callsOf("onBattleCountdown")).toEqual([[30, 30]]);
    },
  );

  test("a timed fight that was cancelled starts with the full time at the next attempt", async () => {
    const arena = await started({ maxTime: 30_000 });
    // The first turn leaves the timed fight for another one, and the second returns to it. The
    // calls are cleared in each turn, so only the last start is compared.
    for (const fight of [fightRow({ fightId: 1002 }), fightRow({ maxTime: 30_000 })]) {
      arena.calls.length = 0;
      arena.scene.setBattleConfig(fight);
      arena.scene.restart();
    }
    expect(arena.callsOf("onBattleCountdown")).toEqual([[30, 30]]);
  });
});

describe("a fight between two players", () => {
  const chances = {
    crit: 3000,
    critDamage: 20_000,
    dodge: 2000,
    doubleAttack: 2500,
    beaBackProb: 2000,
    stun: 1000,
  };
  const coefficients = { attackCoefficient: 10_000, PeltCoefficient: 10_000, beaBackCoefficient: 10_000 };
  // An attack of 100 with coefficients of 10,000, which stand for 1, gives blows of 100; critical
  // damage of 20,000 doubles them to 200.
  const duellist = { finalHp: 3000, finalAttack: 100, finalAttackSpeed: 15_000, ...chances, ...coefficients };

  // Only the left side can be varied. Both come from a report instead of a line-up, so the
  // player's own heroes play no part.
  function duel(more: Partial<BattleParam> = {}, left = testSide(duellist)) {
    const arena = new TestBattle(
      fightRow({ battleType: BattleType.Pvp, fightType: FightType.Pvp, maxTime: 120_000 }),
      {
        getBattleHeros: () => [],
        getBattleReportData: () => battleReportOf(left, testSide(duellist)),
        isPvp: () => true,
        ...more,
      },
    );
    arena.scene.start();
    return arena;
  }

  async function finishFight(arena: TestBattle) {
    await client.until(() => arena.isOver);
    // The end of a duel is read from `onBattleLose`, whose last argument is the record that a
    // replay is given.
    const [[, , camp, record]] = arena.callsOf("onBattleLose");
    const blows = arena.callsOf("onHeroSubHp").map(([, , damage, , side]) => `${side}:${damage}`);
    arena.view.dispose();
    return { camp, record, blows };
  }

  test("a replay takes the same course, hit for hit, whatever the random numbers are", async () => {
    withChance(seededRandom(7));
    const first = await finishFight(duel());
    // Makes sure that chance had its part on both sides, with plain and critical blows. Otherwise
    // an equal replay would prove little.
    expect(first.blows).toEqual(expect.arrayContaining(["1:100", "2:100", "1:200", "2:200"]));
    // Different random numbers from here on, so the replay can match the first fight only by
    // following its record.
    withChance(seededRandom(8));
    const again = await finishFight(duel({ isPlayback: () => true, getReportPoint: () => first.record }));
    expect(again).toEqual(first);
    // The counter-check: without the record, the new numbers lead to other blows.
    expect((await finishFight(duel())).blows).not.toEqual(first.blows);
  });

  test("both players wait five seconds while the time runs; one can start with hit points left over; changes of the player don't count", async () => {
    const pets = inSlots([Object.values(DynamicConfigData.t_Pet)[0].id]);
    const arena = duel({}, testSide(duellist, { _leftOver: 1, pets }));
    expect(arena.battle.petList.map(({ campType }) => campType)).toEqual([Left]);
    await client.command("AddAttr", FightAttrType.hp, 1000);
    // Still within the five seconds of waiting, so the hit points are those at the start: 1 and
    // 3000. The 1000 added to the player must not raise the maximum.
    await client.wait(4.5);
    expect(arena.heroes.map((hero) => [hero.campType, hero.getHp(), hero.getMaxHp()])).toEqual([
      [Left, "1", "3000"],
      [Right, "3000", "3000"],
    ]);
    // 120 - 4.5 = 115.5, so the clock has been running during the wait.
    expect(arena.callsOf("onBattleCountdown").at(-1)?.[0]).toBeLessThan(116);
  });

  test("the health bar of a player's hero doesn't change when a clone is hit", async () => {
    withChance(seededRandom(7));
    const { t_SkillEquip, t_skill } = DynamicConfigData;
    // Looks up a scroll whose skill has the hit type Ego, which brings the clones that this test
    // needs.
    const isEgo = ({ skill }: { skill: number }) => t_skill[skill].hitType === BattleConfigure.HitType.Ego;
    const scroll = Object.values(t_SkillEquip).find(isEgo);
    const arena = duel({}, testSide(duellist, { skills: inSlots([scroll?.id]) }));
    const clone = () => arena.heroes.find((hero) => hero.isAssistHero && hero.getHp() !== hero.getMaxHp());
    await client.until(clone, "a wounded clone");
    // Each reported maximum must be the 3000 of the duellists; any other value would belong to a
    // different fighter.
    expect(new Set(arena.callsOf("onChangeHeroHp").map(([, , , maxHp]) => maxHp))).toEqual(new Set(["3000"]));
  });
});

test("a scene that is closed during a run leaves no timers behind", async () => {
  const chapter = await client.screen("MainUIView");
  await client.until(() => chapter.battleObj?.battleUtil.monsterQueue.getObjCount());
  chapter.battleObj?.pause();
  // Lets the paused chapter come to rest, so the counts taken next are a steady basis for the
  // comparison.
  await client.wait(5);
  const { listeners, timers, tweens } = client.leakCounts();
  const arena = await started({ mosterId2: [COMMON], maxTime: 9000 });
  await beatWave(arena);
  // Long enough for the run to the second wave to begin, but not to end, so the scene is closed in
  // the middle of it.
  await client.wait(1.2);
  arena.view.dispose();
  const callCount = arena.calls.length;
  await client.wait(3);
  expect(client.leakCounts()).toMatchObject({ listeners, timers, tweens });
  // Nothing may be called in the three seconds after closing, and the exit has to be the last
  // call.
  expect([arena.calls.length, arena.calls.at(-1)]).toEqual([callCount, ["onBattleExit"]]);
});
