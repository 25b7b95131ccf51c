/*
 * Answers the requests of the cross-server ladder: line-up, duels, ranking, rewards and extra
 * tickets. A duel goes from Arena_StartChallenge through challenge, which checks it, takes a
 * ticket and builds both sides, to Arena_EndChallenge or, after a new login, to abandon; both lead
 * to finish, which moves the scores. enterLadder joins a player to a group and sends them their
 * state and the season's phase, whenever one of these may have changed. Dan, group and claims come
 * from the season module, while the day's purchases and the line-up are kept here.
 */
import {
  ArenaStatus,
  clamp,
  dice,
  grant,
  isOpen,
  onlineJob,
  ownedAmount,
  type Player,
  pay,
  power,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  shortProfileOf,
  showReward,
  startOfWeek,
  storedState,
} from "#rules";
import { amountOf } from "../../currenciesAndMaterials";
import { type DuelDetails, duelHistory, hasBegunSince, ongoingDuels } from "../Battle/contestDuels";
import { duelOf, opponentPower, opponentSide, winChance, withOpponentPower } from "../Battle/duels";
import { heroes } from "../PlayerRole/heroes";
import { bonusChangesWithHero, ownsHero } from "../PlayerRole/rules";
import { rankRow } from "../Rank/leaderboards";
import { applyDuelScores, isInGroup, UNCHANGED_SCORES } from "./contestGroups";
import { ASSISTS, FIGHT_PAY, TICKETS } from "./ladderRewards";
import { DANS } from "./rankTiers";
import {
  Claim,
  clearClaim,
  currentPeriod,
  endLadderDay,
  endNow,
  isSettling,
  joinGroup,
  ladderGroupOf,
  ladderRanking,
  ladderState,
  mailDayOfOtherDan,
  phaseEnd,
  rewardOf,
  testOverrides,
} from "./season";

/**
 * The numbers arrive as value1 of the test command, so they must stay as they are.
 */
enum Command {
  Settle = 0,
  Fight = 1,
  EndDay = 2,
  EndSeason = 3,
  ClearPurchases = 4,
  Forget = 5,
  ToDan = 6,
}

/** Places in the ranking, if the player doesn't choose the opponent. */
const OPPONENT_RANGE = { above: 5, below: 2 };

/**
 * Tickets bought since the day began; it is also the index of the next price row.
 */
const today = storedState("Arena", () => ({ bought: 0 }));
/**
 * A roleId of 0 means that no main hero has been chosen. assist maps a slot's pos to the helper's
 * role id.
 */
const lineUp = storedState("Arena.lineUp", () => ({ roleId: 0, assist: {} as Record<number, number> }));
const duels = ongoingDuels("Arena");
const history = duelHistory("Arena");

/** Bots choose none, so the best heroes help them. */
function assistsOf(player: Player) {
  const { assist, roleId } = lineUp(player);
  const isSlotOpen = ({ rank }: (typeof ASSISTS)[number]) => rank <= ladderState(player).dan || player.isBot;
  const isAvailable = (id: number) => player.isBot || ownsHero(player, id);
  // Leaves out the main hero, who can't help himself; without a choice the first of the list
  // counts as such. Reversed, the list offers its last heroes first.
  const others = heroes.filter(({ id }) => isAvailable(id) && id !== (roleId || heroes[0].id)).reverse();
  return ASSISTS.filter(isSlotOpen).flatMap(({ pos }, i) => {
    // A bot's i-th open slot takes the i-th hero of the list, so none appears twice. A player's
    // slot without a choice is left out.
    const id = player.isBot ? others[i]?.id : assist[pos];
    return id ? { pos, roleId: id } : [];
  });
}

const byPlace = <Entry extends { pos: number }>(entries: Entry[]) =>
  Object.fromEntries(entries.map((entry) => [entry.pos, entry]));

