import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, SoundManager } from "#core";
import { CopyType, ModelManager } from "#game";
import { NetWork, RPCReq } from "#net";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { MINUTE, playing } from "../../../../../tests/client";
import { beatBoss, chapterBattle, loseFight, meetBoss } from "./testing";

const client = playing("fresh");
const chapter = () => ModelManager.ChapterModel.ChapterId;
const title = () => client.text("MainUIView", "MainUIChapter.com_title");

/** One hero who hits the monsters of one wave, with the skills at hand and nothing in front of the field. */
async function expectGoing() {
  const scene = await chapterBattle(client);
  const { monsterQueue, heroQueue } = scene.battleUtil;
  const isFresh = () => monsterQueue.getObjCount() > 0 && !scene.battleUtil.isGameEnd;
  const isCovered = () =>
    ["mist", "MainUIChapter.com_transition"].some((part) => client.isSeen("MainUIView", part));
  await client.until(() => isFresh() && !isCovered(), "a wave");
  const monsters = monsterQueue.getAllObj();
  await client.until(() => monsters.some((monster) => monster.getHp() !== monster.getMaxHp()), "a blow");
  expect(monsters.length).toBeLessThanOrEqual(
    scene.battleConfig[`mosterId${scene.triggerLevel}`]?.length ?? 0,
  );
  expect(heroQueue.getAllObj().filter((hero) => !hero.isAssistHero)).toHaveLength(1);
  expect(scene.ui.com_skill.visible).toBe(true);
}

beforeEach(() => client.enterNew("fresh"));

test("a new player wins the first chapter without a tap, and is paid on the way", async () => {
  const gold = client.money("Gold");
  expect(await client.until(title)).toContain("第1关");
  await client.until(() => /\d+秒/.test(title()), "the boss");
  await client.until(() => chapter() === 2);
  await client.until(() => title().includes("第2关"));
  expect(client.money("Gold")).toBeGreaterThan(gold);
});

test("in the first chapters a lost boss comes again by itself", async () => {
  await meetBoss(client);
  await loseFight(client);
  await client.until(() => client.text().includes("挑战失败"));
  await expectGoing();
  expect(title()).not.toContain("挑战首领");
  await beatBoss(client);
  expect(chapter()).toBe(2);
});

test("later a lost boss waits to be challenged, also after a new login, while the monsters go round", async () => {
  await client.enterNew("tenMinutes");
  await meetBoss(client);
  await loseFight(client);
  await client.until(() => title().includes("挑战首领"));
  await client.comeBack();
  const scene = await chapterBattle(client);
  const waves: number[] = [];
  await client.until(() => {
    for (const monster of scene.battleUtil.monsterQueue.getAllObj())
      if (monster.getHp() !== "0") monster.onCrush();
    if (waves.at(-1) !== scene.triggerLevel) waves.push(scene.triggerLevel);
    return waves.length > 4;
  });
  expect(waves).toEqual([1, 2, 3, 1, 2]);
  await client.tap("MainUIView", "MainUIChapter.com_title.btn_boss");
  await beatBoss(client);
  expect([chapter(), title().includes("挑战首领")]).toEqual([10, false]);
});

test("a boss who withstands the hero brings other music, until it is over", async () => {
  const music = vi.spyOn(SoundManager, "playBgMusic");
  onTestFinished(() => music.mockRestore());
  const heard = () => music.mock.calls.at(-1)?.[0];
  await client.enterNew("tenMinutes");
  const { battleUtil } = await meetBoss(client);
  const fighters = [...battleUtil.monsterQueue.getAllObj(), ...battleUtil.heroQueue.getAllObj()];
  await client.until(() => {
    for (const fighter of fighters) fighter.addHp(fighter.getMaxHp());
    return heard() === "Sound/bgm/fight.mp3";
  }, "the music of a fight");
  await loseFight(client);
  await client.until(() => heard() === "Sound/bgm/home.mp3");
});

test("the way to another point of the map holds the hero for a moment, then it runs on", async () => {
  client.onServer((player) => fastForwardTo(player, 9));
  await client.comeBack();
  await beatBoss(client);
  expect(chapter()).toBe(11);
  await client.goHome();
  await expectGoing();
});

