/*
 * Plays the chapter battle through a client connected to a sandbox server, and checks that it
 * keeps running after wins, defeats, lost connections and reloads. Many tests bring the battle to
 * a certain point with the helpers from `testing`, cause a mishap, and then let
 * `expectFightGoesOn` decide whether a normal fight has resumed. They share one `client`, which
 * gets a new player before each test; a few tests then switch to a more advanced player. Spies sit
 * on shared objects, so they have to be restored when their test ends.
 */
import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, SoundManager } from "#core";
import { CopyType, ModelManager } from "#game";
import { NetWork, RPCReq } from "#net";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { MINUTE, playing } from "../../../../../tests/client";
import { loseSession } from "../../../../../tests/loseConnection";
import { beatBoss, chapterBattle, loseFight, meetBoss } from "./testing";

const client = playing("fresh");
const chapter = () => ModelManager.ChapterModel.ChapterId;
const title = () => client.text("MainUIView", "MainUIChapter.com_title");

/**
 * Waits for a wave that nothing covers, then for a monster whose HP differs from its maximum. A
 * battlefield that is drawn but stands still therefore fails.
 */
async function expectFightGoesOn() {
  const scene = await chapterBattle(client);
  const { monsterQueue, heroQueue } = scene.battleUtil;
  const isFresh = () => monsterQueue.getObjCount() > 0 && !scene.battleUtil.isGameEnd;
  const isCovered = () =>
    ["mist", "MainUIChapter.com_transition"].some((part) => client.isSeen("MainUIView", part));
  await client.until(() => isFresh() && !isCovered(), "a wave");
  const monsters = monsterQueue.getAllObj();
  await client.until(() => monsters.some((monster) => monster.getHp() !== monster.getMaxHp()), "a blow");
  // A fight that was started twice would put more monsters on the field than the row lists for
  // this wave. For `triggerLevel` 1 the limit is the length of `mosterId1`.
  expect(monsters.length).toBeLessThanOrEqual(
    scene.battleConfig[`mosterId${scene.triggerLevel}`]?.length ?? 0,
  );
  expect(heroQueue.getAllObj().filter((hero) => !hero.isAssistHero)).toHaveLength(1);
  // `meetBoss` in `BattleChapter` hides the skills until the boss has been announced, so an
  // announcement that was cut off would leave them hidden.
  expect(scene.ui.com_skill.visible).toBe(true);
}

beforeEach(() => client.enterNew("fresh"));

test("a new player wins the first chapter without any tap, and gets gold during it", async () => {
  const gold = client.money("Gold");
  expect(await client.until(title)).toContain("第1关");
  // Only a timed fight shows a countdown in seconds, and here that is the boss fight.
  await client.until(() => /\d+秒/.test(title()), "the boss");
  await client.until(() => chapter() === 2);
  // A separate wait, because the reply changes `ChapterId` at once, while the title is only
  // rewritten when the next wave starts.
  await client.until(() => title().includes("第2关"));
  expect(client.money("Gold")).toBeGreaterThan(gold);
});

test("in the first chapters, a boss that has won returns by itself", async () => {
  await meetBoss(client);
  await loseFight(client);
  await client.until(() => client.text().includes("挑战失败"));
  await expectFightGoesOn();
  // Chapter 1 is within the limit for new players, so `isBossOver` stays false and the next win
  // over the monsters leads straight to the boss.
  expect(title()).not.toContain("挑战首领");
  await beatBoss(client);
  expect(chapter()).toBe(2);
});

test("in later chapters, a boss that has won waits for a challenge while the monsters repeat, also after a new login", async () => {
  await client.enterNew("tenMinutes");
  await meetBoss(client);
  await loseFight(client);
  await client.until(() => title().includes("挑战首领"));
  // After the new login, the waiting state can only come from the server's `bossFlag`.
  await client.comeBack();
  const scene = await chapterBattle(client);
  const waves: number[] = [];
  await client.until(() => {
    // Monsters with no HP left are skipped, so that one that is already dying isn't killed again
    // at the next poll.
    for (const monster of scene.battleUtil.monsterQueue.getAllObj())
      if (monster.getHp() !== "0") monster.onCrush();
    // Notes a wave only when it changes, however often the condition is polled.
    if (waves.at(-1) !== scene.triggerLevel) waves.push(scene.triggerLevel);
    return waves.length > 4;
  });
  // After wave 3 the count starts again at 1: the monsters repeat, and no boss comes in between.
  expect(waves).toEqual([1, 2, 3, 1, 2]);
  await client.tap("MainUIView", "MainUIChapter.com_title.btn_boss");
  await beatBoss(client);
  expect([chapter(), title().includes("挑战首领")]).toEqual([10, false]);
});

