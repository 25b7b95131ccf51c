/*
 * Handles the requests, alarms and test commands of the run championship. The client plays a run
 * and reports its distance; the rules here check it against the season, the segment and the
 * possible damage before they store or pay anything. Progress lives in `runnerState`, which
 * `season.ts` also uses to rank players and to prepare the next season. An alarm at each change of
 * phase settles the old season when a new one begins, and tells the players who are online.
 */
import {
  alarmAt,
  clamp,
  earnedSince,
  grant,
  isIntegerWithin,
  MINUTE_MS,
  type Player,
  RunChampionshipStatus,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  setAlarm,
  showReward,
} from "#rules";
import { wavesOf } from "../../../src/GamePackage/Game/Modules/Battle/Const/fightRowTypes";
import { opensAt } from "../../balance";
import { checkSingleTargetDamage, totalMonsterHp } from "../Battle/cheatChecks";
import { explainLateReport } from "../Battle/unreadDuelResults";
import { ownsHero } from "../PlayerRole/rules";
import {
  advanceBots,
  bandOf,
  endEarly,
  isRunning,
  metresOf,
  phaseEnd,
  placeOf,
  prepareNextSeason,
  runnerState,
  seasonStart,
  settleSeason,
  takesPart,
} from "./season";
import { expectedMetresAt, RUNS_PER_SEGMENT, SEGMENT_METRES } from "./track";

/** Results are accepted this long after a season's end, because the run may have begun before it. */
const GRACE_MS = 5 * MINUTE_MS;
/** `type` of the request for the last season's reward box. */
const RANK_REWARD = 1;

/** Of the test command. */
enum Command {
  Rest = 0,
  Start = 1,
  AdvanceBots = 2,
  SetMetres = 3,
}

/** Metres per test command. */
const MAX_BOT_ADVANCE = 10_000;

const CLOSED = "RunChampionship_RunChampionshipNotOpen";

/**
 * `paid` is left out of the message: it only serves to avoid paying a mark twice.
 */
function sendPlayerInfo(player: Player) {
  const { paid: _paid, ...playerInfo } = runnerState(player);
  const isJoin = playerInfo.maxValue > 0;
  // With `isNew`, the client presents the player's starting rank.
  player.push("RunChampionship_SyncPlayerInfo", { playerInfo, isJoin, isNew: !isJoin });
}

function sendSeasonPhase(player: Player) {
  const { realm } = player;
  const { Rest, Start } = RunChampionshipStatus;
  player.push("RunChampionship_SyncActInfo", {
    status: isRunning(realm) ? Start : Rest,
    nextTime: phaseEnd(realm) / SECOND_MS,
  });
}

/**
 * The first participant to get here sets the realm's alarm. After that, the alarm sets itself
 * again each time it goes off.
 */
function sendSeasonInfo(player: Player) {
  if (!takesPart(player)) return;
  const { realm } = player;
  if (alarmAt(realm, "RunChampionship.phase") === undefined)
    setAlarm(realm, "RunChampionship.phase", phaseEnd(realm));
  sendSeasonPhase(player);
  sendPlayerInfo(player);
}

/** For the next run, if the last one ended at `metres`. The last segment repeats. */
function segmentFrom(player: Player, metres: number) {
  const all = player.rows("t_RunChampionshipFight");
  // The comparison is strict, so a run that ended exactly on a mark leads to the next segment: 300
  // and 340 both give the one that ends at 400.
  return all.find(({ meter }) => meter > metres) ?? all[all.length - 1];
}

/** Hit points of the monsters to defeat on the first `metres` of a segment. */
function damageUpTo(player: Player, fightId: number, metres: number) {
  const fight = player.row("t_fight", fightId);
  // A segment is five runs of 20 metres with a wave after each of the first four. At 40 metres two
  // runs are done but only the first wave is surely beaten, hence the 1 less; at 100 it is all
  // four.
  const defeatedWaves = Math.floor((metres * RUNS_PER_SEGMENT) / SEGMENT_METRES) - 1;
  // Waves not yet beaten become empty in a copy of the row, so their hit points don't count.
  const waves = wavesOf(fight).map((wave, i) => [`mosterId${i + 1}`, i < defeatedWaves ? wave : []]);
  return totalMonsterHp(player, { ...fight, ...Object.fromEntries(waves) });
}

