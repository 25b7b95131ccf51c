import {
  isUnacknowledged,
  type Player,
  refuse,
  SECOND_MS,
  shortProfileOf,
  storedState,
  weekNumber,
} from "#rules";
import { profileInDuel } from "./duels";
import { ongoingFights } from "./ongoingFights";
import { withoutExpiredReplays } from "./replays";
import { sendDuelResult } from "./unreadDuelResults";

/** The players face each other for longer than this before they fight. */
const MIN_DUEL_MS = 4 * SECOND_MS;
const MAX_RECORDS = 20;
/** Wins are rejected when they exceed the expected number by this many standard deviations. */
const MAX_DEVIATIONS = 5;

interface OngoingDuel {
  battleInfo: Records["BattleInfo"];
  /** A player id; in the positioning matches of the cross-server contest, the id of the made-up opponent. */
  otherId: number;
  /** That the player wins. */
  chance: number;
}

export function ongoingDuels(contest: string) {
  const duels = ongoingFights<OngoingDuel>(contest);

  /** `surplus`: this week's wins minus the number expected from the odds. `variance`: that of the number of wins. */
  const luck = storedState(`${contest}.luck`, () => ({ week: 0, surplus: 0, variance: 0 }));

  function luckOfWeek(player: Player) {
    const [state, week] = [luck(player), weekNumber(player.now())];
    return state.week === week ? state : Object.assign(state, { week, surplus: 0, variance: 0 });
  }

  function isTooLucky(player: Player, { chance }: OngoingDuel) {
    const { surplus, variance } = luckOfWeek(player);
    const deviation = Math.sqrt(Math.max(1, variance + chance * (1 - chance)));
    return surplus + 1 - chance > MAX_DEVIATIONS * deviation;
  }

  function close(player: Player, hasWon: boolean) {
    const duel = duels.end(player);
    if (!duel) return undefined;
    const { battleInfo, otherId, chance, at } = duel;
    const state = luckOfWeek(player);
    state.surplus += Number(hasWon) - chance;
    state.variance += chance * (1 - chance);
    return { battleInfo, otherId, sec: Math.floor(at / SECOND_MS) };
  }

  return {
    begin: (player: Player, start: () => OngoingDuel) => duels.begin(player, start).battleInfo,

    /** Called at login. */
    abandon: (player: Player) => close(player, false),

    end(player: Player, hasWon: boolean) {
      const duel = duels.underWay(player) ?? refuse("Arena_NotUnderFighting");
      if (player.now() < duel.at + MIN_DUEL_MS || (hasWon && isTooLucky(player, duel)))
        refuse("Arena_ErrorData");
      return close(player, hasWon) ?? refuse("Arena_NotUnderFighting");
    },
  };
}

/** After a duel. The new score is missing if the season's scores were settled before the duel ended. */
interface Scored {
  player: Player;
  score?: number;
}

/** A duel that nobody has watched has no `battleInfo`. */
export interface DuelDetails {
  recordId?: string;
  sec?: number;
  battleInfo?: Records["BattleInfo"];
}

type DuelReply = Pick<Pushes["Battle_DuelEnded"], "players" | "rewards">;

/**
 * A duel can end after its season, for example if the connection was lost. It then doesn't change the scores of the
 * next season.
 */
export const hasBegunSince = (seasonStart: number, { sec = Number.POSITIVE_INFINITY }: DuelDetails) =>
  SECOND_MS * sec >= seasonStart;

export function duelHistory(contest: string) {
  const history = storedState(`${contest}.records`, () => ({ records: [] as Records["DuelRecord"][] }));
  const last = storedState(`${contest}.verdict`, () => ({
    word: 0,
    verdict: undefined as DuelReply | undefined,
  }));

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

    /** For `sendMissedResult`. */
    keep<Reply extends DuelReply>(player: Player, verdict: Reply) {
      const { reportNumber } = player.world;
      if (reportNumber !== undefined) Object.assign(last(player), { word: reportNumber, verdict });
      return verdict;
    },

    /** Called after login. `left`: both sides of a duel that the player has just lost by leaving it. */
    sendMissedResult(player: Player, left?: DuelReply["players"]) {
      const { word: reportNumber, verdict } = last(player);
      last(player).verdict = undefined;
      if (verdict && isUnacknowledged(player, reportNumber)) sendDuelResult(player, verdict);
      if (left) sendDuelResult(player, { players: left, hasLeft: true });
    },

    /** `points`: the challenger's; negative after a defeat. */
    add(
      challenger: Scored,
      other: Scored,
      hasWon: boolean,
      points: number,
      { recordId, sec = challenger.player.nowInSeconds(), battleInfo }: DuelDetails = {},
    ): Records["DuelRecord"]["players"] {
      const players = {
        1: partyOf(challenger, 1, { hasWon, score: points }, battleInfo),
        2: partyOf(other, 2, { hasWon: !hasWon, score: -points }, battleInfo),
      };
      for (const { player } of [challenger, other]) {
        if (player.isBot) continue;
        const { records } = history(player);
        records.unshift({ players: structuredClone(players), sec, recordId });
        records.splice(MAX_RECORDS);
      }
      return players;
    },
  };
}

/** `lead`: the winner's score minus the loser's. */
export function eloGain(lead: number, stake = 32) {
  return Math.max(1, Math.round(stake / (1 + 10 ** (lead / 400))));
}
