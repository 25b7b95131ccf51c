/*
 * Runs a daily boss hunt whose scores are shared by a whole realm. Starting a fight checks the
 * time and the ticket and marks the fight as open; reporting it closes it, takes the ticket, keeps
 * the player's best damage and sets the alarm that mails the rewards at midnight. Bots don't
 * really fight: their scores are added when somebody looks at the scores, and once more before the
 * payout. Requests read the scores through todaysScores, which first starts a new day if the date
 * has changed.
 */
import {
  ActivityType,
  attribute,
  dayNumber,
  dice,
  grant,
  HOUR_MS,
  MINUTE_MS,
  measure,
  nearestInPower,
  nextMidnight,
  ownedAmount,
  type Player,
  pay,
  RankType,
  type Realm,
  realmState,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  setAlarm,
  startOfDay,
  storedState,
} from "#rules";
import { attackAt, damageAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { checkSingleTargetDamage } from "../Battle/cheatChecks";
import { visibleSideOf } from "../Battle/duels";
import { sendMail } from "../Email/rules";
import { giveReward, keepUnusableRewards } from "../HeldRewards/rules";
import { boardReply, rankPlayers, rankRow } from "../Rank/leaderboards";
import {
  BOT_DAMAGE_PERCENT,
  COMPANIONS,
  COPY,
  FIGHT,
  FIGHT_SECONDS,
  FIGHTING_BOTS,
  HOURS,
  OfferMail,
} from "./offerBossBalance";

const TICKET = amountOf("offerTickets", 1);

const fighterState = storedState("OfferRewardBoss", () => ({ finishTimes: 0, isFighting: false }));

/** `best`: each player's highest damage today. */
const dailyScores = realmState("OfferRewardBoss.hunt", () => ({
  day: 0,
  hardLv: 1,
  best: {} as Record<number, number>,
}));

/** Includes the bots that have fought by now. */
function todaysScores(player: Player) {
  // The first call on a new day clears the scores and fixes the difficulty until the next one.
  // With rows starting on days 1, 8 and 15, a server of age 10 gets the second. The stored object
  // is changed in place, so `state` stays valid.
  const [state, now] = [dailyScores(player), player.now()];
  if (state.day !== dayNumber(now)) {
    const age = measure(player, "ServerOpenDays");
    const hardLv = player.rows("t_BossReward").findLast(({ fromDay }) => fromDay <= age)?.id ?? 1;
    Object.assign(state, { day: dayNumber(now), hardLv, best: {} });
  }
  // The hour has a fraction: 12:30 gives 12.5.
  addBotScores(player.realm, (now - startOfDay(now)) / HOUR_MS);
  return state;
}

function addBotScores(realm: Realm, hour: number) {
  const { best, day } = dailyScores(realm);
  for (const bot of realm.players.filter(({ isBot }) => isBot).slice(-FIGHTING_BOTS)) {
    // Differs between bots and from day to day. Bots with an even turn appear at the first hour,
    // the others spread over the later ones: turn 7 comes 4 hours after the first. The highest
    // turn gives exactly `HOURS.last`, so by then all have a score.
    const turn = (bot.id + day) % (2 * (HOURS.last - HOURS.first));
    if (best[bot.id] || hour < HOURS.first + (turn % 2 ? Math.ceil(turn / 2) : 0)) continue;
    const chapter = measure(bot, "ChapterPass");
    // The usual damage for the bot's chapter, scaled by its real attack: with 1.2 times the usual
    // attack it deals 1.2 times the damage.
    const expectedDamage =
      (FIGHT_SECONDS * Number(attribute(bot, "finalAttack")) * damageAt(chapter)) / attackAt(chapter);
    // Rounded up because a score of 0 would count as missing above and be rolled again.
    best[bot.id] = Math.ceil(
      (expectedDamage * dice(bot, "OfferRewardBoss").int(...BOT_DAMAGE_PERCENT)) / 100,
    );
  }
}

const total = (best: Record<number, number>) => Object.values(best).reduce((sum, damage) => sum + damage, 0);

/**
 * The boss returns in each hour from the first to the last, both included, and stays for the first
 * minutes of the hour.
 */
function isBossThere(now: number) {
  const sinceMidnight = now - startOfDay(now);
  const hour = Math.floor(sinceMidnight / HOUR_MS);
  // One more minute, in case of a tap in the last second on a slow connection.
  return (
    hour >= HOURS.first && hour <= HOURS.last && sinceMidnight % HOUR_MS < (HOURS.minutes + 1) * MINUTE_MS
  );
}

const ticketsOf = (player: Player) => ({
  type: ActivityType.BossReward,
  bossReward: {
    finishTimes: fighterState(player).finishTimes,
    ticketCount: Number(ownedAmount(player, TICKET)),
  },
});

const sendTickets = (player: Player) => player.push("Activity_UpdateData", ticketsOf(player));

/** At midnight, to all players who fought. */
function mailRewards(realm: Realm) {
  // Uses the stored day. todaysScores would see the new date here and clear the scores before they
  // are paid.
  addBotScores(realm, HOURS.last);
  const { best, hardLv } = dailyScores(realm);
  for (const { player, rank } of rankPlayers(realm, ({ id }) => best[id] ?? 0)) {
    // Takes the first row whose last rank isn't below the player's, so the rows must be in
    // ascending order. With rows ending at 1, 3 and 10, rank 4 gets the third.
    const { reward } = player.rows("t_BRRankReward").find(({ rank: [, last] }) => rank <= last) ?? {};
    if (reward)
      sendMail(player, {
        template: OfferMail.Rank,
        params: [rank],
        reward,
        reason: "BossReward_GetRankReward",
      });
    const passed = Object.values(player.row("t_BRServerReward", hardLv)).filter(
      ({ stage }) => stage <= total(best),
    );
    if (passed.length > 0)
      sendMail(player, {
        template: OfferMail.Milestones,
        params: [passed.length],
        reason: "BossReward_GetServerReward",
        reward: keepUnusableRewards(
          player,
          passed.flatMap((milestone) => milestone.reward),
        ),
      });
  }
}

export default rules({
  Login_PlayerDataFinished: sendTickets,

  Activity_BossReward_GetInfo(player) {
    const { hardLv, best } = todaysScores(player);
    const { finishTimes } = fighterState(player);
    const [king] = rankPlayers(player.realm, ({ id }) => best[id] ?? 0);
    return {
      hardLv,
      allScore: total(best),
      finishTimes,
      firstReward: finishTimes > 0,
      kingData: king && rankRow(king),
    };
  },

  Activity_BossReward_GetBattleInfos(player) {
    requireOpen(player, "OfferEnterView");
    // Uses the client's time in whole seconds, so that a tap right at the end of its countdown
    // isn't refused.
    if (!isBossThere(player.secondsOnClient() * SECOND_MS))
      refuse("BossReward_PubGameNotFinishInit", `${HOURS.first}点至${HOURS.last}点`);
    // Only checked here; the ticket is taken when the fight is reported.
    if (ownedAmount(player, TICKET) === 0n) refuse("ItemNotEnough");
    fighterState(player).isFighting = true;
    // The boss's attack grows with the damage of all players in the fight: much stronger team mates would make it too
    // strong for the player.
    return {
      battleInfo: { battleInfos: [...nearestInPower(player, COMPANIONS), player].map(visibleSideOf) },
    };
  },

  Activity_BossReward_FinishBoss(player, { score, battleTime }) {
    const state = fighterState(player);
    if (!state.isFighting) refuse("BossReward_DataError");
    // Each start allows one report. If a check below refuses it, this change is undone and the
    // player can report again.
    state.isFighting = false;
    checkSingleTargetDamage(player, score, player.row("t_fight", FIGHT), battleTime);
    pay(player, [TICKET], "BossReward_GetFirstReward");
    const { best, hardLv } = todaysScores(player);
    best[player.id] = Math.max(best[player.id] ?? 0, score);
    // Only a player's fight sets the alarm; bots' scores alone lead to no payout.
    setAlarm(player.realm, "OfferRewardBoss.payOut", nextMidnight(player.now()));
    if (++state.finishTimes === 1)
      giveReward(player, player.row("t_Copy", COPY)[hardLv].rewardList, "BossReward_GetFirstReward");
    // When the reply arrives, the client subtracts a ticket by itself. This number replaces its result.
    player.pushAfterReply("Activity_UpdateData", ticketsOf(player));
    return {};
  },

  realmAlarms: { "OfferRewardBoss.payOut": mailRewards },

  /** The dungeons' rules have already refilled the tickets. */
  newDay(player) {
    // `isFighting` is kept, so a fight that began before midnight can still be reported.
    fighterState(player).finishTimes = 0;
    sendTickets(player);
  },

  scoreLeaderboards: { BossReward: (player) => dailyScores(player).best[player.id] ?? 0 },
  customLeaderboards: {
    BossReward(player) {
      // Add the bots' scores first: while players are being ranked, nothing may change.
      todaysScores(player);
      return boardReply(player, RankType.BossReward);
    },
  },

  commands: {
    BossReward(player, { value1 }) {
      grant(player, [amountOf("offerTickets", Math.max(1, value1))], "Test_Panel");
      sendTickets(player);
    },
  },
});