export default rules({
  Login_PlayerDataFinished: sendSeasonInfo,
  opened: {
    RunChampionship(player) {
      // Without an earlier season, the expected distance at the opening chapter sets the rank and
      // the start.
      prepareNextSeason(player, expectedMetresAt(opensAt.runChampionship));
      sendSeasonInfo(player);
    },
  },

  realmAlarms: {
    "RunChampionship.phase"(realm) {
      // The alarm goes off at both changes of phase. If a season is running now, it has just
      // begun, and the previous one is settled; at the start of the break nothing is paid yet, so
      // that players can claim their boxes.
      if (isRunning(realm)) settleSeason(realm);
      setAlarm(realm, "RunChampionship.phase", phaseEnd(realm));
      for (const player of realm.players) if (player.hasSession) sendSeasonInfo(player);
    },
  },

  scoreLeaderboards: { RunChampionship: (player) => metresOf(player) },

  RunChampionship_EndChallenge(player, { value, battleTime }) {
    requireOpen(player, "RunChampionship", CLOSED);
    const { realm } = player;
    const endedAt = earnedSince(player);
    // The run belongs to an earlier season, which is already settled, so it can't change the state
    // in either case.
    if (endedAt < seasonStart(player))
      return explainLateReport(player, "run_late") ? {} : refuse("RunChampionship_NotActStart");
    // A run that ended 4 minutes after the season passes the second check, one that ended 6
    // minutes after it passes neither.
    if (!isRunning(realm, endedAt) && !isRunning(realm, endedAt - GRACE_MS))
      refuse("RunChampionship_NotActStart");
    const state = runnerState(player);
    const { meter, fightId, reward } = segmentFrom(player, state.value);
    const begins = meter - SEGMENT_METRES;
    // The first result of a season may come from a run that began in the last one, on another segment.
    if (!isIntegerWithin(value, Math.max(1, begins), meter))
      refuse(state.maxValue === 0 ? "RunChampionship_NotActStart" : "RunChampionship_ErrorData");
    const fight = player.row("t_fight", fightId);
    // The limit for a single monster fits, although monsters come in waves: the waves are small, and much of the time
    // is spent running.
    checkSingleTargetDamage(player, damageUpTo(player, fightId, value - begins), fight, battleTime);
    // Must be read before `maxValue` changes below.
    const isFirst = state.maxValue === 0;
    // This may be less than the last result, for example 310 after 380, but not less than the mark
    // where the segment begins. `maxValue` keeps the best for the ranking.
    state.value = value;
    state.maxValue = Math.max(state.maxValue, value);
    if (isFirst) sendPlayerInfo(player);
    // Only a full segment pays. The last segment can be won again and again, and `paid` keeps it
    // from paying each time.
    if (value < meter || meter <= state.paid) return {};
    state.paid = meter;
    return { reward: grant(player, reward, "RunChampionship_GetReward") };
  },

  RunChampionship_GetReward(player, { type }) {
    requireOpen(player, "RunChampionship", CLOSED);
    const state = runnerState(player);
    if (type !== RANK_REWARD || isRunning(player.realm)) refuse("RunChampionship_ErrorData");
    if (state.rankReward) refuse("RunChampionship_RewardHadGot");
    // A player without a place gets infinity, which fits no band, and is refused below.
    const { reward } = bandOf(player, placeOf(player) ?? Number.POSITIVE_INFINITY) ?? {};
    if (!reward) return refuse("RunChampionship_ErrorData");
    // Also keeps `settleSeason` from sending the same box by mail.
    state.rankReward = true;
    showReward(player, grant(player, reward, "RunChampionship_GetReward"));
    return {};
  },

  RunChampionship_SetTeamData(player, { teamData = [] }) {
    requireOpen(player, "RunChampionship", CLOSED);
    const state = runnerState(player);
    if (teamData.length === 0) refuse("RunChampionship_TeamCanNotEmpty");
    // The limit grows with the rank, from one hero at rank 1 to five at rank 5.
    if (teamData.length > player.row("t_RunChampionshipConfig", state.dan).team)
      refuse("RunChampionship_CanNotSetMoreTeam");
    if (!teamData.every((id) => ownsHero(player, id))) refuse("RunChampionship_RoleNotActivate");
    if (new Set(teamData).size < teamData.length) refuse("RunChampionship_ErrorData");
    // A copy, so the stored team doesn't share its list with the request.
    state.teamData = [...teamData];
    return {};
  },

  /** Only patch scripts send this request. */
  RunChampionship_SetModel(player, { id }) {
    // The request is checked and answered, but nothing is stored.
    requireOpen(player, "RunChampionship", CLOSED);
    if (!ownsHero(player, id)) refuse("RunChampionship_RoleNotActivate");
    return {};
  },

  events: { RunChampionship: {} },

  fastForward(player, { chapter }) {
    // At chapter 60 the expected distance is 700 metres, so the first run begins at 300.
    if (takesPart(player)) prepareNextSeason(player, Math.round(expectedMetresAt(chapter)));
  },

  commands: {
    RunChampionship(player, { value1: command, value2: metres }) {
      if (command === Command.Rest) endEarly(player.realm);
      // Passes the present time, so the current season is settled; the default, a millisecond
      // earlier, is meant for the alarm at the start of a new one.
      if (command === Command.Start) settleSeason(player.realm, player.now());
      if (command === Command.AdvanceBots) advanceBots(player.realm, clamp(metres, 0, MAX_BOT_ADVANCE));
      if (command === Command.SetMetres) {
        const value = clamp(metres, 0, player.rows("t_RunChampionshipFight").length * SEGMENT_METRES);
        // With `paid` at the same value, the marks that were jumped over pay nothing.
        Object.assign(runnerState(player), { value, maxValue: value, paid: value });
      }
      sendSeasonInfo(player);
    },
  },
});