/** `dan`: the challenger's. It limits the helpers of both sides. */
function ladderSide(challenger: Player, player: Player, dan: number) {
  // A bot has all slots open in assistsOf, so the number must be cut to what the challenger's dan
  // allows.
  const open = ASSISTS.filter(({ rank }) => rank <= dan).length;
  const helpers = assistsOf(player).slice(0, open);
  const side = opponentSide(challenger, player);
  const { level } = side.role;
  const { roleId } = lineUp(player);
  // A copy, so that the changes below don't reach the attributes of the side they came from.
  const attrs = { ...side.attrs };
  // Attribute values are strings, so they are added as numbers and written back: "120" with a
  // change of -20 becomes "100". One that is missing counts as 0. Without a chosen main hero
  // nothing changes.
  for (const { id, value } of roleId ? bonusChangesWithHero(player, roleId) : [])
    attrs[id] = { id, value: `${Number(attrs[id]?.value ?? 0) + value}` };
  return {
    ...side,
    attrs,
    assist: byPlace(helpers.map(({ pos, roleId: id }) => ({ pos, role: { id, level } }))),
  };
}

/**
 * A lastDan, rank or roleId of 0 means none and is sent as undefined.
 */
function sendPlayerInfo(player: Player) {
  const { dan, lastDan, place, isNew } = ladderState(player);
  const { roleId } = lineUp(player);
  player.push("Arena_SyncPlayerInfo", {
    playerInfo: {
      dan,
      lastDan: lastDan || undefined,
      rank: place.rank || undefined,
      buyTimes: today(player).bought,
      roleId: roleId || undefined,
      assist: byPlace(assistsOf(player)),
    },
    isNew,
  });
}

function sendSeasonPhase(player: Player) {
  const { league } = player.world;
  player.push("Arena_SyncActInfo", {
    status: isSettling(league) ? ArenaStatus.Reward : ArenaStatus.Start,
    nextTime: phaseEnd(league) / SECOND_MS,
  });
}

/**
 * Sends the phase again when the present one ends; enterLadder plans it anew for the phase then
 * running.
 */
const phaseEndNotice = onlineJob("Arena.lastCall", sendSeasonPhase);

/**
 * Joining comes first, because the state sent afterwards should be that of a member of the group.
 * Bots and players without access are passed over.
 */
function enterLadder(player: Player) {
  if (player.isBot || !isOpen(player, "ArenaView")) return;
  joinGroup(player);
  sendPlayerInfo(player);
  sendSeasonPhase(player);
  phaseEndNotice.plan(player, phaseEnd(player.world.league));
}

/**
 * Fills up to the daily number and takes nothing away: somebody who has saved more than TICKETS
 * keeps them and gets none.
 */
function refillTickets(player: Player) {
  const lacking = TICKETS - Number(ownedAmount(player, amountOf("ladderTickets", 1)));
  if (lacking > 0 && isOpen(player, "ArenaView"))
    grant(player, [amountOf("ladderTickets", lacking)], "Arena_RefreshChallengeItem");
}

function chooseOpponent(player: Player) {
  const standings = ladderRanking(player);
  const own = standings.findIndex((standing) => standing.player === player);
  // For a player at index 10 this cuts out 5 to 12, which leaves seven opponents without the
  // player. The first in the ranking, at index 0, has only the two below.
  const near = standings
    .slice(Math.max(0, own - OPPONENT_RANGE.above), own + OPPONENT_RANGE.below + 1)
    .filter((standing) => standing.player !== player);
  return dice(player, "Arena").pick(near).player;
}

/**
 * A playerId of 0 lets the server choose. The refusals stand before the payment, so a challenge
 * that isn't allowed costs no ticket.
 */
