import {
  attribute,
  checkFight,
  clamp,
  grant,
  increaseCounter,
  MINUTE_MS,
  moneyAmount,
  type Player,
  refuse,
  requireOpen,
  resEntries,
  rules,
  SECOND_MS,
  storedState,
} from "#rules";
import { BOSS_FIGHT_ID_OFFSET } from "../../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { CHAPTERS, goldPerMinute, staminaPerMinute } from "../../balance";
import { checkWin, totalMonsterHp } from "../Battle/cheatChecks";
import { addTime, collect, countTime, idleState, incomeOf, preview, spareSeconds } from "./idleIncome";
import { chapterProgress, currentChapterFight } from "./progress";

const [WON, LOST] = [1, 2];
/**
 * A wave's last monster pays gold and stamina for the time since the last payment. In long waves the other monsters pay
 * too, if the last payment was at least this long ago.
 */
const MAX_PAYMENT_INTERVAL_MS = 15 * SECOND_MS;
/** Maximum time for which a kill, or a defeat by a boss, pays. */
const MAX_KILL_TIME_MS = 2 * MINUTE_MS;
/** The first kill after a login pays for at most this much of the time before the login. */
const FIRST_KILL_TIME_MS = 3 * SECOND_MS;

/** `paidAt`: time up to which kills are paid. `gold`, `stamina`: fractions left over. */
const killPayments = storedState("Chapter.hunt", () => ({ paidAt: 0, gold: 0, stamina: 0 }));
const videos = storedState("Chapter.videos", () => ({ advertTimes: 0, advertSec: 0 }));

const infoOf = (player: Player) => ({
  ...chapterProgress(player),
  ...videos(player),
  calSec: spareSeconds(player),
});

/** `won`: how many chapters. The last chapter repeats. */
function setProgress(player: Player, won: number) {
  const state = chapterProgress(player);
  state.maxId = won + 1;
  state.id = Math.min(state.maxId, CHAPTERS);
  state.bossFlag = false;
}

function payForTime(player: Player) {
  const state = killPayments(player);
  const minutes = clamp(player.now() - state.paidAt, 0, MAX_KILL_TIME_MS) / MINUTE_MS;
  const bonus = 1 + Number(attribute(player, "goldAdd")) / 10_000;
  const gold = state.gold + minutes * goldPerMinute(chapterProgress(player).id) * bonus;
  const stamina = state.stamina + minutes * staminaPerMinute;
  Object.assign(state, { paidAt: player.now(), gold: gold % 1, stamina: stamina % 1 });
  const income = [moneyAmount("Gold", Math.floor(gold)), moneyAmount("Talent", Math.floor(stamina))];
  grant(player, income, "Chapter_MonsterCoin");
}

/** The reply has no separate field for stamina, so it is included in the rewards. */
function videoIncome(player: Player) {
  const { stamina, things, ...income } = incomeOf(
    player,
    "online",
    player.row("t_ChapterConst", 0).videoTime,
  );
  return { ...income, things: [moneyAmount("Talent", stamina), ...things] };
}

