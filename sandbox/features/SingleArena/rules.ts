/*
 * Answers the client's arena requests and ties the arena to login, the change of day,
 * leaderboards, furnace and shop. A client asks for opponents, starts a duel with one of them and
 * reports its outcome; the ids kept in `offered` link the first two steps. Login, unlocking and a
 * new day all lead to `joinArena`, which enrols the player before bots' challenges are added and
 * the client is told the state. Whatever uses or buys a try is followed by `sendTries`, so that
 * the client's numbers stay right.
 */
import {
  ArenaStatus,
  dice,
  grant,
  increaseCounter,
  isIntegerWithin,
  isOpen,
  mergeAmounts,
  nextMonday,
  onlineJob,
  type Player,
  pay,
  RankType,
  raiseCounterTo,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  shortProfileOf,
} from "#rules";
import { opensAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { sendActivityData } from "../Activity/runningEvents";
import { opponentPower, withOpponentPower } from "../Battle/duels";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { boardReply } from "../Rank/leaderboards";
import { endDuel, keep, loseAbandonedDuel, recordsOf, sendMissedResult, startDuel } from "./arenaDuels";
import { FREE_TRIES, FURNACE_TICKETS } from "./arenaRewards";
import { addBotChallenges } from "./botChallenges";
import { dailyTries, sendTries, triesOf } from "./dailyChallenges";
import { LASTING } from "./rows/t_ActivityGift";
import { arenaRanking, enrol, fightsEndAt, isResting, scoreOf, settleArenaDay } from "./scoresAndSeason";

/**
 * How many places above the player the suggested opponents are; negative ones are below. Each request uses the next
 * list.
 */
const RANK_DISTANCES = [
  [8, 5, 3, 1, -2],
  [9, 6, 4, 2, -1],
  [7, 4, 2, 1, -3],
];

const shop = new ActivityGiftOffers("CrossQualifyingShop", "Activity_BuyWeekGift", (player) =>
  sendActivityData(player, "CrossQualifyingShop"),
);

function sendSeason(player: Player) {
  player.push("SingleArena_SyncActInfo", {
    status: isResting(player.now()) ? ArenaStatus.Reward : ArenaStatus.Start,
    nextTime: nextMonday(player.now()) / SECOND_MS,
  });
}

/**
 * Sends the season's state once more when the day's fights end, for clients that stay online.
 */
const seasonEndNotice = onlineJob("SingleArena.lastCall", sendSeason);

function joinArena(player: Player) {
  if (player.isBot || !isOpen(player, "SingleArena")) return;
  enrol(player);
  addBotChallenges(player);
  sendSeason(player);
  sendTries(player);
  seasonEndNotice.plan(player, fightsEndAt(player.now()));
}

/** If nobody has the rank at a distance, the nearest one is used. */
function opponentsOf(player: Player) {
  const board = arenaRanking(player.realm);
  // A player who isn't on the board is treated as the last one.
  const own = board.find((standing) => standing.player === player)?.rank ?? board.length;
  const free = board.filter((standing) => standing.player !== player);
  const steps = RANK_DISTANCES[dailyTries(player).looks++ % RANK_DISTANCES.length];
  return steps.flatMap((step) => {
    // A player at rank 20 with the first list aims at ranks 12, 15, 17, 19 and 22. Of two equally
    // near, the one listed first is taken.
    const distances = free.map(({ rank }) => Math.abs(rank - (own - step)));
    // Taking the opponent out of `free` keeps the same one from being suggested twice.
    return free.splice(distances.indexOf(Math.min(...distances)), 1);
  });
}

function describe(player: Player, { player: other, value: score }: ReturnType<typeof arenaRanking>[number]) {
  const { playerId, name, head, useAppearance } = shortProfileOf(other);
  return {
    playerId,
    name,
    head,
    score,
    combat: `${opponentPower(player, other)}`,
    miniPlayer: { playerId, name, useAppearance },
  };
}

function payForTry(player: Player) {
  const state = dailyTries(player);
  // Free tries go first; a ticket is taken only when none is left.
  if (state.usedTries < triesOf(player)) state.usedTries++;
  else pay(player, [amountOf("arenaTickets", 1)], "SingleArena_Challenge");
}

export default rules({
  Login_PlayerDataFinished(player) {
    sendMissedResult(player, loseAbandonedDuel(player));
    joinArena(player);
  },
  opened: { SingleArena: joinArena },

  fastForward(player, { chapter }) {
    if (chapter >= opensAt.arena) raiseCounterTo(player, "SingleArenaCount", FREE_TRIES);
  },

  newDay(player) {
    // `offered` is kept, so an opponent shown before midnight can still be challenged after it.
    Object.assign(dailyTries(player), { usedTries: 0, bought: 0, found: 0 });
    if (player.hasSession) joinArena(player);
  },

  SingleArena_GetChallengeList(player) {
    requireOpen(player, "SingleArena");
    const opponents = opponentsOf(player);
    const state = dailyTries(player);
    // Opponents of the last list can still be challenged, because the client shows it until the new list has arrived.
    const both = [...opponents.map((standing) => standing.player.id), ...state.offered];
    // The new ids come first, so cutting after two lists' length drops the older ones: 5 new and 5
    // previous ids stay.
    state.offered = both.slice(0, 2 * opponents.length);
    return { challengeInfo: opponents.map((standing) => describe(player, standing)) };
  },

  SingleArena_StartChallenge(player, { playerId }) {
    requireOpen(player, "SingleArena");
    // The callback isn't run while another duel is under way, so a second tap costs nothing. Rest
    // time and the offered list are checked before the payment.
    const battleInfo = startDuel(player, () => {
      if (isResting(player.now())) refuse("Arena_IsRewarding", "0点后");
      if (!dailyTries(player).offered.includes(playerId)) refuse("Arena_CanNotChallenge");
      payForTry(player);
      sendTries(player);
      return player.world.player(playerId) ?? refuse("Arena_CanNotChallenge");
    });
    return { battleInfo };
  },

  SingleArena_EndChallenge(player, outcome) {
    // Must come first: it refuses a result without a duel or an improbable win, and then nothing
    // may be counted or paid.
    const players = endDuel(player, outcome);
    increaseCounter(player, "SingleArenaCount");
    const { reward } = player.row("SingleArenaConst", 0);
    const rewards = grant(player, reward, "SingleArena_Challenge");
    sendTries(player);
    return keep(player, { players, rewards });
  },

  SingleArena_BuyTimes(player, { curTimes, num }) {
    requireOpen(player, "SingleArena");
    const state = dailyTries(player);
    // The prices still to come today: after three tickets, those of the fourth and fifth.
    const prices = player.rows("SingleArenaPurchase").slice(state.bought);
    if (prices.length === 0) refuse("Arena_BuyTimesDone");
    // `curTimes` has to be the number of the next ticket, so a request that is sent twice is
    // refused the second time instead of being charged again.
    if (curTimes !== state.bought + 1 || !isIntegerWithin(num, 1, prices.length)) refuse("ParamError");
    pay(player, mergeAmounts(prices.slice(0, num).flatMap(({ cost }) => cost)), "SingleArena_BuyTimes");
    grant(player, [amountOf("arenaTickets", num)], "SingleArena_BuyTimes");
    state.bought += num;
    sendTries(player);
    return { buyTimes: state.bought };
  },

  SingleArena_QueryBattleRecord(player) {
    // Adds the challenges due by now, so that the list is up to date when it is opened.
    addBotChallenges(player);
    return { records: recordsOf(player) };
  },

  realmAlarms: { "SingleArena.settle": settleArenaDay },

  scoreLeaderboards: { SingleArena: scoreOf },
  customLeaderboards: {
    SingleArena(player) {
      const { rankData, myRankData } = boardReply(player, RankType.SingleArena);
      return { rankData: withOpponentPower(player, rankData), myRankData };
    },
  },

  /** Ready-made test players get no tickets for the pieces that are counted when they are created. */
  counterIncreased: {
    FurnaceEquipTimes(player, pieces) {
      if (!player.hasSession || !isOpen(player, "SingleArena")) return;
      const random = dice(player, "SingleArena.tickets");
      // Every piece gets its own draw until the day's limit is reached; `found` is read again each
      // time because the loop raises it.
      for (let piece = 0; piece < pieces && dailyTries(player).found < FURNACE_TICKETS.aDay; piece++) {
        // Goes on in 1499 of 1500 cases on average.
        if (random.next() * FURNACE_TICKETS.oneIn >= 1) continue;
        dailyTries(player).found++;
        grant(player, [amountOf("arenaTickets", 1)], "SingleArena_Challenge");
      }
    },
  },

  offers: { CrossQualifyingShop: shop.offer },
  events: {
    CrossQualifyingShop: {
      begin: (player) => shop.clear(player, (id) => LASTING.includes(id)),
      data: (player) => ({ crossQualifyingShop: shop.counts(player) }),
    },
  },
});