function challenge(player: Player, playerId = 0) {
  if (isSettling(player.world.league)) refuse("Arena_IsRewarding", "0点后");
  // Must come before the group is read, since the player may not have one yet in this season.
  joinGroup(player);
  if (playerId === player.id) refuse("Arena_CanNotChallengeSelf");
  if (playerId && !isInGroup(ladderGroupOf(player), playerId)) refuse("Arena_CanNotChallenge");
  const other =
    (playerId ? player.world.player(playerId) : chooseOpponent(player)) ?? refuse("Arena_CanNotChallenge");
  pay(player, [amountOf("ladderTickets", 1)], "Arena_Challenge");
  const state = ladderState(player);
  // These counts record that the player has fought today and this season; they rise when the duel
  // begins, whatever its outcome.
  state.today++;
  state.season++;
  // Both sides get the challenger's dan, so an opponent can't bring more helpers than it permits.
  const battleInfo = duelOf(ladderSide(player, player, state.dan), ladderSide(player, other, state.dan));
  return {
    battleInfo,
    otherId: other.id,
    chance: winChance(power(player), opponentPower(player, other), true),
  };
}

/**
 * Used for duels that were fought to the end and for abandoned ones, so both are scored and
 * recorded alike.
 */
function finish(player: Player, duel: DuelDetails & { otherId: number }, hasWon: boolean) {
  const { otherId } = duel;
  const other = player.world.player(otherId) ?? refuse("Arena_ErrorData");
  const isOfSeason = hasBegunSince(startOfWeek(player.now()), duel);
  // Scores move only if the duel began this week, the player has a group and the opponent is in
  // it. The group is asked for last, as there may be none. Otherwise the duel is recorded with
  // unchanged scores.
  const { points, own, theirs } =
    isOfSeason && ladderState(player).room && isInGroup(ladderGroupOf(player), otherId)
      ? applyDuelScores(ladderGroupOf(player), player, other, hasWon, currentPeriod(player))
      : UNCHANGED_SCORES;
  return history.add({ player, score: own }, { player: other, score: theirs }, hasWon, points, duel);
}

function abandon(player: Player) {
  const left = duels.abandon(player);
  return left && finish(player, left, false);
}

