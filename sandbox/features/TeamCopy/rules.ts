/*
 * Lets players form a team for one level of the team dungeon, fills empty seats with bots, starts
 * the fight and pays each winner. Requests change a team through `seat` and `leave`, and
 * `sendTeam` shows the others the result. `startFight` opens a separate record for each real
 * member but gives all of them the same numbers and sides. Each member's own report then closes
 * their record and is paid independently of the others. Delayed jobs bring in bots and unseat
 * members who went offline. They look the team up again when they run, because it may have changed
 * or ended since they were planned.
 */
import {
  battleSpeedFactor,
  ChatTypeI,
  canPay,
  chapterOfBot,
  clamp,
  dice,
  isOnline,
  itemAmount,
  maxDamagePerSecond,
  measure,
  meetsConditions,
  nearestInPower,
  onlineJob,
  type Player,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  shortProfileOf,
} from "#rules";
import { COPY_LEVELS, oneTo, stepAt } from "../../balance";
import { totalMonsterHp } from "../Battle/cheatChecks";
import { opponentSide, type Side } from "../Battle/duels";
import { checkPlausible } from "../Battle/ongoingFights";
import { passLevel, setLevel } from "../Copy/rules";
import { playersOf } from "../Friend/friendLists";
import { ownedPets } from "../Pet/ownedPets";
import {
  ADDED_BY_DEFENCE,
  FULL_DEFENCE,
  SEATS,
  TEAM_DUNGEON,
  teamDungeonChapter,
} from "./teamDungeonBalance";
import {
  fights,
  freeSeat,
  isLeader,
  leave,
  membersOf,
  seat,
  sendTeam,
  type Team,
  teamOf,
  teamRecord,
  teamState,
} from "./teams";

/** All players of a team get the same ones. */
const RANDOM_NUMBERS = { count: 1000, below: 10_000 };
/** On slow phones a fight can take up to this many times its time limit. */
const MAX_SLOWDOWN = 2;
/** Earliest and latest arrival of the first and the second bot, in seconds after an invitation. */
const ARRIVALS = [
  [3, 6],
  [8, 12],
] as const;
/**
 * A bot sits down first and turns ready this much later, so the earliest one is ready 3 + 2 = 5
 * seconds after the invitation.
 */
const READY_AFTER = 2 * SECOND_MS;
const ONLINE_CHECK_INTERVAL_MS = 10 * SECOND_MS;

const requireTeam = (player: Player) => teamOf(player) ?? refuse("Team_Disbanded");

/**
 * The team is looked up first because `isLeader` only compares the stored id with the player's own
 * and doesn't tell whether the team still exists.
 */
function requireLeader(player: Player) {
  const team = requireTeam(player);
  if (!isLeader(player)) refuse("Team_NotLeader");
  return team;
}

function requireLevel(player: Player, copyType: number, level: number) {
  requireOpen(player, "Copy_5");
  const row = player.row("t_Copy", TEAM_DUNGEON)[level];
  if (copyType !== TEAM_DUNGEON || !row) return refuse("Copy_LevelError");
  const won = measure(player, "CopyLevel", TEAM_DUNGEON);
  // With level 4 won, levels 1 to 4 are open without further conditions, level 5 needs the row's
  // conditions, and level 6 is refused even if they are met.
  if (level > won + 1 || (level > won && !meetsConditions(player, row))) refuse("Copy_NotUnlocked");
  return row;
}

/**
 * Only asks whether the ticket could be paid. It is asked on joining and again before the fight,
 * since the ticket may have been spent in between.
 */
const hasTicket = (player: Player) =>
  canPay(player, [itemAmount(player.row("t_CopyConst", TEAM_DUNGEON).itemId)]);

const isSeated = (team: Team, { id }: Player) => team.seats.some((occupant) => occupant?.id === id);

/** Preferably strong enough for the dungeon's level, and with another career than the members. */
function botFor(player: Player, team: Team) {
  const chapter = teamDungeonChapter(team.level);
  // Only bots of this team are left out. A bot may sit in several teams at once, because `seat`
  // stores no team for bots.
  const free = player.realm.players.filter((one) => one.isBot && !isSeated(team, one));
  // Passing the full count keeps every free bot in play, so the chapter filter below isn't limited
  // to a few neighbours in power.
  const bots = nearestInPower(player, free.length, free);
  const able = bots.filter((bot) => chapterOfBot(bot) >= chapter);
  // If no bot is far enough for the chapter, weaker ones are better than an empty seat. Only the
  // first 2 * (3 - 1) = 4 are kept, so the wish for another career can't bring in a bot of very
  // different power.
  const near = (able.length > 0 ? able : bots).slice(0, 2 * (SEATS - 1));
  const careers = membersOf(player, team).map((member) => shortProfileOf(member).career);
  return near.find((bot) => !careers.includes(shortProfileOf(bot).career)) ?? near[0];
}

