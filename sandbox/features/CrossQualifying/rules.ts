/*
 * Answers the requests of the cross-server contest and ties its parts together. A newcomer fights
 * positioning matches, signs up for a stage and, while it runs, challenges members of their group
 * a limited number of times per day. Duels have two steps: the start checks everything and uses up
 * a challenge, and the end or the next login settles the result through finish. Tier, score and
 * group are kept in the contest state, the day's challenges separately. A chain of planned pushes
 * tells online players when a stage changes its phase.
 */
import {
  CrossQualifyingStatus,
  clamp,
  grant,
  isIntegerWithin,
  isOpen,
  mergeAmounts,
  onlineJob,
  type Player,
  pay,
  power,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  shortProfileOf,
  storedState,
} from "#rules";
import {
  applyDuelScores,
  groupRanking,
  isInGroup,
  previewGroup,
  UNCHANGED_SCORES,
} from "../Arena/contestGroups";
import { type DuelDetails, duelHistory, hasBegunSince, ongoingDuels } from "../Battle/contestDuels";
import { duelOf, opponentLevel, opponentPower, opponentSide, sideOf, winChance } from "../Battle/duels";
import { keepReplay } from "../Battle/replays";
import { dans, FREE_TRIES } from "./contestBalance";
import {
  danWon,
  endMatch,
  finishPositioning,
  isPlaced,
  leaveMatch,
  placingOf,
  startMatch,
} from "./positioningMatches";
import { isLastCall, nextChange, nextStage, stageProgress, stagesAt, statusOf } from "./stageCalendar";
import { finalRanking, settleStage, signUp, stageOf } from "./stageEnd";
import { contestState, stageGroupOf, stageGroups } from "./stageGroups";

/**
 * The values of value1 in the test command below; value2 is the amount, tier or score.
 */
enum Command {
  Tries = 1,
  Dan = 2,
  Score = 3,
}

/**
 * Applies to one day: newDay resets all three fields, so bought challenges that weren't used are
 * lost.
 */
const dailyChallenges = storedState("CrossQualifying", () => ({
  left: FREE_TRIES,
  bought: 0,
  challenged: [] as number[],
}));

const duels = ongoingDuels("CrossQualifying");
const history = duelHistory("CrossQualifying");

const keysOf = (keys: number[]) => keys.map((key) => ({ key }));

/** The two stages that end next. */
function scheduleOf(player: Player) {
  const stages = stagesAt(player.now());
  return {
    status: stages.map((stage) => ({ key: stage.key, value: statusOf(stage, player.now()) })),
    statusTimestamp: stages.map(({ startApplyTime, endApplyTime, startGameTime, endGameTime }) => ({
      startApplyTime,
      endApplyTime,
      startGameTime,
      endGameTime,
    })),
  };
}

/**
 * A tier or rank of 0 means none yet and is left out, whereas a score of 0 is a real score and is
 * sent. Without a sign-up, apply is missing too.
 */
function recordOf(player: Player): Records["QualifyingRecord"] {
  const { dan, lastDan, score, rank } = contestState(player);
  const { left, bought, challenged } = dailyChallenges(player);
  const stage = stageOf(player);
  return {
    dan: dan || undefined,
    lastDan: lastDan || undefined,
    score,
    rank: rank || undefined,
    ...placingOf(player),
    refreshTimes: left,
    buyTimes: bought,
    challengeList: keysOf(challenged),
    apply: stage && keysOf([stage.key]),
  };
}

/** One second late: when the client then asks for data, an ended stage is already settled. */
const sendPhase = onlineJob("CrossQualifying.change", (player) => {
  player.push("CrossQualifying_SyncActInfo", scheduleOf(player));
  // Each push plans the next one, so the chain keeps going once it is started.
  planNextPhase(player);
});
const planNextPhase = (player: Player) => sendPhase.plan(player, nextChange(player.now()) + SECOND_MS);

function startPhaseUpdates(player: Player) {
  // Called at login and when the contest opens for the player. Bots have no client to inform.
  if (!player.isBot && isOpen(player, "CrossQualifying")) planNextPhase(player);
}

function miniOf(fighter: Player) {
  const {
    playerId,
    name,
    serverId,
    head,
    level,
    career: model,
    useAppearance,
    grade,
  } = shortProfileOf(fighter);
  return { playerId, name, serverId, head, level, career: model, useAppearance, grade };
}

/**
 * The real group is shown only while the player's own stage is running. Until then it is a preview
 * for their tier or, before the first sign-up, for the tier their wins have earned: with four
 * wins, tier 3.
 */