export default rules({
  /** A duel that is in progress counts as lost after a new login. */
  Login_PlayerDataFinished(player) {
    // The open duel is settled before enterLadder, so that the state sent afterwards already
    // contains the defeat.
    history.sendMissedResult(player, abandon(player));
    enterLadder(player);
  },
  opened: {
    ArenaView(player) {
      refillTickets(player);
      enterLadder(player);
    },
  },

  newDay(player) {
    today(player).bought = 0;
    // Bots need no tickets. Players who are offline still get theirs, but are entered into the
    // ladder at their next login.
    if (player.isBot) return;
    refillTickets(player);
    if (player.hasSession) enterLadder(player);
  },

  realmAlarms: {
    "Arena.settle"(league) {
      // The results must be known before the loop sends the new state to those who are online.
      endLadderDay(league);
      // For players who are online, the new day has begun before yesterday's results were known, so send them now.
      for (const player of league.players) if (player.hasSession) enterLadder(player);
    },
  },

  customLeaderboards: {
    Arena(player) {
      if (!isOpen(player, "ArenaView")) return {};
      joinGroup(player);
      // Opening the board counts as having seen the rank tier, so the next state sent no longer
      // has the flag.
      ladderState(player).isNew = false;
      const standings = ladderRanking(player).map(({ player: one, score: value, rank }) => {
        const row = rankRow({ player: one, value, rank });
        return { ...row, miniPlayer: { ...row.miniPlayer, serverId: shortProfileOf(one).serverId } };
      });
      const rows = withOpponentPower(player, standings);
      // The player's own row is taken from the finished list, so both show the same rank and
      // score.
      return { rankData: rows, myRankData: rows.find(({ id }) => id === player.id) };
    },
  },

  Arena_SetRoleInfo(player, { roleId, assist = {} }) {
    requireOpen(player, "ArenaView", "Arena_ArenaNotOpen");
    const helpers = Object.values(assist).filter((one) => one !== undefined);
    // Main hero and helpers are checked together: all must be owned, and none may appear twice.
    const all = [roleId, ...helpers.map((one) => one.roleId)];
    if (!all.every((id) => ownsHero(player, id))) refuse("Arena_RoleNotActivate");
    if (new Set(all).size < all.length) refuse("Arena_ErrorData");
    const isSlotOpen = (pos: number) =>
      ASSISTS.some((one) => one.pos === pos && one.rank <= ladderState(player).dan);
    if (!helpers.every(({ pos }) => isSlotOpen(pos))) refuse("Arena_AssistPosNotOpen");
    const places = Object.fromEntries(helpers.map((one) => [one.pos, one.roleId]));
    // Reached only when all checks have passed. The former helpers are replaced as a whole, so
    // slots not named now become empty.
    Object.assign(lineUp(player), { roleId, assist: places });
    return {};
  },

  Arena_StartChallenge(player, { playerId }) {
    requireOpen(player, "ArenaView", "Arena_ArenaNotOpen");
    return { battleInfo: duels.begin(player, () => challenge(player, playerId)) };
  },

  Arena_EndChallenge(player, { result }) {
    // Anything but true, a missing result included, counts as a defeat.
    const hasWon = result === true;
    const duel = duels.end(player, hasWon);
    // finish runs before the grant. The pay for the fight is the same for winner and loser.
    return history.keep(player, {
      players: finish(player, duel, hasWon),
      rewards: grant(player, FIGHT_PAY, "Arena_Challenge"),
    });
  },

  Arena_GetArenaReward(player, { type }) {
    // Any type other than the season's is treated as a claim for the day.
    const claim = type === Claim.Season ? Claim.Season : Claim.Day;
    const reward = rewardOf(player, claim);
    if (reward.length === 0)
      refuse(claim === Claim.Day ? "Arena_DailyRewardHadGot" : "Arena_SeasonRewardHadGot");
    // The claim is cleared before the reward is granted, so a second request finds it empty and is
    // refused.
    clearClaim(player, claim);
    if (claim === Claim.Season) {
      // The new dan shows from now on, so a daily reward earned in the former one goes out by
      // mail. The state is sent afterwards, without lastDan.
      mailDayOfOtherDan(player);
      sendPlayerInfo(player);
    }
    const reason = claim === Claim.Day ? "Arena_DailyReward" : "Arena_SeasonReward";
    showReward(player, grant(player, reward, reason));
    return {};
  },

  Arena_BuyTimes(player) {
    requireOpen(player, "ArenaView", "Arena_ArenaNotOpen");
    const state = today(player);
    // With nothing bought the first row sets the price, after two purchases the third. Past the
    // last row buying is refused.
    const row = player.rows("t_ArenaTimesBuy")[state.bought] ?? refuse("Arena_BuyTimesDone");
    pay(player, row.cost, "Arena_BuyTimes");
    grant(player, [amountOf("ladderTickets", 1)], "Arena_BuyTimes");
    // Counted after the payment, so a purchase that can't be paid doesn't raise the next price.
    state.bought++;
    player.push("Arena_RefreshTimes", { buyTimes: state.bought });
    return {};
  },

  Arena_QueryBattleRecord: (player) => ({ records: history.recordsOf(player) }),

  events: { Arena: {} },

  commands: {
    Arena(player, { value1: command, value2: dan }) {
      const { league } = player.world;
      if (command === Command.Settle || command === Command.Fight)
        testOverrides(league).settles = command === Command.Settle;
      if (command === Command.EndDay || command === Command.EndSeason)
        endNow(league, command === Command.EndSeason);
      if (command === Command.ClearPurchases) today(player).bought = 0;
      if (command === Command.Forget)
        Object.assign(ladderState(player), { dan: 1, room: "", today: 0, season: 0 });
      // A dan out of range is moved to the nearest valid one: 12 becomes 8. The empty room makes
      // enterLadder look for a group in the new dan.
      if (command === Command.ToDan)
        Object.assign(ladderState(player), { dan: clamp(dan, 1, DANS.length), room: "" });
      // Runs after each command, so the client sees the changed state at once.
      enterLadder(player);
    },
  },
});