/**
 * Seats the bot under the player's own id, so the caller must make sure that the player leads the
 * team. Returns nothing if the team is gone or full, the invited bot already sits there, or no bot
 * is left.
 */
function addBot(player: Player, ready: boolean, invited?: Player) {
  const team = teamOf(player);
  if (!team || freeSeat(team) < 0 || (invited && isSeated(team, invited))) return;
  const mate = invited ?? botFor(player, team);
  if (mate) seat(mate, player.id, freeSeat(team), ready);
  return mate;
}

const becomeReady = onlineJob("TeamCopy.ready", (player, mateId: number) => {
  const team = teamOf(player);
  // Searched by id, because a real player may have taken the bot's seat since the job was planned.
  // Then nothing happens.
  const mate = team?.seats.find((occupant) => occupant?.id === mateId);
  if (!team || !mate) return;
  mate.ready = true;
  sendTeam(player, team);
});

/** A bot: the invited friend, or one of similar strength. */
const arrive = onlineJob("TeamCopy.arrive", (player, _place: number, friendId: number) => {
  // `scheduleBots` passes 0 to stand for no particular friend, which leaves the choice to
  // `botFor`.
  const friend = player.world.player(friendId);
  // In the seconds since the invitation the player may have left or joined someone else's team,
  // where they may not add bots.
  const mate = isLeader(player) && addBot(player, false, friend);
  const team = teamOf(player);
  if (!mate || !team) return;
  sendTeam(player, team);
  becomeReady.plan(player, player.now() + READY_AFTER, mate.id);
});

/** After an invitation in a public channel. */
function scheduleBots(player: Player) {
  // The windows of 3 to 6 and 8 to 12 seconds don't overlap, so the bots come one after the other.
  // `arrive` ignores the index.
  for (const [index, [min, max]] of ARRIVALS.entries())
    arrive.plan(player, player.now() + dice(player, "TeamCopy").int(min, max) * SECOND_MS, index, 0);
}

/** After a private invitation. */
function scheduleBotFriend(player: Player, friendId: number) {
  const friend = player.world.player(friendId);
  // Real friends answer for themselves, so only a bot gets a planned arrival.
  if (!friend?.isBot || !isOnline(friend)) return;
  const [[min, max]] = ARRIVALS;
  arrive.plan(player, player.now() + dice(player, "TeamCopy").int(min, max) * SECOND_MS, 0, friendId);
}

/** Real players replace bots. */
function seatFor(player: Player, team: Team) {
  const free = freeSeat(team);
  if (free >= 0) return free;
  const bots = membersOf(player, team).filter(({ isBot }) => isBot);
  // Takes the last bot's place, or -1 if all members are real. The new player simply overwrites
  // that seat, which needs no `leave` because a bot has no stored team.
  return team.seats.findLastIndex((occupant) => bots.some(({ id }) => id === occupant?.id));
}

/**
 * An offline leader takes the whole team with them, so a caller who isn't the leader must not
 * count on the team afterwards.
 */
function removeOfflineMembers(player: Player, team: Team) {
  for (const member of membersOf(player, team)) if (!member.isBot && !isOnline(member)) leave(member);
}

/** So that the others don't wait for a member who has gone offline. */
const onlineCheck = onlineJob("TeamCopy.lookAround", (player) => {
  const team = teamOf(player);
  if (team) removeOfflineMembers(player, team);
  scheduleOnlineCheck(player);
});

/**
 * Plans the next check only while another real player is in the team. This ends the chain once the
 * player is alone or has only bots beside them.
 */
function scheduleOnlineCheck(player: Player) {
  const team = teamOf(player);
  const mates = team ? membersOf(player, team).filter((mate) => mate !== player && !mate.isBot) : [];
  if (mates.length > 0) onlineCheck.plan(player, player.now() + ONLINE_CHECK_INTERVAL_MS);
}