export default rules({
  Login_PlayerDataEx(player) {
    countTime(player);
    // Players must not earn more by logging in repeatedly.
    killPayments(player).paidAt = Math.max(killPayments(player).paidAt, player.now() - FIRST_KILL_TIME_MS);
    return { chapter: infoOf(player) };
  },

  Chapter_QueryChapterInfo(player) {
    countTime(player);
    return { info: infoOf(player) };
  },

  Chapter_EndChapter(player, { fightId, result, battleTime }) {
    const state = chapterProgress(player);
    const normalFightId = currentChapterFight(player).fightId;
    const isBoss = fightId === normalFightId + BOSS_FIGHT_ID_OFFSET;
    if ((!isBoss && fightId !== normalFightId) || (result !== WON && result !== LOST))
      refuse("Chapter_ChapterErrorData");
    if (isBoss && result === LOST) {
      state.bossFlag = true;
      // Otherwise a player who only fights the boss, and loses, would earn nothing.
      payForTime(player);
    }
    if (isBoss && result === WON) {
      // Also check the fight against the monsters before the boss. After a defeat there may have been none, because a
      // waiting boss can be challenged directly.
      const [waves, boss] = [normalFightId, fightId].map((id) => player.row("t_fight", id));
      if (!state.bossFlag) checkFight(player, totalMonsterHp(player, waves), waves);
      checkWin(player, boss, { battleTime });
      setProgress(player, state.id);
      increaseCounter(player, "ChapterPassTimes");
    }
    return { id: state.id, maxId: state.maxId };
  },

  Chapter_ReceiveMonsterCoin(player, { fightId = 0, stageFinish }) {
    // Accept kills of the previous chapter: they may be reported just after the next one has begun.
    const normalFightId = fightId % BOSS_FIGHT_ID_OFFSET;
    if (!player.tables.t_fight[fightId] || normalFightId > currentChapterFight(player).fightId)
      refuse("Chapter_ChapterErrorData");
    countTime(player);
    increaseCounter(player, "MonsterCount");
    if (stageFinish || player.now() - killPayments(player).paidAt >= MAX_PAYMENT_INTERVAL_MS)
      payForTime(player);
    return {};
  },

  Chapter_GetHangReward(player) {
    const { things, ...moneys } = preview(player, "online");
    return { ...moneys, rewards: things, calSec: spareSeconds(player) };
  },

  Chapter_ReceiveHangReward(player) {
    requireOpen(player, "HangUp");
    const { things, ...moneys } = collect(player, "online");
    return { ...moneys, rewards: things };
  },

  Chapter_GetOfflineHangReward(player) {
    const { things, ...moneys } = preview(player, "offline");
    return { ...moneys, offlineRewards: things };
  },

  Chapter_OffineReceiveHangReward(player) {
    requireOpen(player, "OfflineHang");
    const { things, ...moneys } = collect(player, "offline");
    return { ...moneys, offineRewards: things };
  },

  Chapter_GetAdvertReward(player) {
    const { gold, things } = videoIncome(player);
    return { coin: String(gold), rewards: resEntries(things) };
  },

  Chapter_ReceiveAdvertReward(player) {
    // Don't check the window for online income: both offer the video that pays idle income, and the offline one is
    // unlocked first.
    requireOpen(player, "OfflineHang");
    const { maxVideo, videoCd } = player.row("t_ChapterConst", 0);
    const state = videos(player);
    if (state.advertTimes >= maxVideo) refuse("Chapter_AdvertRewardTimesDone");
    if (player.secondsOnClient() < state.advertSec + 60 * videoCd) refuse("Chapter_AdvertRewardInCd");
    state.advertTimes++;
    state.advertSec = player.nowInSeconds();
    const { gold, things, left } = videoIncome(player);
    Object.assign(idleState(player), left);
    grant(player, [moneyAmount("Gold", gold)], "Chapter_AdvertReward");
    return { coin: String(gold), rewards: grant(player, things, "Chapter_AdvertReward") };
  },

  newDay(player) {
    videos(player).advertTimes = 0;
    player.push("Chapter_RefreshAdTimes", { advertTimes: 0 });
  },

  measures: {
    Chapter: (player) => chapterProgress(player).maxId,
    ChapterPass: (player) => chapterProgress(player).maxId - 1,
  },

  scoreLeaderboards: { Chapter: (player) => chapterProgress(player).maxId - 1 },

  fastForward: (player, { chapter }) => setProgress(player, chapter),

  commands: {
    Chapters: (player, { value1 }) => setProgress(player, clamp(value1, 1, CHAPTERS) - 1),
    ChapterAddTime: (player, { value1 }) => addTime(player, "online", Math.max(0, value1) * SECOND_MS),
  },
});
