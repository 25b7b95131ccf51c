/*
 * Checks that a reward is paid exactly once when the report that earns it meets a broken
 * connection, or servers that lose their latest state. `earnings` describes each kind: `begin`
 * brings the player to the brink of the reward and returns the function that wins it, and
 * `readReward` shows whether it was counted. The first test breaks the connection as the report is
 * sent, logs in twice and counts the accepted reports. The second sets the servers back to a state
 * saved before the win, and the reward must still be there after each login.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { CopyType, FightAttrType, ModelManager, RankType, SummonType } from "#game";
import { NetWork } from "#net";
import { opensAt } from "../sandbox/balance";
import { OwnMail } from "../sandbox/features/Email/mailTemplateFormat";
import { sendMail } from "../sandbox/features/Email/rules";
import { PLANTS } from "../sandbox/features/Manor/gardenBalance";
import { bossLifeOf } from "../sandbox/features/SceneBoss/bossLives";
import { bosses } from "../sandbox/features/SceneBoss/valleys";
import { moneyAmount } from "../sandbox/servers/core";
import {
  battleSceneOf,
  FIGHT_TIMEOUT_SECONDS,
  killHeroes,
  killMonsters,
} from "../src/GamePackage/Game/Modules/Battle/endFightForTests";
import type { FightWindow } from "../src/GamePackage/Game/Modules/Battle/FightWindow";
import { meetBoss } from "../src/GamePackage/Game/Modules/Chapter/testing";
import { fightDreamlandBoss } from "../src/GamePackage/Game/Modules/DreamlandBoss/testing";
import {
  openOfferFight as hunt,
  unlockOfferBoss,
} from "../src/GamePackage/Game/Modules/OfferRewardBoss/testing";
import { openBossFight } from "../src/GamePackage/Game/Modules/SceneBoss/testing";
import { DAY, MINUTE, playing } from "./client";
import type { ReadyPlayer } from "./driver/ClientDriver";
import { loseSession } from "./loseConnection";

const client = playing("everything", { tolerated: [/onError/] });

interface Earning {
  report: keyof Requests;
  /** After a call of the returned function, the fight, game or video ends with a reward. */
  begin: () => Promise<() => unknown>;
  /** Any value that changes when the report is counted. */
  readReward: () => unknown;
  playerKind?: ReadyPlayer;
  /**
   * The test then leaves out the restart between the win and the next login.
   */
  endsOnRestart?: boolean;
  /** Counts only for a few minutes, so the player can't wait until the session has ended. */
  isUrgent?: boolean;
}

type DuelWindow = "CrossQualifyingFightView" | "ArenaFightView" | "ParkingFightView" | "ManorFightView";

async function duel(name: DuelWindow | "SceneBossPlunderView") {
  const window = await client.screen(name);
  // The window may be on the screen before its parameters are set, so `battleObj` is read only
  // once `paramObj` exists.
  const { battleUtil } = (await client.until(() => window.paramObj, "the duel")).battleObj;
  await client.wait(5);
  return () => {
    // The spread fixes the list of rivals before the first one is crushed, so a change of the
    // queue during the loop can't make it skip one.
    for (const rival of [...battleUtil.heroRightCampQueue.getAllObj()]) rival.onCrush();
  };
}

/** The window may stay open until the server has replied. */
const isOver = (fight: FightWindow) => () => fight.battleObj?.battleUtil.isGameEnd === true;

const winByKilling = (fight: FightWindow) => () => killMonsters(client, fight, isOver(fight));

/**
 * For fights that bring a reward in defeat too. The eight seconds let the heroes fight before they
 * are killed.
 */
async function endByDying(fight: FightWindow) {
  await battleSceneOf(client, fight);
  await client.wait(8);
  return () => killHeroes(client, fight, isOver(fight));
}

/** As if all chapters before it were won. */
async function advance(chapter: number) {
  await client.command("Chapters", chapter);
  await client.comeBack();
  await client.stopFighting();
}