function startFight(player: Player, team: Team) {
  const members = membersOf(player, team);
  const battleInfos = Object.fromEntries(
    team.seats.map((occupant, side) => {
      // Runs for all seats before the first record is opened, so a refusal here leaves no member
      // with a half-started fight.
      const member = members.find(({ id }) => id === occupant?.id) ?? refuse("Team_NotFull");
      const petId = occupant?.petId;
      const pets: Side["pets"] = petId
        ? { 0: { pos: 0, id: petId, level: petLevel(member, petId) } }
        : undefined;
      // `pets` comes after the spread, so the pet chosen for the team replaces those of
      // `opponentSide`, even when there is none.
      return [side, { ...opponentSide(player, member), pets, side }];
    }),
  );
  const random = dice(player, "TeamCopy");
  // Drawn once, before the loop over the members, so that every device gets the same list. The
  // upper bound is included, hence 9999.
  const randomNums = oneTo(RANDOM_NUMBERS.count).map(() => random.int(0, RANDOM_NUMBERS.below - 1));
  const mates = members.map(({ id }) => id);
  for (const member of members.filter(({ isBot }) => !isBot)) {
    // End an older fight whose result the player has never reported. Otherwise `begin` would return it instead of a new
    // one.
    fights.end(member);
    fights.begin(member, () => ({ level: team.level, mates }));
    member.push("Team_NotifyStartFight", { randomNums, battleInfo: { battleInfos }, level: team.level });
  }
}

const petRecords = (player: Player) => ownedPets.loginData(player).records;
const petLevel = (player: Player, petId: number) => petRecords(player)[petId]?.level ?? 1;

const fightRow = (player: Player, level: number) =>
  player.row("t_fight", player.row("t_Copy", TEAM_DUNGEON)[level]?.fightId ?? 0);

/** Each player's fight lasts until their own report or next login, or until the slowest device would have finished. */
function isFighting(player: Player) {
  const fight = fights.underWay(player);
  // With a `maxTime` of 180,000 ms, an unreported fight stops blocking a new one 360 seconds after
  // its start.
  return !!fight && player.now() < fight.at + MAX_SLOWDOWN * fightRow(player, fight.level).maxTime;
}

/**
 * Compares the most damage the whole team, bots included, could have done with the monsters' total
 * health. At a speed factor of 2, a report after 40 real seconds counts as 80 seconds of fighting.
 * Time beyond the limit adds nothing.
 */
function couldHaveWon(player: Player, { level, mates, at }: NonNullable<ReturnType<typeof fights.underWay>>) {
  const lasted = battleSpeedFactor(player) * (player.now() - at);
  const row = fightRow(player, level);
  const teamDamagePerSecond = playersOf(player, mates).reduce(
    (all, member) => all + maxDamagePerSecond(member),
    0n,
  );
  // Rounded up in favour of the player, and before the conversion, because `BigInt` throws on a
  // fraction.
  const seconds = BigInt(Math.ceil(Math.min(lasted, row.maxTime) / SECOND_MS));
  return teamDamagePerSecond * seconds >= totalMonsterHp(player, row);
}

