/** What the contests share: a duel under way, how lucky a player may be, and the books of the last fights. */
import {
  ErrorCode,
  isStaleReport,
  isUnacknowledged,
  memory,
  type Player,
  refuse,
  SECOND_MS,
  shortProfileOf,
  weekNumber,
} from "#rules";
import { profileInDuel } from "./duels";
import { withoutExpiredReplays } from "./replays";
import { tellDuelResult } from "./unreadDuelResults";

/** Two stand face to face for longer than this before the first blow. */
const SHORTEST = 4 * SECOND_MS;
const MOST_RECORDS = 20;
/** A player whose wins are so many standard deviations above what the odds promise doesn't fight them. */
const TOO_LUCKY = 5;

/**
 * What players fight on their own devices, one at a time. Only a report ends a fight, or its player's next login: whoever
 * asks for another one meanwhile is answered with the one that is under way, and pays nothing.
 */
export function ongoingFights<Fight extends object>(name: string) {
  const state = memory(`${name}.fight`, () => ({ now: undefined as (Fight & { at: number }) | undefined }));
  /** A word from before the last login isn't about this one. */
  const underWay = (player: Player) => (isStaleReport(player) ? undefined : state(player).now);

  return {
    /** With the time at which it began. */
    underWay,

    /** `start` takes the price, and makes the fight. */
    begin: (player: Player, start: () => Fight) => (state(player).now ??= { ...start(), at: player.now() }),

    end(player: Player) {
      const fight = underWay(player);
      if (fight) state(player).now = undefined;
      return fight;
    },
  };
}

/**
 * Whether what a report says counts. If it can't be true, the fight is over all the same, has brought nothing, and its
 * player reads why: a refusal would undo the end too, and whoever is in a fight can't begin the next one. Contests alone
 * refuse on purpose, so that theirs wait for the truth.
 */
export function checkPlausible(player: Player, isPossible: boolean) {
  if (!isPossible) player.pushAfterReply("Error", { code: ErrorCode.DataError, what: "", rpcName: "" });
  return isPossible;
}

interface OngoingDuel {
  battleInfo: Records["BattleInfo"];
  /** Whom the player fights; of a drawn opponent, the number. */
  otherId: number;
  /** How likely the player is to win. */
  chance: number;
}

/** The duels of a contest. */
export function ongoingDuels(contest: string) {
  const bouts = ongoingFights<OngoingDuel>(contest);

  /** How this week's wins compare with the odds. */
  const luck = memory(`${contest}.luck`, () => ({ week: 0, surplus: 0, variance: 0 }));

  function isTooLucky(player: Player, { chance }: OngoingDuel) {
    const [state, week] = [luck(player), weekNumber(player.now())];
    if (state.week !== week) Object.assign(state, { week, surplus: 0, variance: 0 });
    const variance = state.variance + chance * (1 - chance);
    return state.surplus + 1 - chance > TOO_LUCKY * Math.sqrt(Math.max(1, variance));
  }

  function close(player: Player, hasWon: boolean) {
    const bout = bouts.end(player);
    if (!bout) return undefined;
    const { battleInfo, otherId, chance, at } = bout;
    const state = luck(player);
    state.surplus += Number(hasWon) - chance;
    state.variance += chance * (1 - chance);
    return { battleInfo, otherId, sec: Math.floor(at / SECOND_MS) };
  }

  return {
    begin: (player: Player, start: () => OngoingDuel) => bouts.begin(player, start).battleInfo,

    /** Whoever comes from the login screen has lost the duel that they were in. Answers it, if there was one. */
    abandon: (player: Player) => close(player, false),

    /** The client reports how the duel has ended. What can't be true is refused, and the duel goes on. */
    end(player: Player, hasWon: boolean) {
      const bout = bouts.underWay(player) ?? refuse("Arena_NotUnderFighting");
      if (player.now() < bout.at + SHORTEST || (hasWon && isTooLucky(player, bout)))
        refuse("Arena_ErrorData");
      return close(player, hasWon) ?? refuse("Arena_NotUnderFighting");
    },
  };
}

/** One who has fought, and the score that they have come to; none if that was settled before the duel ended. */
interface Scored {
  player: Player;
  score?: number;
}

/** What is known of a duel besides its outcome. Those that nobody has seen have no `battleInfo`. */
export interface DuelNotes {
  recordId?: string;
  sec?: number;
  battleInfo?: Records["BattleInfo"];
}

/** The reply to the report of a duel. */
type Verdict = Pick<Pushes["Battle_DuelEnded"], "players" | "rewards">;

/** A duel may outlast its season, while its player's device sleeps. It moves no scores of the next one. */
export const hasBegunSince = (seasonStart: number, { sec = Number.POSITIVE_INFINITY }: DuelNotes) =>
  SECOND_MS * sec >= seasonStart;

/** What both players of a contest can read about their last duels. */
export function duelHistory(contest: string) {
  const history = memory(`${contest}.records`, () => ({ records: [] as Records["DuelRecord"][] }));
  const last = memory(`${contest}.verdict`, () => ({ word: 0, verdict: undefined as Verdict | undefined }));

  function partyOf(
    { player, score: pScore }: Scored,
    side: 1 | 2,
    { hasWon, score }: { hasWon: boolean; score: number },
    battleInfo?: Records["BattleInfo"],
  ): Records["DuelParty"] {
    const { playerId, career } = shortProfileOf(player);
    const { name, head, useAppearance, combat } = profileInDuel(battleInfo, side, player);
    return {
      side,
      playerId,
      name,
      head,
      score,
      pScore,
      combat,
      model: career,
      hasWon,
      miniPlayer: { playerId, name, useAppearance },
    };
  }

  return {
    recordsOf: (player: Player) => withoutExpiredReplays(player, history(player).records),

    /** Of a duel that was reported. The line may be gone before the player hears it. */
    keep<Reply extends Verdict>(player: Player, verdict: Reply) {
      const { word } = player.world;
      if (word !== undefined) Object.assign(last(player), { word, verdict });
      return verdict;
    },

    /** After the login: of the duel that the player has just lost by having `left` it, or whose end they haven't heard. */
    tellEnd(player: Player, left?: Verdict["players"]) {
      const { word, verdict } = last(player);
      last(player).verdict = undefined;
      if (verdict && isUnacknowledged(player, word)) tellDuelResult(player, verdict);
      if (left) tellDuelResult(player, { players: left, hasLeft: true });
    },

    /** `points` is what the challenger has gained by it; the other has lost as much. */
    enter(
      challenger: Scored,
      other: Scored,
      hasWon: boolean,
      points: number,
      { recordId, sec = challenger.player.nowInSeconds(), battleInfo }: DuelNotes = {},
    ): Records["DuelRecord"]["players"] {
      const players = {
        1: partyOf(challenger, 1, { hasWon, score: points }, battleInfo),
        2: partyOf(other, 2, { hasWon: !hasWon, score: -points }, battleInfo),
      };
      for (const { player } of [challenger, other]) {
        if (player.isBot) continue;
        const { records } = history(player);
        records.unshift({ players, sec, recordId });
        records.splice(MOST_RECORDS);
      }
      return players;
    },
  };
}

/** What the one who is stronger by score wins less of: a fight between equals moves half of the stake. */
export function eloGain(lead: number, stake = 32) {
  return Math.max(1, Math.round(stake / (1 + 10 ** (lead / 400))));
}