/** Grows plants until one attracts a thief, and starts the fight. */
async function catchThief() {
  await advance(opensAt.manor + 1);
  ModelManager.ChapterModel.updateChapterData();
  await client.open("ManorView");
  // Returns whether the tap has brought up a thief. On an empty bed the same tap leads to the
  // choice of a seed.
  const tapBed = async () => {
    await client.tap("ManorView", "land.landItem_1.ground");
    await client.wait(2);
    return client.visibleViews().includes("PlantStealingView");
  };
  // The first tap of a round must lead to the seed window, so its result is ignored. The tap in
  // the loop's condition touches the grown plant: if it brings up the thief, the loop ends,
  // otherwise the next round plants again.
  do {
    await tapBed();
    await client.tap("SeedChooseView", "btn_speed");
    // The half minute on top makes sure that the plant is ripe: one that takes 4 minutes gets 4.5.
    await client.skip((PLANTS[0].time + 0.5) * MINUTE);
    await client.wait(2);
  } while (!(await tapBed()));
  await client.tap("PlantStealingView", "win.btn_fight");
}

/**
 * The first boss marked as chief. The `!` relies on `bosses` having at least one.
 */
const CHIEF = bosses.find(({ isChief }) => isChief)!;

const earnings: Record<string, Earning> = {
  "a chapter": {
    report: "Chapter_EndChapter",
    playerKind: "oneHour",
    async begin() {
      await client.comeBack(MINUTE);
      const scene = await meetBoss(client);
      return () => scene.battleUtil.getBossToMonster()?.onCrush();
    },
    readReward: () => ModelManager.ChapterModel.ChapterMaxId,
  },
  "a copy": {
    report: "Copy_GetReward",
    playerKind: "oneHour",
    async begin() {
      await client.command("Copy", 2, CopyType.Copy1, 0);
      await client.open("MainUICopyView");
      await client.tap("MainUICopyView", "list_copy.1.btn_enter");
      await client.tap("CopyEnterView", "copyEnter.btn_enter");
      return winByKilling(await client.screen("CopyFightView"));
    },
    readReward: () => client.money("Diamond"),
  },
  "a floor of the tower": {
    report: "Tower_EndChallenge",
    playerKind: "oneHour",
    async begin() {
      await client.open("PataView");
      await client.tap("PataView", "btn_go");
      await client.tap("PataTeamView", "btn_go");
      return winByKilling(await client.screen("PataFightView"));
    },
    readReward: () => ModelManager.PataModel.getPataLevel(),
  },
  "a hunt": {
    report: "Activity_BossReward_FinishBoss",
    playerKind: "oneHour",
    async begin() {
      await unlockOfferBoss(client);
      await client.open("OfferEnterView");
      return endByDying(await hunt(client));
    },
    readReward: () => ModelManager.OfferRewardBossModel.finishTimes,
  },
  "a fight at the guild's training bell": {
    report: "Guild_EndGuildBoss",
    async begin() {
      await client.comeBack(DAY);
      await client.stopFighting();
      await client.open("GuildMainView");
      await client.open("GuildTrialView");
      await client.tap("GuildTrialView", "btn_go");
      return endByDying(await client.screen("GuildBossFightView"));
    },
    readReward: () => client.money("GuildSci"),
  },
  "a fight against the guild's dream boss": {
    report: "Guild_BossLimitSync",
    isUrgent: true,
    begin: async () => endByDying(await fightDreamlandBoss(client)),
    // Asks the server anew, so the reading doesn't depend on what the client remembers. It returns
    // a promise, which is why the tests await `readReward`.
    readReward: async () => (await client.request("Guild_GetBossLimitInfo", {})).isJoin,
  },
  "a team copy": {
    report: "Team_EndFight",
    async begin() {
      await client.open("MainUICopyView");
      const { TeamCopyModel } = ModelManager;
      TeamCopyModel.openRoom(1);
      await client.screen("TeamReadyView");
      await client.tap("TeamReadyView", "btn_random");
      await client.until(() => TeamCopyModel.members.every((member) => member?.ready), "mates", 20);
      await client.tap("TeamReadyView", "actions.btn_battle");
      // Nobody is killed here: the fight runs to its end by itself, and the long wait in
      // `winAndLoseConnection` leaves time for that.
      return () => client.screen("TeamCopyFightView");
    },
    readReward: () => ModelManager.CopyModel.getCopyTimesLeft(CopyType.TeamTD),
  },
  "a run": {
    report: "RunChampionship_EndChallenge",
    async begin() {
      await client.open("RunChampionshipView");
      await client.wait(4);
      await client.tap("RunChampionshipTipsView", "blackbg");
      await client.tap("RunChampionshipView", "btn_go");
      return winByKilling(await client.screen("RunChampionshipFightView"));
    },
    readReward: () => ModelManager.RunChampionshipModel.playerInfo?.value,
  },
  "a warriors' trial": {
    report: "WarriorSpirit_WarriorSpiritTrial",
    playerKind: "oneHour",
    async begin() {
      await advance(opensAt.spirits + 2);
      await client.command("AddAttr", FightAttrType.attack, 100_000_000);
      await client.open("WarriorSpiritCopyView");
      await client.wait(1);
      await client.tap("WarriorSpiritCopyView", "btn_fight");
      return winByKilling(await client.screen("WarriorSpiritFightView"));
    },
    readReward: () => ModelManager.WarriorSpiritModel.getAllCellUidList(true).length,
  },
  "a placement match": {
    report: "CrossQualifying_EndPositioningMatch",
    async begin() {
      await client.open("ArenaMainView", { page: "CrossQualifyingView" });
      await client.wait(1);
      await client.tap("CrossQualifyingView", "list_robot.0.btn_fight");
      return duel("CrossQualifyingFightView");
    },
    readReward: () => client.money("ArenaScore"),
  },
  "a duel on the ladder": {
    report: "Arena_EndChallenge",
    async begin() {
      await client.command("Arena", 6, 5);
      await client.open("ArenaView", { type: RankType.Arena });
      await client.wait(4);
      await client.tap("ArenaTipsView", "blackBg");
      await client.tap("ArenaView", "btn_go");
      return duel("ArenaFightView");
    },
    readReward: () => client.money("ArenaScore"),
  },
  "a fight in the parking yard": {
    report: "Parking_EndChallenge",
    playerKind: "oneHour",
    async begin() {
      await advance(opensAt.parking + 1);
      await client.open("ParkingMainView");
      await client.wait(1);
      await client.tap("ParkingMainView", "mapComp.cell1");
      await client.tap("ParkingPosPreView", "btn_go");
      return duel("ParkingFightView");
    },
    readReward: () => client.money("Parking"),
  },
  "a fight with a garden's thief": {
    report: "DrugManor_EndChallenge",
    playerKind: "oneHour",
    async begin() {
      await catchThief();
      return duel("ManorFightView");
    },
    readReward: () => ModelManager.ManorModel.getLandInfo(1)?.playerInfo?.banish,
  },
  "a robbery at a world boss": {
    report: "SceneBoss_EndRob",
    endsOnRestart: true,
    isUrgent: true,
    async begin() {
      await openBossFight(client, CHIEF.index);
      await client.wait(10);
      await client.tap("SceneBossBattleView", "com3.btnChallengePlayer");
      await client.tap("SceneBossChallengeListView", "board.lstChallengeList.1.btnChallenge");
      return duel("SceneBossPlunderView");
    },
    // Read on the server, from the damage noted for this player, and not from a model of the
    // client.
    readReward: () => client.onServer((player) => bossLifeOf(player, CHIEF).dealt[player.id]),
  },
  "a game of cards": {
    report: "SmallGame_Pass",
    // There is no fight to prepare: the returned function sends the report itself.
    begin: async () => () => ModelManager.Match3GameModel.ReqSmallGamePass(),
    readReward: () => ModelManager.Match3GameModel.getPassLevel(),
  },
  "a video": {
    report: "Summon_AdvertSummon",
    begin: async () => () => ModelManager.SummonModel.videoSummon(SummonType.Pet),
    readReward: () => ModelManager.SummonModel.getSummonData(SummonType.Pet).adTimes,
  },
  "a video for a mail": {
    report: "Mail_GetItem",
    async begin() {
      const mail = { template: OwnMail.VideoGift, reward: [moneyAmount("Crystal", 7)] };
      client.onServer((player) => sendMail(player, mail));
      const { EmailModel } = ModelManager;
      EmailModel.reqMailList();
      // The returned function reads `mailList[0]`, so the list must have arrived before the
      // connection breaks.
      await client.until(() => EmailModel.mailList.length > 0, "the mail");
      return () => EmailModel.reqMailGetItem(EmailModel.mailList[0].serverMailId);
    },
    readReward: () => client.money("Crystal"),
  },
};

