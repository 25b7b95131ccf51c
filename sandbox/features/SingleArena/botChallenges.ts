/** Bots also challenge players who are offline. */
import { DAY_MS, dice, HOUR_MS, onlineJob, type Player, power, startOfDay, storedState } from "#rules";
import { winChance } from "../Battle/duels";
import { recordDuel } from "./arenaDuels";
import { arenaRanking, scoreOf } from "./scoresAndSeason";

const CHALLENGE_HOURS = [12, 20];
const MAX_SCORE_DIFFERENCE = 100;

const challengeState = storedState("SingleArena.visits", () => ({ seenUntil: 0 }));

const nextChallenge = onlineJob("SingleArena.visit", addBotChallenges);

/** Those that were due since the last call, but only of the last day. */
export function addBotChallenges(player: Player) {
  const [state, now] = [challengeState(player), player.now()];
  // A first call finds 0 and takes `now`, so it adds no fights. After five days away, only the
  // last 24 hours count, which hold two challenge times.
  const since = Math.max(state.seenUntil || now, now - DAY_MS);
  state.seenUntil = now;
  // Yesterday is needed for a call at 10:00, which has to look back over yesterday's 12:00 and
  // 20:00. Tomorrow is needed after 20:00: without it no later time would be left to plan, and
  // `Math.min()` would give Infinity.
  const days = [-1, 0, 1].map((day) => startOfDay(now) + day * DAY_MS);
  const hours = days.flatMap((midnight) => CHALLENGE_HOURS.map((hour) => midnight + hour * HOUR_MS));
  for (const time of hours) if (since < time && time <= now) fight(player, time);
  nextChallenge.plan(player, Math.min(...hours.filter((time) => time > now)));
}

function fight(player: Player, time: number) {
  const own = scoreOf(player);
  const near = arenaRanking(player.realm)
    .filter(({ player: other, value }) => other.isBot && Math.abs(value - own) <= MAX_SCORE_DIFFERENCE)
    .map((standing) => standing.player);
  if (near.length === 0) return;
  const random = dice(player, "SingleArena");
  const challenger = random.pick(near);
  // The bot is the challenger here, so `hasWon` means that the player has lost.
  const hasWon = random.next() < winChance(power(challenger), power(player), true);
  recordDuel(challenger, player, hasWon, { sec: Math.floor(time / 1000) });
}