test("a boss that isn't beaten quickly changes the music until the fight is over", async () => {
  const music = vi.spyOn(SoundManager, "playBgMusic");
  onTestFinished(() => music.mockRestore());
  const currentMusic = () => music.mock.calls.at(-1)?.[0];
  await client.enterNew("tenMinutes");
  const { battleUtil } = await meetBoss(client);
  const fighters = [...battleUtil.monsterQueue.getAllObj(), ...battleUtil.heroQueue.getAllObj()];
  await client.until(() => {
    // Healing everyone at each poll keeps either side from winning before the boss music starts,
    // which takes more than 8 seconds of fighting.
    for (const fighter of fighters) fighter.addHp(fighter.getMaxHp());
    return currentMusic() === "Sound/bgm/fight.mp3";
  }, "the music of a fight");
  await loseFight(client);
  await client.until(() => currentMusic() === "Sound/bgm/home.mp3");
});

test("when the next chapter is at another point of the world map, the hero waits a moment and then continues", async () => {
  client.onServer((player) => fastForwardTo(player, 9));
  await client.comeBack();
  await beatBoss(client);
  expect(chapter()).toBe(11);
  // The battle continues by a timer of 3 seconds, not when the map is closed.
  await client.goHome();
  await expectFightGoesOn();
});

describe("the chapter battle after errors", () => {
  const faults = () => client.sandbox.game.faults;

  // Returns a function, so that the connection is cut when the test calls `mishap`, not when the
  // table of cases is built.
  const cut = (seconds: number) => () => {
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true }, 1000 * seconds);
  };

  // The two cuts lie on either side of the 5 seconds after which a missing reply makes the battle
  // reload its chapter.
  test.each([
    ["the connection is lost for 3 s", cut(3)],
    ["the connection is lost for 8 s", cut(8)],
    ["a reply is lost with the connection", () => faults().set({ lostReplies: 1 })],
    ["the connection stops working without being closed", () => client.sandbox.game.freeze()],
  ])(
    "the chapter battle continues if %s while a boss is dying, without repeating the boss fight",
    async (_case, mishap) => {
      // The server rejects wins that took too little time.
      await client.skip(60);
      const scene = await meetBoss(client);
      const before = chapter();
      // Must come before the boss dies, so that the report of the win already meets the fault.
      mishap();
      scene.battleUtil.getBossToMonster()?.onCrush();
      const fights = vi.spyOn(scene, "setBattleConfig");
      onTestFinished(() => fights.mockRestore());
      await client.until(() => chapter() === before + 1);
      await expectFightGoesOn();
      // The spy was set after the boss fight had been loaded, so the one call is for the monsters
      // of the next chapter. Loading the boss again would add another.
      expect(fights).toHaveBeenCalledOnce();
    },
  );

  test("the chapter battle continues if a boss is beaten while disconnected for so long that the player must log in again", async () => {
    await client.skip(60);
    const scene = await meetBoss(client);
    const before = chapter();
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true });
    scene.battleUtil.getBossToMonster()?.onCrush();
    await loseSession(client);
    await client.enter();
    // The win must reach the server although the session in which it happened is gone.
    expect(chapter()).toBe(before + 1);
    await expectFightGoesOn();
  });

  test("the chapter battle starts no second fight if a reply arrives only after the chapter was reloaded", async () => {
    const { send } = NetWork;
    let sendReply = () => {};
    const spy = vi.spyOn(NetWork, "send").mockImplementation((name, body, onOk, ...rest) => {
      if (!name.startsWith("Chapter_End")) return send(name, body, onOk, ...rest);
      // The server handles the report as usual, but its reply is held back until the test calls
      // `sendReply`. `Boolean` merely stands in as a harmless function if there is no callback.
      return send(name, body, (reply) => (sendReply = () => Reflect.apply(onOk ?? Boolean, null, [reply])));
    });
    onTestFinished(() => spy.mockRestore());
    const scene = await meetBoss(client);
    const before = chapter();
    scene.battleUtil.getBossToMonster()?.onCrush();
    // The server has counted the win, so the reload after the timeout brings the next chapter even
    // without the reply.
    await client.until(() => chapter() > before, "the watchdog");
    await expectFightGoesOn();
    const next = vi.spyOn(scene, "next");
    // The reload has raised `restartCount`, so this reply may update the progress but not continue
    // the battle.
    sendReply();
    expect(next).not.toHaveBeenCalled();
  });

  test("the chapter battle continues after a login in which the first requests for the chapter's data were lost", async () => {
    const { sendQuery } = RPCReq;
    let lost = 0;
    const spy = vi.spyOn(RPCReq, "sendQuery").mockImplementation((name, ...rest) => {
      // Drops the first two requests for the chapter and lets the third through. Other requests
      // pass without being counted.
      if (name !== "Chapter_QueryChapterInfo" || ++lost > 2)
        Reflect.apply(sendQuery, RPCReq, [name, ...rest]);
    });
    onTestFinished(() => spy.mockRestore());
    await client.comeBack();
    await expectFightGoesOn();
    expect(lost).toBeGreaterThan(2);
  });

  test("the chapter battle continues after the server has rejected a report", async () => {
    const scene = await meetBoss(client);
    client.onServer((player) => fastForwardTo(player, 12));
    const before = chapter();
    await client.skip(60);
    // Wins another chapter behind the battle's back. The server is then at chapter 14, while the
    // scene still fights the old boss, whose report no longer fits.
    await client.request("Chapter_EndChapter", {
      fightId: 10_001_013,
      result: 1,
      battleTime: 60_000,
      startBattleTime: 0,
    });
    scene.battleUtil.getBossToMonster()?.onCrush();
    await client.until(() => chapter() === 14 && chapter() !== before, "the server's chapter");
    await expectFightGoesOn();
  });

  test("the chapter battle continues after the connection was lost for a while", async () => {
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true }, 8000);
    // The connection is back after 8 seconds, which leaves 7 for the battle to recover.
    await client.wait(15);
    await expectFightGoesOn();
  });

  test.each([
    [
      "the player reconnects while the boss is being announced",
      () => Dispatcher.dispatchEvent("NetWork_ShowReconnectWait_False"),
    ],
    [
      "the career changes while the boss is being announced",
      () => Dispatcher.dispatchEvent("Battle_Change_Role"),
    ],
  ])("the chapter battle continues if %s", async (_case, mishap) => {
    // Returns during the announcement, when the field has been cleared but the boss fight hasn't
    // started.
    await meetBoss(client, "onTheWay");
    mishap();
    await expectFightGoesOn();
  });

  test("the chapter battle continues if a monster has left the battlefield, with a single request to the server", async () => {
    const { battleUtil } = await chapterBattle(client);
    await client.until(() => battleUtil.monsterQueue.getObjCount());
    const reload = vi.spyOn(ModelManager.ChapterModel, "updateChapterData");
    // With slow replies the monsters stay out of place while the reload is under way, so the
    // battle has time to notice the problem repeatedly. `isResetting` must keep that from causing
    // more requests.
    faults().set({ slow: 1000 }, 1500);
    for (const monster of battleUtil.monsterQueue.getAllObj()) {
      monster.x = -200;
      monster.targetObj = undefined;
    }
    await client.wait(3);
    expect(reload).toHaveBeenCalledOnce();
    await expectFightGoesOn();
  });

  test("the chapter battle continues if, at the highest speed, a single frame takes longer than the transition between two fights", async () => {
    const { battleUtil } = await chapterBattle(client);
    battleUtil.setBattleSpeed(4);
    await loseFight(client);
    await client.until(() => client.isSeen("MainUIView", "mist"), "the mist");
    await client.wait(0.15);
    // One single frame of 0.25 seconds, because the second argument is the length of a frame.
    await client.wait(0.25, 0.25);
    await expectFightGoesOn();
  });

  test("the chapter battle continues after a server restart", async () => {
    const before = chapter();
    await client.restart(MINUTE);
    await expectFightGoesOn();
    expect(chapter()).toBe(before);
  });
});