/** The connection breaks when the client sends `report`. */
async function winAndLoseConnection(report: string, win: () => unknown) {
  const network = NetWork.getInstance;
  // Taken before the spy replaces it, so the mock can pass messages on without calling itself;
  // `call` keeps `network` as `this`.
  const { sendMessage } = network;
  const sendSpy = vi.spyOn(network, "sendMessage").mockImplementation((name, ...rest) => {
    // The fault is set before the message is passed on, so the report itself already meets it.
    // Messages before it go through as usual.
    if (name === report) client.sandbox.setFaults({ gone: true });
    return sendMessage.call(network, name, ...rest);
  });
  // For a test that fails before the last line of this function; restoring twice changes nothing.
  onTestFinished(() => sendSpy.mockRestore());
  await win();
  // The limit is that of a whole fight, because `win` may return while the fight is still going
  // on.
  await client.until(() => client.text().includes("网络中断"), "the cover", FIGHT_TIMEOUT_SECONDS);
  // Otherwise the report, when sent again, would set the fault once more.
  sendSpy.mockRestore();
}

test.each(Object.keys(earnings))("%s, won just as the connection was lost, is paid once", async (kind) => {
  const { report, playerKind = "everything", begin, readReward, endsOnRestart, isUrgent } = earnings[kind];
  await client.enterNew(playerKind);
  await client.stopFighting();
  const win = await begin();
  const before = await readReward();
  await winAndLoseConnection(report, win);
  // For an urgent kind the fault ends at once; the others have to bring their report over the end
  // of the session.
  if (isUrgent) client.sandbox.setFaults({ gone: false });
  else await loseSession(client);
  if (!endsOnRestart) await client.restartServers(5);
  // Installed after the restart, so reports are counted in the world that the client meets from
  // now on. A kind that is urgent and skips the restart gets here without any `await` after the
  // fault is lifted, so its resent report can't slip past.
  const requestSpy = vi.spyOn(client.sandbox.game.world, "handleRequest");
  onTestFinished(() => requestSpy.mockRestore());
  const next = async () => {
    await client.comeBack();
    await client.stopFighting();
    await client.wait(2);
    return readReward();
  };
  const after = await next();
  expect(after).not.toEqual(before);
  // The second login would reveal a report that the client has kept and sends again.
  expect(await next()).toEqual(after);
  // `calls` and `results` share their indexes. A call that threw has the type "throw" and isn't
  // counted, so a failed attempt before the successful one is allowed.
  const counted = requestSpy.mock.calls.filter(
    ([, name], i) => name === report && requestSpy.mock.results[i].type === "return",
  );
  expect(counted).toHaveLength(1);
});

test.each(["a chapter", "a copy", "a floor of the tower"])(
  "%s, won and answered just before the servers were killed, is paid once",
  async (kind) => {
    const { playerKind = "everything", begin, readReward } = earnings[kind];
    await client.enterNew(playerKind);
    await client.stopFighting();
    const win = await begin();
    const before = await readReward();
    // Copied deeply and before the win, so that the win can't change it.
    const saved = structuredClone(client.sandbox.store.state);
    await win();
    // Compares without `await`, so it suits only kinds whose `readReward` returns the value
    // itself; a promise would differ from `before` at once.
    await client.until(() => readReward() !== before, "the reply");
    const after = await readReward();
    // The servers start again from the state before the win and know nothing of it, although the
    // client has had their answer.
    await client.restartServers(1, saved);
    for (const _login of [1, 2]) {
      await client.comeBack();
      await client.stopFighting();
      await client.wait(2);
      expect(await readReward()).toEqual(after);
    }
  },
);
