/*
 * Pays players for a defeated boss and lists the rare rewards lately won in a valley.
 * rewardFighters has the form of the defeat callback in bossLives and takes its damage ranking.
 * For each real player it works out a reward, which also updates that player's kill counts, then
 * delivers it directly or by mail. Rare finds are stored per league, and dropsIn mixes them with
 * bots' finds that are calculated rather than stored.
 */
import {
  dice,
  grant,
  HOUR_MS,
  increaseCounter,
  isOnline,
  MINUTE_MS,
  measure,
  mergeAmounts,
  type Player,
  pushUntilReceived,
  type Realm,
  type ResourceAmount,
  realmState,
  resEntries,
  seededDice,
} from "#rules";
import { opensAt } from "../../balance";
import { sendMail } from "../Email/rules";
import type { DamageRanking } from "./bossLives";
import { firstKill, goldFor, KILLS, killPay, RARE_REWARD } from "./killRewardBalance";
import { paidKillsPerDay, sceneBossState, scheduleFollowerNotices, sendSummary } from "./playerState";
import { fightersOf, sendToPlayers, visitOf, visitors } from "./playersInValleys";
import { SPOILS } from "./rows/t_Mail";
import { cachedProfileOf } from "./valleyBots";
import { type Boss, bosses, valleys } from "./valleys";

const drops = realmState("SceneBoss.drops", () => ({ records: [] as Records["DropRecord"][] }));
const MAX_STORED_DROPS = 20;

/** Bosses of earlier valleys would be too easy, but a first kill always pays. */
function isRewarded(player: Player, { valley }: Boss) {
  const open = valleys.filter(({ from }) => measure(player, "ChapterPass") >= from);
  // The two latest open valleys, which relies on `valleys` being in ascending order of `from`.
  // With four open, only the third and fourth pay.
  return open.slice(-2).some(({ id }) => id === valley);
}

/**
 * Changes the player's state while calculating, so it must run exactly once per kill.
 */
function rewardFor(player: Player, boss: Boss, rank: number): ResourceAmount[] {
  const state = sceneBossState(player);
  const chapter = Math.max(opensAt.sceneBoss, measure(player, "ChapterPass"));
  const reward: ResourceAmount[] = [];
  // Comes before the isRewarded check, so that a first kill in an earlier valley still pays.
  if (!state.met.includes(boss.index)) {
    state.met.push(boss.index);
    reward.push(firstKill(chapter));
  }
  if (!isRewarded(player, boss)) return reward;
  // killPay gets the count before this kill, so 0 for the first. Once the paid kills are used up,
  // kills bring only gold, up to KILLS.forGold, and then nothing.
  if (state.paid < paidKillsPerDay(player))
    reward.push(...killPay(chapter, state.paid++), goldFor(chapter, rank), ...rollRareReward(player, boss));
  else if (state.forGold < KILLS.forGold) {
    state.forGold++;
    reward.push(goldFor(chapter, rank));
  }
  return reward;
}

function rollRareReward(player: Player, boss: Boss) {
  const state = sceneBossState(player);
  if (dice(player, "SceneBoss").next() * RARE_REWARD.oneIn >= 1) return [];
  // The first find is the title and later ones are the purse.
  const found = state.hasTitle ? RARE_REWARD.purse : RARE_REWARD.title;
  state.hasTitle = true;
  const { records } = drops(player.world.league);
  records.push(recordOf(player, boss, found, player.now()));
  // Removes the oldest beyond 20. With fewer records the count is negative, and splice then
  // removes nothing.
  records.splice(0, records.length - MAX_STORED_DROPS);
  return [found];
}

const recordOf = (player: Player, { valley, index }: Boss, found: ResourceAmount, recordMs: number) => ({
  recordMs,
  sceneId: valley,
  bossIndex: index,
  rewardList: resEntries([found]),
  miniPlayer: cachedProfileOf(player),
});

/** In each valley's list, a bot wins a rare reward once per interval. */
const BOT_DROP_INTERVAL_MS = 25 * MINUTE_MS;
const LISTED_BOT_DROPS = 12;
/** That a bot's rare reward is the title. */
const TITLE_CHANCE = 0.4;

/** Rare rewards lately won in a valley, the latest last. */
export function dropsIn(league: Realm, sceneId: number) {
  const bots = league.players.filter(({ isBot }) => isBot);
  const turn = Math.floor(league.now() / BOT_DROP_INTERVAL_MS);
  const theirs = Array.from({ length: LISTED_BOT_DROPS }, (_, i) => {
    // The seed names one interval, so a bot's find stays the same between calls without being
    // stored. Changing the order of the random draws would change the whole list.
    const random = seededDice(`${league.world.seed} drops ${sceneId} ${turn - i}`);
    const found = random.next() < TITLE_CHANCE ? RARE_REWARD.title : RARE_REWARD.purse;
    const boss = random.pick(bosses.filter(({ valley }) => valley === sceneId));
    return recordOf(
      random.pick(bots),
      boss,
      found,
      Math.floor((turn - i - random.next()) * BOT_DROP_INTERVAL_MS),
    );
  });
  const real = drops(league).records.filter((record) => record.sceneId === sceneId);
  return [...theirs, ...real]
    .filter(({ recordMs }) => recordMs > league.now() - 12 * HOUR_MS)
    .sort((a, b) => a.recordMs - b.recordMs);
}

/** Those who have damaged the boss but left the fight or the game are rewarded by mail. */
export function rewardFighters(league: Realm, boss: Boss, ranks: readonly DamageRanking[]) {
  const fighters = fightersOf(league, boss);
  // Ranks are counted before bots are dropped: a player behind two bots is third.
  const helpers = ranks.flatMap(({ player, value }, i) =>
    player.isBot ? [] : [{ player, value, rank: i + 1 }],
  );
  for (const { player, value, rank } of helpers) {
    increaseCounter(player, "SceneBossCount");
    const reward = mergeAmounts(rewardFor(player, boss, rank));
    const reason = "SceneBoss_OnBossDeadResult";
    // Fighters who are online get a result even without a reward, while others get mail only if
    // there is something to send.
    if (fighters.includes(player) && isOnline(player)) {
      const result = { reward: grant(player, reward, reason), hp: value, rank };
      pushUntilReceived(player, "SceneBoss_SyncBossResult", result);
    } else if (reward.length > 0)
      sendMail(player, { template: SPOILS, params: [boss.name, rank], reward, reason });
  }
  // Only after the loop, which still needs to know who was fighting.
  for (const player of fighters) visitOf(player)!.fight = undefined;
  sendToPlayers(visitors(league, valleys[boss.valley - 1]), "SceneBoss_SyncBossDead", {
    bossIndex: boss.index,
  });
  for (const { player } of helpers) if (player.hasSession) sendSummary(player);
  scheduleFollowerNotices(league, boss.index);
}
