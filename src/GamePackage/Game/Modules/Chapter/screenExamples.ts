/*
 * Lists game states as examples, keyed by window name with an optional variant after a colon. An
 * entry can hold steps that drive the client before, while or after the window opens, and a strip
 * with a number of frames and their spacing. The battle examples share the helpers of `testing`,
 * which return once the fight has reached the wanted moment.
 */
import { Dispatcher } from "#core";
import { ModelManager, RollTips } from "#game";
import { type ClientDriver, HOUR } from "../../../../../tests/driver/ClientDriver";
import { beatBoss, chapterBattle, loseFight, meetBoss } from "./testing";

const area: [number, number, number, number] = [0, 0, 720, 612];

async function nearMonsters(client: ClientDriver) {
  const { battleUtil } = await chapterBattle(client);
  // A queued monster isn't enough: one must have come closer than x = 640.
  await client.until(() => battleUtil.monsterQueue.find(({ x }) => x < 640), "a monster");
  return battleUtil;
}

/**
 * Takes the chapter that was just won, so 30 puts the player in chapter 31. The wait for
 * `ChapterId` matters because `WorldMapView` reads the hero's destination from it when it opens.
 */
const mapAfter = (chapter: number) => ({
  async before(client: ClientDriver) {
    await client.command("Chapters", chapter + 1);
    ModelManager.ChapterModel.updateChapterData();
    await client.until(() => ModelManager.ChapterModel.ChapterId === chapter + 1);
  },
  strip: { frames: 4, every: 0.7 },
});

export default {
  HangUpView: { before: (client) => client.command("ChapterAddTime", 3 * 3600) },
  "HangUpView:empty": {},
  WorldMapView: mapAfter(30),
  "WorldMapView:anew": mapAfter(100),
  OfflineHangView: { open: (client) => client.comeBack(8 * HOUR) },
  ChapterFailedView: { args: () => ({ jump: [1, 2, 3] }), after: (client) => client.wait(1) },
  "MainUIView:blows": { area, after: nearMonsters, strip: { frames: 12, every: 0.1 } },
  "MainUIView:late": { area, player: "everything", after: nearMonsters, strip: { frames: 12, every: 0.7 } },
  "MainUIView:run": {
    area,
    async after(client) {
      for (const monster of (await nearMonsters(client)).monsterQueue.getAllObj()) monster.onCrush();
    },
    strip: { frames: 12, every: 0.25 },
  },
  "MainUIView:boss": {
    area,
    // "onTheWay" returns without waiting for the boss to be in the scene, so the strip can show
    // the approach.
    after: (client) => meetBoss(client, "onTheWay"),
    strip: { frames: 12, every: 0.4 },
  },
  "MainUIView:won": { area, after: beatBoss, strip: { frames: 12, every: 0.2 } },
  "MainUIView:wonAndStronger": {
    async after(client) {
      await beatBoss(client);
      // Raised right after the win, so that both messages compete for the same screen.
      RollTips.showPlayerAddFightPointNew(5000, 5320);
    },
    strip: { frames: 4, every: 0.3 },
  },
  "MainUIView:bossWaits": {
    area,
    async after(client) {
      await meetBoss(client);
      await loseFight(client);
      // Going home before this window is there would let it open later, over the home screen.
      await client.screen("ChapterFailedView");
      await client.goHome();
      Dispatcher.dispatchEvent("GuildActivity_OpenRemind", { activityId: 3 });
    },
  },
  "MainUIView:lost": {
    area,
    player: "tenMinutes",
    async after(client) {
      await meetBoss(client);
      // The boss may still be far off when `meetBoss` returns, so this waits until an opponent is
      // near before the hero falls.
      await nearMonsters(client);
      await loseFight(client);
    },
    strip: { frames: 12, every: 0.2 },
  },
} satisfies Examples;