describe("it always gets going again", () => {
  const faults = () => client.sandbox.game.faults;

  const cut = (seconds: number) => () => {
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true }, 1000 * seconds);
  };

  test.each([
    ["the line is cut for 3 s", cut(3)],
    ["the line is cut for 8 s", cut(8)],
    ["a reply is lost with its line", () => faults().set({ lostReplies: 1 })],
    ["the line dies unnoticed", () => client.sandbox.game.freeze()],
  ])("after a boss who falls while %s, and needn't be beaten again", async (_case, mishap) => {
    // The rules believe no win that has taken no time.
    await client.skip(60);
    const scene = await meetBoss(client);
    const before = chapter();
    mishap();
    scene.battleUtil.getBossToMonster()?.onCrush();
    const fights = vi.spyOn(scene, "setBattleConfig");
    onTestFinished(() => fights.mockRestore());
    await client.until(() => chapter() === before + 1);
    await expectGoing();
    expect(fights).toHaveBeenCalledOnce();
  });

  test("after a boss who falls while the line is lost for so long that the player must log in anew", async () => {
    await client.skip(60);
    const scene = await meetBoss(client);
    const before = chapter();
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true });
    scene.battleUtil.getBossToMonster()?.onCrush();
    await client.until(() => client.text().includes("网络中断"), "the end of the session");
    client.sandbox.setFaults({ gone: false });
    await client.enter();
    expect(chapter()).toBe(before + 1);
    await expectGoing();
  });

  test("after a reply that comes when the chapter has been fetched anew: it starts no second fight", async () => {
    const { send } = NetWork;
    let answer = () => {};
    const spy = vi.spyOn(NetWork, "send").mockImplementation((name, body, onOk, ...rest) => {
      if (!name.startsWith("Chapter_End")) return send(name, body, onOk, ...rest);
      return send(name, body, (reply) => (answer = () => Reflect.apply(onOk ?? Boolean, null, [reply])));
    });
    onTestFinished(() => spy.mockRestore());
    const scene = await meetBoss(client);
    const before = chapter();
    scene.battleUtil.getBossToMonster()?.onCrush();
    await client.until(() => chapter() > before, "the watchdog");
    await expectGoing();
    const next = vi.spyOn(scene, "next");
    answer();
    expect(next).not.toHaveBeenCalled();
  });

  test("after a login whose first questions for the chapter got lost", async () => {
    const { sendQuery } = RPCReq;
    let lost = 0;
    const spy = vi.spyOn(RPCReq, "sendQuery").mockImplementation((name, ...rest) => {
      if (name !== "Chapter_QueryChapterInfo" || ++lost > 2)
        Reflect.apply(sendQuery, RPCReq, [name, ...rest]);
    });
    onTestFinished(() => spy.mockRestore());
    await client.comeBack();
    await expectGoing();
    expect(lost).toBeGreaterThan(2);
  });

  test("after a refusal", async () => {
    const scene = await meetBoss(client);
    client.onServer((player) => fastForwardTo(player, 12));
    const before = chapter();
    await client.skip(60);
    await client.request("Chapter_EndChapter", {
      fightId: 10_001_013,
      result: 1,
      battleTime: 60_000,
      startBattleTime: 0,
    });
    scene.battleUtil.getBossToMonster()?.onCrush();
    await client.until(() => chapter() === 14 && chapter() !== before, "the server's chapter");
    await expectGoing();
  });

  test("after the line was gone for a while", async () => {
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true }, 8000);
    await client.wait(15);
    await expectGoing();
  });

  test.each([
    [
      "the line comes back while the boss is met",
      () => Dispatcher.dispatchEvent("NetWork_ShowReconnectWait_False"),
    ],
    ["the career changes while the boss is met", () => Dispatcher.dispatchEvent("Battle_Change_Role")],
  ])("when %s", async (_case, mishap) => {
    await meetBoss(client, "onTheWay");
    mishap();
    await expectGoing();
  });

  test("when a monster has walked off the field, with one question to the server", async () => {
    const { battleUtil } = await chapterBattle(client);
    await client.until(() => battleUtil.monsterQueue.getObjCount());
    const ask = vi.spyOn(ModelManager.ChapterModel, "updateChapterData");
    faults().set({ slow: 1000 }, 1500);
    for (const monster of battleUtil.monsterQueue.getAllObj()) {
      monster.x = -200;
      monster.targetObj = undefined;
    }
    await client.wait(3);
    expect(ask).toHaveBeenCalledOnce();
    await expectGoing();
  });

  test("after a frame that outlasts all that the mist still had to hide, at the highest speed", async () => {
    const { battleUtil } = await chapterBattle(client);
    battleUtil.setBattleSpeed(4);
    await loseFight(client);
    await client.until(() => client.isSeen("MainUIView", "mist"), "the mist");
    await client.wait(0.15);
    await client.wait(0.25, 0.25);
    await expectGoing();
  });

  test("after the server has restarted", async () => {
    const before = chapter();
    await client.restart(MINUTE);
    await expectGoing();
    expect(chapter()).toBe(before);
  });
});

test("behind a window the fight is heard as dimly as it is seen", async () => {
  const sounds = vi.spyOn(SoundManager, "playSound");
  onTestFinished(() => sounds.mockRestore());
  /** The loudest blow of the next seconds, in percent. */
  const loudest = async () => {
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
  expect(await loudest()).toBe(inFront);
});

test("whoever plays at a frame a second is in the game all the same", async () => {
  await client.wait(20 * MINUTE, 1);
  expect(Number((await client.request("Chapter_GetOfflineHangReward", {})).coin)).toBe(0);
});

test("under another window the chapters go on, and the idle time that is counted is the server's", async () => {
  const scene = await chapterBattle(client);
  const before = chapter();
  scene.view.visible = false;
  await client.wait(6 * MINUTE);
  expect(chapter()).toBeGreaterThan(before);
  const { ChapterModel } = ModelManager;
  ChapterModel.reqGetHangReward();
  await client.wait(10);
  expect(ChapterModel.getTotalOnlineTime() - 6 * MINUTE).toBeGreaterThanOrEqual(10);
  expect(ChapterModel.getTotalOnlineTime() - 6 * MINUTE).toBeLessThan(16);
  scene.view.visible = true;
  await expectGoing();
});