function groupSeenBy(player: Player) {
  const stage = stageOf(player);
  return stage && statusOf(stage, player.now()) === CrossQualifyingStatus.Start
    ? { group: stageGroupOf(player), stage }
    : {
        group: previewGroup(player, contestState(player).dan || danWon(player)),
        stage: nextStage(player.now()),
      };
}

function challenge(player: Player, playerId: number) {
  const stage = stageOf(player);
  if (!stage || statusOf(stage, player.now()) !== CrossQualifyingStatus.Start)
    return refuse("CrossQualifying_NotStart");
  // Too close to the end of the stage, new challenges are refused and the player is put off until
  // the next round.
  if (isLastCall(stage, player.now())) refuse("Arena_IsRewarding", "下一轮");
  const state = dailyChallenges(player);
  if (playerId === player.id || !isInGroup(stageGroupOf(player), playerId))
    refuse("CrossQualifying_StartChallengeErrorData");
  if (state.challenged.includes(playerId)) refuse("CrossQualifying_ChallengeSamePlayer");
  if (state.left < 1) refuse("CrossQualifying_ChallengeCountError");
  // The last of the checks. Nothing has changed up to here, so a refused challenge costs no try.
  const other = player.world.player(playerId) ?? refuse("CrossQualifying_StartChallengeErrorData");
  // Used up at the start, so leaving the duel doesn't give the challenge back.
  state.left--;
  state.challenged.push(playerId);
  contestState(player).challenges++;
  const battleInfo = duelOf(sideOf(player), opponentSide(player, other), true);
  return {
    battleInfo,
    otherId: other.id,
    chance: winChance(power(player), opponentPower(player, other), true),
  };
}

function finish(player: Player, duel: DuelDetails & { otherId: number }, hasWon: boolean) {
  const { otherId } = duel;
  const stage = stageOf(player);
  const other = player.world.player(otherId) ?? refuse("CrossQualifying_EndChallengeErrorData");
  // A duel may have begun before the present stage did; it must not bring points in this one.
  const isOfStage = stage && hasBegunSince(stage.startGameTime, duel);
  // Scores change only if the duel belongs to the stage and the opponent is in the player's group.
  // Otherwise the fight still enters the history, with unchanged scores.
  const { points, own, theirs } =
    isOfStage && contestState(player).room && isInGroup(stageGroupOf(player), otherId)
      ? applyDuelScores(stageGroupOf(player), player, other, hasWon, stageProgress(stage, player.now()))
      : UNCHANGED_SCORES;
  return history.add({ player, score: own }, { player: other, score: theirs }, hasWon, points, duel);
}

/**
 * Gives back nothing usable if no duel was in progress, and the settled defeat otherwise.
 */
function abandon(player: Player) {
  const left = duels.abandon(player);
  return left && finish(player, left, false);
}

