import {
  chapterOfBotAt,
  clamp,
  DAY_MS,
  HOUR_MS,
  isOpen,
  nextMonday,
  type Player,
  type Realm,
  realmState,
  repeatableDice,
  storedState,
} from "#rules";
import { sendMail } from "../Email/rules";
import { rankPlayers } from "../Rank/leaderboards";
import { BOX_MAIL, boxes, expectedMetresAt, ranks, SEGMENT_METRES, segments } from "./track";

/** From Monday 6:00 to Sunday 20:00. */
const [START_OFFSET_MS, DURATION_MS] = [6 * HOUR_MS, 6 * DAY_MS + 14 * HOUR_MS];

/**
 * `value`: metres of the last run, or a starting value before the season's first run. Runs begin at the last distance
 * mark up to it; the last segment repeats. `paid`: distance marks up to this one pay nothing more in this season.
 */
export const runnerState = storedState("RunChampionship", () => ({
  dan: 1,
  value: 0,
  maxValue: 0,
  paid: 0,
  rankReward: false,
  teamData: [] as number[],
}));

/** The break after a season belongs to it. */
function seasonAt(now: number) {
  const next = nextMonday(now - START_OFFSET_MS) + START_OFFSET_MS;
  const begins = next - 7 * DAY_MS;
  return { begins, ends: begins + DURATION_MS, next };
}

export const seasonStart = ({ realm }: Player) => seasonAt(realm.now()).begins;

const testSettings = realmState("RunChampionship.tested", () => ({ restsUntil: 0, metres: 0 }));

export const endEarly = (realm: Realm) => void (testSettings(realm).restsUntil = seasonAt(realm.now()).next);
export const advanceBots = (realm: Realm, metres: number) => void (testSettings(realm).metres += metres);

export const isRunning = (realm: Realm, now = realm.now()) =>
  now < seasonAt(now).ends && now >= testSettings(realm).restsUntil;

export function phaseEnd(realm: Realm) {
  const { ends, next } = seasonAt(realm.now());
  return isRunning(realm) ? ends : next;
}

const LAST_MARK = SEGMENT_METRES * segments.length;

/** Bots cover this share of their distance at once, the rest evenly until the season's end. */
const START_SHARE = 0.8;
/** Factors on a bot's distance. */
const FORM = { worst: 0.95, best: 1.15 };

/** Best distance in this season; 0 if the player hasn't run. */
export function metresOf(player: Player, now = player.now()) {
  if (!player.isBot) return runnerState(player).maxValue;
  const { begins, ends } = seasonAt(now);
  const until = Math.min(now, ends);
  const form = FORM.worst + (FORM.best - FORM.worst) * repeatableDice(player, `run ${begins}`).next();
  const progress = START_SHARE + (1 - START_SHARE) * ((until - begins) / DURATION_MS);
  // Bots never reach the last distance mark, so a player who does is ahead of all of them.
  const metres =
    expectedMetresAt(chapterOfBotAt(player, until)) * form * progress + testSettings(player.realm).metres;
  return clamp(Math.round(metres), 0, LAST_MARK - 1);
}

export function bandOf(player: Player, place: number) {
  const { dan } = runnerState(player);
  return boxes[dan - 1].find(({ max }) => place <= max);
}

export const placeOf = (player: Player) =>
  rankPlayers(player.realm, (one) => metresOf(one)).find((standing) => standing.player === player)?.rank;

const danAt = (metres: number) => ranks.findLast(({ meter }) => meter <= metres)?.dan ?? 1;

/**
 * `metres`: the last season's distance or, for a player without one, the expected distance. The first run begins at
 * about half of it.
 */
export function prepareNextSeason(player: Player, metres: number) {
  const value = SEGMENT_METRES * Math.floor(clamp(metres, 0, Number.MAX_SAFE_INTEGER) / 2 / SEGMENT_METRES);
  Object.assign(runnerState(player), {
    dan: danAt(metres),
    value,
    maxValue: 0,
    paid: value,
    rankReward: false,
  });
}

/** Ends the season to which the time `now` belongs. */
export function settleSeason(realm: Realm, now = realm.now() - 1) {
  for (const { player, rank, value } of rankPlayers(realm, (one) => metresOf(one, now))) {
    if (player.isBot) continue;
    const { reward } = bandOf(player, rank) ?? {};
    if (reward && !runnerState(player).rankReward)
      sendMail(player, { template: BOX_MAIL, params: [rank], reward, reason: "RunChampionship_GetReward" });
    prepareNextSeason(player, value);
  }
  Object.assign(testSettings(realm), { restsUntil: 0, metres: 0 });
}

export const takesPart = (player: Player) => !player.isBot && isOpen(player, "RunChampionship");