export default rules({
  // A fight runs on the device, so one from before the login won't be reported any more. Left
  // open, it would keep the player's next team waiting in `isFighting`.
  Login_PlayerDataFinished(player) {
    fights.end(player);
    leave(player);
  },

  Team_Create(player, { copyType, level }) {
    requireLevel(player, copyType, level);
    // Follows the level check, so a refused request keeps the old team. It must precede `seat`,
    // which would otherwise reuse a team stored under the same leader id, with its members.
    leave(player, { forAnother: true });
    const team = seat(player, player.id, 0, true);
    team.level = level;
    return { team: teamRecord(player, team) };
  },

  Team_Join(player, { copyType, playerId }) {
    requireOpen(player, "Copy_5");
    const leader = player.world.player(playerId);
    if (!leader || leader.isBot || !isOnline(leader) || !isLeader(leader)) return refuse("Team_Disbanded");
    const team = teamOf(leader) ?? refuse("Team_Disbanded");
    if (copyType !== TEAM_DUNGEON) refuse("Copy_LevelError");
    if (leader === player) refuse("Team_AlreadyInTeam");
    // A repeated request from a member returns the team as it is, without a ticket check or a new
    // seat.
    if (teamState(player).team === playerId && teamOf(player)) return { team: teamRecord(player, team) };
    if (!hasTicket(player)) refuse("Team_ConditionMismatch");
    removeOfflineMembers(player, team);
    // Found before the player leaves their old team, so that a full team doesn't cost them the one
    // they have.
    const place = seatFor(player, team);
    if (place < 0) refuse("Team_Full");
    leave(player, { forAnother: true });
    seat(player, playerId, place, false);
    sendTeam(player, team, player);
    // The leader needs a check too, because theirs isn't running while they have no real teammate.
    for (const member of [player, leader]) scheduleOnlineCheck(member);
    return { team: teamRecord(player, team) };
  },

  Team_Leave(player) {
    leave(player);
    return {};
  },

  Team_Ready(player, { ready = false }) {
    const team = requireTeam(player);
    const occupant = team.seats.find((one) => one?.id === player.id);
    // The leader always counts as ready, since they start the fight.
    if (occupant) occupant.ready = ready || isLeader(player);
    sendTeam(player, team);
    return {};
  },

  Team_SetPet(player, { petId }) {
    if (!Object.hasOwn(petRecords(player), petId)) refuse("ParamError");
    // Remembered even without a team, because `seat` reads it when the player next sits down.
    teamState(player).petId = petId;
    const team = teamOf(player);
    const occupant = team?.seats.find((one) => one?.id === player.id);
    if (team && occupant) {
      occupant.petId = petId;
      sendTeam(player, team);
    }
    return {};
  },

  Team_AddRobot(player) {
    const team = requireLeader(player);
    removeOfflineMembers(player, team);
    // Each round seats one bot, ready at once, until the team is full or no bot is left.
    while (addBot(player, true));
    sendTeam(player, team);
    return {};
  },

  Team_StartFight(player) {
    const team = requireLeader(player);
    // Comes before the offline members go, so only a seat that was already free counts as an
    // error.
    if (membersOf(player, team).length < SEATS) refuse("Team_NotFull");
    removeOfflineMembers(player, team);
    // No error: the leader sees the free seat.
    if (membersOf(player, team).length < SEATS) return {};
    if (!team.seats.every((occupant) => occupant?.ready)) refuse("Team_NoReady");
    const real = membersOf(player, team).filter(({ isBot }) => !isBot);
    if (real.some((member) => !hasTicket(member))) refuse("Team_ConditionMismatch");
    if (real.some(isFighting)) refuse("Team_Fighting");
    startFight(player, team);
    return {};
  },

  /** A lost fight costs no ticket. A win that is reported twice is paid once. */
  Team_EndFight(player, { result = false, dValue = 0 }) {
    // Closes the fight before looking at the result, so losses and implausible wins end it as
    // well.
    const fight = fights.end(player) ?? refuse("Team_NotFighting");
    if (!result || !checkPlausible(player, couldHaveWon(player, fight))) return {};
    const left = clamp(dValue, 0, FULL_DEFENCE);
    const { rewardList } = player.row("t_Copy", TEAM_DUNGEON)[fight.level] ?? refuse("Copy_LevelError");
    // With 15 points left the share is 1 + 2 * 15 / 100 = 1.3, which turns an amount of 50 into
    // 65. The clamp above limits it to 1.4.
    const share = 1 + (ADDED_BY_DEFENCE * left) / 100;
    const reward = rewardList.map((resource) => ({
      ...resource,
      amount: Math.round(resource.amount * share),
    }));
    return { rewardList: passLevel(player, TEAM_DUNGEON, fight.level, reward) };
  },

  fastForward(player, { chapter }) {
    if (!player.isBot) setLevel(player, TEAM_DUNGEON, stepAt(teamDungeonChapter, COPY_LEVELS, chapter));
  },

  chatShares: {
    Team(player, { chatType, playerId }) {
      const team = requireTeam(player);
      // The leader takes place 0 and the team ends when they leave, so the first member is the
      // leader.
      const [leader] = membersOf(player, team);
      if (isLeader(player))
        chatType === ChatTypeI.PrivateChat ? scheduleBotFriend(player, playerId) : scheduleBots(player);
      const invitation = [TEAM_DUNGEON, team.level, shortProfileOf(leader).serverId, leader.id];
      return { shareParams: [], exInfo: invitation.map((part) => ({ data: String(part) })) };
    },
  },
});
