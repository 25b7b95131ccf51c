import {
  ArenaStatus,
  dice,
  did,
  didInAll,
  faceOf,
  grant,
  isOpen,
  isWithin,
  nextMonday,
  onAgenda,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  SECOND,
  summed,
} from "#rules";
import { opensAt } from "../../balance";
import { amountOf as lineOf } from "../../catalogue";
import { tell as tellActivity } from "../Activity/running";
import { powerFacing } from "../Battle/duels";
import { Shelf } from "../Gift/shelves";
import { abandon, begin, keep, recordsOf, report, tellEnd } from "./bouts";
import { FOUND, FREE_TRIES } from "./contest";
import { LASTING } from "./rows/t_ActivityGift";
import { boardOf, enrol, isResting, lastCallOf, scoreOf, settle } from "./season";
import { tellTries, today, triesOf } from "./tries";
import { receiveVisitors } from "./visits";

/** By how many places the offered opponents stand above the player; each look at the list shows the next. */
const LISTS = [
  [8, 5, 3, 1, -2],
  [9, 6, 4, 2, -1],
  [7, 4, 2, 1, -3],
];

const shop = new Shelf("CrossQualifyingShop", "Activity_BuyWeekGift", (player) =>
  tellActivity(player, "CrossQualifyingShop"),
);

function tellSeason(player: Player) {
  player.push("SingleArena_SyncActInfo", {
    status: isResting(player.now()) ? ArenaStatus.Reward : ArenaStatus.Start,
    nextTime: nextMonday(player.now()) / SECOND,
  });
}

/** The client hears when a season's fights are over. */
const lastCall = onAgenda("SingleArena.lastCall", tellSeason);

/** The player takes part, and the client learns all that it knows of the arena. */
function welcome(player: Player) {
  if (player.isFellow || !isOpen(player, "SingleArena")) return;
  enrol(player);
  receiveVisitors(player);
  tellSeason(player);
  tellTries(player);
  lastCall.plan(player, lastCallOf(player.now()));
}

/** Around the player's own place, or who is nearest to there. */
function opponentsOf(player: Player) {
  const board = boardOf(player.realm);
  const own = board.find((standing) => standing.player === player)?.rank ?? board.length;
  const free = board.filter((standing) => standing.player !== player);
  const steps = LISTS[today(player).looks++ % LISTS.length];
  return steps.flatMap((step) => {
    const distances = free.map(({ rank }) => Math.abs(rank - (own - step)));
    return free.splice(distances.indexOf(Math.min(...distances)), 1);
  });
}

function describe(player: Player, { player: other, value: score }: ReturnType<typeof boardOf>[number]) {
  const { playerId, name, head, useAppearance } = faceOf(other);
  return {
    playerId,
    name,
    head,
    score,
    combat: `${powerFacing(player, other)}`,
    miniPlayer: { playerId, name, useAppearance },
  };
}

function payForTry(player: Player) {
  const state = today(player);
  if (state.usedTries < triesOf(player)) state.usedTries++;
  else pay(player, [lineOf("arenaTickets", 1)], "SingleArena_Challenge");
}

export default rules({
  /** Whoever comes from the login screen has left the duel that they were in. */
  Login_PlayerDataFinished(player) {
    tellEnd(player, abandon(player));
    welcome(player);
  },
  opened: { SingleArena: welcome },

  prepare(player, { chapter }) {
    if (chapter >= opensAt.arena) didInAll(player, "SingleArenaCount", FREE_TRIES);
  },

  newDay(player) {
    Object.assign(today(player), { usedTries: 0, bought: 0, found: 0 });
    if (player.mayHear) welcome(player);
  },

  SingleArena_GetChallengeList(player) {
    requireOpen(player, "SingleArena");
    const opponents = opponentsOf(player);
    const state = today(player);
    // Until this list has arrived the player sees the last one.
    const both = [...opponents.map((standing) => standing.player.id), ...state.offered];
    state.offered = both.slice(0, 2 * opponents.length);
    return { challengeInfo: opponents.map((standing) => describe(player, standing)) };
  },

  SingleArena_StartChallenge(player, { playerId }) {
    requireOpen(player, "SingleArena");
    const battleInfo = begin(player, () => {
      if (isResting(player.now())) refuse("Arena_IsRewarding", "0点后");
      if (!today(player).offered.includes(playerId)) refuse("Arena_CanNotChallenge");
      payForTry(player);
      tellTries(player);
      return player.world.player(playerId) ?? refuse("Arena_CanNotChallenge");
    });
    return { battleInfo };
  },

  SingleArena_EndChallenge(player, outcome) {
    const players = report(player, outcome);
    did(player, "SingleArenaCount");
    const { reward } = player.row("SingleArenaConst", 0);
    const rewards = grant(player, reward, "SingleArena_Challenge");
    tellTries(player);
    return keep(player, { players, rewards });
  },

  SingleArena_BuyTimes(player, { curTimes, num }) {
    requireOpen(player, "SingleArena");
    const state = today(player);
    const prices = player.rows("SingleArenaPurchase").slice(state.bought);
    if (prices.length === 0) refuse("Arena_BuyTimesDone");
    if (curTimes !== state.bought + 1 || !isWithin(num, 1, prices.length)) refuse("ParamError");
    pay(player, summed(prices.slice(0, num).flatMap(({ cost }) => cost)), "SingleArena_BuyTimes");
    grant(player, [lineOf("arenaTickets", num)], "SingleArena_BuyTimes");
    state.bought += num;
    tellTries(player);
    return { buyTimes: state.bought };
  },

  SingleArena_QueryBattleRecord(player) {
    receiveVisitors(player);
    return { records: recordsOf(player) };
  },

  realmAlarms: { "SingleArena.settle": settle },

  boards: { SingleArena: scoreOf },

  /** Some pieces come out of the furnace with a ticket. Nobody is there when a ready-made player gets theirs. */
  deeds: {
    FurnaceEquipTimes(player, pieces) {
      if (!player.mayHear || !isOpen(player, "SingleArena")) return;
      const luck = dice(player, "SingleArena.tickets");
      for (let piece = 0; piece < pieces && today(player).found < FOUND.aDay; piece++) {
        if (luck.next() * FOUND.oneIn >= 1) continue;
        today(player).found++;
        grant(player, [lineOf("arenaTickets", 1)], "SingleArena_Challenge");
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