test("while a window covers the fight, its sounds are quieter", async () => {
  const sounds = vi.spyOn(SoundManager, "playSound");
  onTestFinished(() => sounds.mockRestore());
  /** Volume in percent. */
  const loudest = async () => {
    // Forgets earlier sounds, so that each measurement covers only its own 8 seconds.
    sounds.mockClear();
    await client.wait(8);
    return Math.max(...sounds.mock.calls.flatMap(([path, volume]) => (/skill/.test(path) ? volume : [])));
  };
  const inFront = await loudest();
  await client.open("BagView");
  expect(await loudest()).toBeLessThan(inFront / 2);
  await client.close("BagView");
  expect(await loudest()).toBe(inFront);
  await client.open("MainUICopyView");
  expect(await loudest()).toBeLessThan(inFront / 2);
  await client.open("CopyFightView", { id: CopyType.Copy1, level: 1 });
  // This window shows a fight of its own, whose sounds are in front again and thus at full volume.
  expect(await loudest()).toBe(inFront);
});

test("a player with only one frame per second still counts as online", async () => {
  // 1200 frames of one second each. In this time `ChapterModel` asks for the idle income every 300
  // seconds by the server's clock, which keeps the player online.
  await client.wait(20 * MINUTE, 1);
  expect(Number((await client.request("Chapter_GetOfflineHangReward", {})).coin)).toBe(0);
});

test("the chapter battle continues behind other windows, and idle time follows the server's clock", async () => {
  const scene = await chapterBattle(client);
  const before = chapter();
  scene.view.visible = false;
  await client.wait(6 * MINUTE);
  expect(chapter()).toBeGreaterThan(before);
  const { ChapterModel } = ModelManager;
  // Replaces the client's own count with the server's figures, so that the two clocks are compared
  // below.
  ChapterModel.reqGetHangReward();
  await client.wait(10);
  expect(ChapterModel.getTotalOnlineTime() - 6 * MINUTE).toBeGreaterThanOrEqual(10);
  // The waits add up to 370 seconds; up to 6 more are allowed for what happened before them.
  expect(ChapterModel.getTotalOnlineTime() - 6 * MINUTE).toBeLessThan(16);
  scene.view.visible = true;
  await expectFightGoesOn();
});
