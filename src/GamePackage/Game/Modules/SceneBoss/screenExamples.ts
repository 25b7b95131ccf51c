/*
 * Describes states of the boss feature's windows that a test client can bring onto the screen.
 * Each key is the name of a view, with a suffix after a colon for a further state of the same
 * view. An entry may choose a player, prepare the game in `before`, pass `args` or open the window
 * in its own way, and act on it in `after`. The helpers above the table build what several entries
 * share, such as a running boss fight or the made-up result of a robbery.
 */
import { AppearanceType, type ChatMessage, GameResType, ModelManager, serverTime } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { openBossFight, unlockSceneBoss, walkToBoss } from "./testing";

const player = "everything";
const status = (bossId: number) => ({ bossId, resurrectionTime: 0, concern: false });

/**
 * In seconds. The skip below ends five seconds after the next half hour: 1700 seconds into the
 * current one, it skips 1800 + 5 - 1700 = 105.
 */
const HALF_HOUR = 1800;

/** Other players may have defeated the main bosses, which wake every half hour by day. */
const skipToAwakeBosses = (client: ClientDriver) => client.skip(HALF_HOUR + 5 - (serverTime() % HALF_HOUR));

/**
 * The clock is moved before the walk, so that the boss is awake when the challenge button is
 * tapped.
 */
const fighting = async (client: ClientDriver) => {
  await unlockSceneBoss(client);
  await skipToAwakeBosses(client);
  await openBossFight(client);
  await client.wait(5);
};

/** A main boss that is about as strong as the player. */
const MATCH = 44;

/**
 * Builds the same arguments that the result window gets after a real duel: the amount is positive
 * for player 1 and negative for player 2. An amount of 0 stands for a lost duel.
 */
const robbery = (robber: string, robbed: string, hurt: number) => {
  const type = AppearanceType.HairColor;
  // The id also serves as the side and selects the hair colour, 112 for player 1 and 117 for
  // player 2, so the two heads can be told apart.
  const side = (playerId: number, name: string, score: number) => ({
    side: playerId,
    playerId,
    miniPlayer: { playerId, name, useAppearance: { [type]: { type, useId: 107 + 5 * playerId } } },
    pScore: 8_200_000_000,
    score,
  });
  return { hurt, win: hurt > 0, players: { 1: side(1, robber, hurt), 2: side(2, robbed, -hurt) } };
};

export default {
  SceneBossMainView: { before: unlockSceneBoss },
  "SceneBossMainView:asleep": {
    before: unlockSceneBoss,
    after: (client) => client.tap("SceneBossMainView", "strip.lstBoss.1"),
  },
  "SceneBossMainView:snow": {
    player,
    after: (client) => client.tap("SceneBossMainView", "com4.lstLevel.2"),
  },
  SceneBossPlayerView: { before: unlockSceneBoss, args: [3, 1], after: (client) => client.wait(3) },
  "SceneBossPlayerView:unfolded": {
    before: unlockSceneBoss,
    open: walkToBoss,
    after: (client) => client.tap("SceneBossPlayerView", "imgArrow"),
  },
  "SceneBossPlayerView:talk": {
    before: unlockSceneBoss,
    args: [3, 1],
    open: async (client) => {
      const map = await walkToBoss(client, 14);
      const words = ["来了", "拦路熊快倒了，大家再加把劲，打完一起去月牙泽看看有没有新的首领"];
      // Takes players who are shown and whose state is 14, the same number as the boss walked to.
      const near = [...map.players.values()].filter(
        ({ playerInfo, show }) => playerInfo.state === 14 && show,
      );
      // Up to four neighbours speak and then the player. Short and long lines alternate, so that
      // both sizes of speech bubble are on screen: with four neighbours, indexes 0, 2 and 4 say
      // the short one.
      for (const [i, { playerInfo }] of [...near.slice(0, 4), map.selfPlayer!].entries())
        map.handlePlayerChat({
          content: words[i % 2],
          fromPlayer: playerInfo.miniPlayer,
        } as ChatMessage);
    },
    after: (client) => client.wait(1),
  },
  "SceneBossPlayerView:bamboo": { player, args: [3, 4], after: (client) => client.wait(3) },
  SceneBossBattleView: {
    player,
    // The walk has to be finished here, because `open` taps the challenge button straight away.
    // `walkToBoss` waits until the boss is selected.
    before: async (client) => {
      await skipToAwakeBosses(client);
      await walkToBoss(client, MATCH);
    },
    open: (client) => client.tap("SceneBossPlayerView", "com3.btnChallenge"),
    after: (client) => client.wait(8),
  },
  ConcertAlertView: {},
  SceneBossFuncView: { args: { sceneId: 1, bossIndex: 14 } },
  SceneBossInfo1View: { args: [status(11)] },
  SceneBossInfo2View: { args: status(14) },
  SceneBossPreciousView: {
    before: unlockSceneBoss,
    open: async (client) => {
      await client.open("SceneBossMainView");
      await client.tap("SceneBossMainView", "com1.btnZhenpin");
    },
  },
  "SceneBossPreciousView:rich": {
    // A function, so that the records carry the time at which the example is opened.
    args: () => {
      const miniPlayer = { playerId: 5, serverId: 1, name: "快乐的炉童", level: 30 };
      // `serverTime()` counts seconds, but the record wants milliseconds.
      const record = { sceneId: 1, bossIndex: 11, recordMs: 1000 * serverTime(), miniPlayer };
      const rewardList = [50001, 50002, 50003].map((code) => ({
        type: GameResType.Item,
        code,
        amount: 300,
      }));
      return {
        records: [
          { ...record, rewardList: rewardList.slice(1) },
          { ...record, rewardList },
        ],
      };
    },
  },
  SceneBossInspireView: { before: fighting },
  SceneBossChallengeListView: { before: fighting },
  "SceneBossChallengeListView:resting": {
    before: fighting,
    after: async (client) => {
      // The cooldown is a moment in server time and not a duration. It is set 58 seconds ahead, so
      // it is still running after the wait of one second.
      ModelManager.SceneBossMainModel.battleModel.plunderCD = serverTime() + 58;
      await client.wait(1);
    },
  },
  SceneBossPlunderView: {
    player,
    before: fighting,
    open: async (client) => {
      await client.open("SceneBossChallengeListView");
      // A player who has just been robbed is protected: try the next one.
      for (let row = 0; !client.visibleViews().includes("SceneBossPlunderView"); row++) {
        await client.tap("SceneBossChallengeListView", `board.lstChallengeList.${row}.btnChallenge`);
        // Gives the duel window time to appear before the loop condition looks for it. Otherwise
        // the next row would be tapped too early.
        await client.wait(0.5);
      }
    },
    after: (client) => client.wait(6),
  },
  SceneBossPlunderResultView: { args: () => robbery("云游客", "长枪陆", 5e8) },
  "SceneBossPlunderResultView:lost": { args: () => robbery("爱睡的小剑客", "倔强的竹笋", 0) },
  SceneBossWinView: {
    // The arguments don't say which boss was beaten, and no fight has set it, so it is put on the
    // model directly.
    before() {
      ModelManager.SceneBossMainModel.battleModel.bossId = 14;
    },
    args: {
      hp: 46_000_000_000,
      rank: 2,
      reward: [
        { type: 2, code: 2, amount: 8 },
        { type: 3, code: 47001, amount: 1 },
      ],
    },
  },
  SceneBossLoseView: { args: [14] },
  "MainUICopyView:sceneBoss": { before: unlockSceneBoss },
} satisfies Examples;