export default rules({
  /** A duel in progress counts as lost. */
  Login_PlayerDataFinished(player) {
    // The unfinished duel is settled first, as an argument, so its result can be reported in the
    // same call.
    history.sendMissedResult(player, abandon(player));
    leaveMatch(player);
    startPhaseUpdates(player);
  },
  opened: { CrossQualifying: startPhaseUpdates },
  newDay(player) {
    Object.assign(dailyChallenges(player), { left: FREE_TRIES, bought: 0, challenged: [] });
    // This makes the client ask for the new challenges. If its clock runs fast, it has already done so too early.
    if (player.hasSession && isOpen(player, "CrossQualifying"))
      player.push("CrossQualifying_SyncActInfo", scheduleOf(player));
  },
  realmAlarms: { "CrossQualifying.settle": settleStage },

  CrossQualifying_GetInfo: (player) => ({
    result: isOpen(player, "CrossQualifying") ? recordOf(player) : undefined,
  }),
  CrossQualifying_GetActInfo: scheduleOf,

  CrossQualifying_Apply(player, { stage: key }) {
    requireOpen(player, "CrossQualifying", "CrossQualifying_NotOpen");
    if (!isPlaced(player)) refuse("CrossQualifying_MatchNotFinish");
    // One stage at a time: the player can't sign up again until the present one is settled.
    if (stageOf(player)) refuse("CrossQualifying_repetitionApply");
    const stage = stagesAt(player.now()).find((one) => one.key === key) ?? refuse("ParamError");
    if (statusOf(stage, player.now()) !== CrossQualifyingStatus.Apply)
      refuse("CrossQualifying_NotInApplyStatus");
    // Only the first sign-up takes the tier from the positioning matches. Later ones keep the tier
    // reached since.
    contestState(player).dan ||= danWon(player);
    signUp(player, stage);
    return { applyStatus: keysOf([stage.key]) };
  },

  CrossQualifying_GetRoomInfo(player) {
    requireOpen(player, "CrossQualifying", "CrossQualifying_NotOpen");
    const { group, stage } = groupSeenBy(player);
    return {
      roomInfo: groupRanking(player.world.league, group, stageProgress(stage, player.now())).map(
        ({ player: fighter, score }) => {
          // Level and power are those that this player would face in a duel, not simply the
          // fighter's own.
          const miniPlayer = { ...miniOf(fighter), level: opponentLevel(player, fighter) };
          const { name, grade } = miniPlayer;
          return {
            playerId: fighter.id,
            name,
            dan: group.dan,
            grade,
            score,
            miniPlayer,
            combat: `${opponentPower(player, fighter)}`,
          };
        },
      ),
    };
  },

  // Challenges

  CrossQualifying_StartChallenge(player, { playerId }) {
    requireOpen(player, "CrossQualifying", "CrossQualifying_NotOpen");
    return { battleInfo: duels.begin(player, () => challenge(player, playerId)) };
  },

  CrossQualifying_EndChallenge(player, { result, battleRand }) {
    // Anything but an explicit true counts as a defeat.
    const hasWon = result === true;
    // Ends the duel before replay, scores and reward, so a request without a duel in progress is
    // refused and pays nothing.
    const duel = duels.end(player, hasWon);
    const recordId = keepReplay(player, duel.battleInfo, "CrossQualifying", { result: hasWon, battleRand });
    const players = finish(player, { recordId, ...duel }, hasWon);
    const { qualifyingReward } = player.row("t_CrossQualifyingConst", 0);
    // Granted for defeats too.
    const rewards = grant(player, qualifyingReward, "CrossQualifying_Challenge");
    return history.keep(player, { players, rewards });
  },

  CrossQualifying_BuyTimes(player, { num }) {
    requireOpen(player, "CrossQualifying", "CrossQualifying_NotOpen");
    const state = dailyChallenges(player);
    // Each row prices one further challenge, so those already bought are skipped. After two
    // purchases out of five, three rows remain and num may be 1 to 3.
    const prices = player.rows("t_CQPurchase").slice(state.bought);
    if (prices.length === 0) refuse("CrossQualifying_BuyTimesDone");
    if (!isIntegerWithin(num, 1, prices.length)) refuse("ParamError");
    // Merges the prices into one payment. It comes before the counters change, so nobody gets
    // challenges without paying.
    pay(player, mergeAmounts(prices.slice(0, num).flatMap(({ cost }) => cost)), "CrossQualifying_BuyTimes");
    state.bought += num;
    state.left += num;
    return { buyTimes: state.bought, refreshTimes: state.left };
  },

  // Positioning matches

  CrossQualifying_StartPositioningMatch(player, { challengeId }) {
    requireOpen(player, "CrossQualifying", "CrossQualifying_NotOpen");
    return { battleInfo: startMatch(player, challengeId) };
  },

  CrossQualifying_EndPositioningMatch(player, { result }) {
    // Counted first, so the returned record already contains this match and, after the last one,
    // an empty list of opponents.
    endMatch(player, result === true);
    grant(player, player.row("t_CrossQualifyingConst", 0).matchReward, "CrossQualifying_MatchChallenge");
    return { result: recordOf(player) };
  },

  // Earlier fights and results

  CrossQualifying_QueryBattleRecord: (player) => ({ records: history.recordsOf(player) }),

  CrossQualifying_GetFinalRankData(player) {
    requireOpen(player, "CrossQualifying", "CrossQualifying_NotOpen");
    return {
      rank: finalRanking(player.world.league).flatMap(({ id, dan }) => {
        const fighter = player.world.player(id);
        // Somebody in the ranking who can no longer be found is left out.
        if (!fighter) return [];
        const miniPlayer = miniOf(fighter);
        const { name, serverId = 0, head, career: model } = miniPlayer;
        return [{ playerId: id, id, serverId, name, head, dan, model, miniPlayer }];
      }),
    };
  },

  commands: {
    CrossQualifying(player, { value1: command, value2: value }) {
      if (command === Command.Tries) dailyChallenges(player).left += clamp(value, 0, 100);
      if (command === Command.Dan) {
        // Without this the player would have a tier but still couldn't sign up.
        finishPositioning(player);
        contestState(player).dan = clamp(value, 1, dans.length);
      }
      const { room } = contestState(player);
      // A score belongs to a group, so without a room there is nothing to set.
      if (command !== Command.Score || !room) return;
      stageGroups(player.world.league, room).won[player.id] = value;
    },
  },
});
