/** Rewards, new rank tiers, and signing players up for the next stage. */
import { type Player, type Realm, realmState, setAlarm } from "#rules";
import { groupRanking, topBotsGroup } from "../Arena/contestGroups";
import { sendMail } from "../Email/rules";
import { dans, STAGE_MAIL } from "./contestBalance";
import { nextStage, type Stage, stageProgress, stagesAt } from "./stageCalendar";
import { contestState, stageGroups } from "./stageGroups";

/** After this many missed stages in a row, a player is no longer signed up automatically. */
const MAX_MISSED_STAGES = 2;

/** Of the last stage that had a group, the highest rank tier first. */
const lastResults = realmState("CrossQualifying.finish", () => ({
  rows: [] as { id: number; dan: number }[],
}));

/**
 * Undefined when the player's `stage` is 0 or has ended, since `stagesAt` leaves out a stage from
 * its end on.
 */
export const stageOf = (player: Player) =>
  stagesAt(player.now()).find(({ number }) => number === contestState(player).stage);

/**
 * The empty `room` makes `stageGroupOf` create a group when it is first needed.
 */
export function signUp(player: Player, { number }: Stage) {
  Object.assign(contestState(player), { stage: number, room: "", challenges: 0 });
  planSettling(player.world.league);
}

/**
 * At a stage's own end, `nextStage` already gives the following one, so planning here can't hit
 * the same moment again.
 */
const planSettling = (league: Realm) =>
  setAlarm(league, "CrossQualifying.settle", nextStage(league.now()).endGameTime);

/** The current time is exactly the stage's end, even if the alarm runs late. */
export function settleStage(league: Realm) {
  // At the end itself `stagesAt` has already moved on: when the first stage ends at hour 72, it
  // gives next week's. One millisecond earlier the stage is still listed.
  const ended = stagesAt(league.now() - 1).find(({ endGameTime }) => endGameTime === league.now());
  if (!ended) return;
  const groupResults = stageGroups.ids(league).map((id) => {
    const { dan } = stageGroups(league, id);
    return {
      dan,
      standings: groupRanking(league, stageGroups(league, id), stageProgress(ended, league.now())),
    };
  });
  // Without groups, the results of an earlier stage stay.
  if (groupResults.length > 0) lastResults(league).rows = finalRows(groupResults);
  for (const { dan, standings } of groupResults)
    for (const { player, score, rank } of standings)
      if (!player.isBot)
        Object.assign(contestState(player), { score, rank, lastDan: dan, dan: danAfter(dan, rank) });
  // Their standings have been computed and written to the players by now.
  for (const id of stageGroups.ids(league)) stageGroups.remove(league, id);
  const real = league.players.filter(({ isBot }) => !isBot);
  // Must follow the loop over the results, because the mail uses the rank and the tier written
  // there.
  for (const player of real) if (contestState(player).stage === ended.number) conclude(player);
  // `signUp` doesn't run for players who are signed up for another stage, so the alarm is planned
  // for them here.
  if (real.some((player) => contestState(player).stage)) planSettling(league);
}

/**
 * Both ranges include their ends. With an upgrade range of [1, 3], rank 2 in tier 4 leads to tier
 * 5; a rank in neither range keeps the tier. The result isn't clamped, so it is up to the ranges
 * to keep it within `dans`.
 */
function danAfter(dan: number, rank: number) {
  const { upgrade, demotion } = dans[dan - 1];
  const isWithin = ([first, last]: number[]) => first <= rank && rank <= last;
  return dan + Number(isWithin(upgrade)) - Number(isWithin(demotion));
}

function conclude(player: Player) {
  const state = contestState(player);
  const hasFought = state.challenges > 0;
  // Without a room there was no group and no result, so the values of an earlier stage would
  // remain.
  if (!state.room) Object.assign(state, { lastDan: state.dan, score: 0, rank: 0 });
  state.missed = hasFought ? 0 : state.missed + 1;
  if (hasFought) {
    const { reward, danName } = dans[state.dan - 1];
    const params = [state.rank, danName];
    sendMail(player, { template: STAGE_MAIL, params, reward, reason: "CrossQualifying_EndDanReward" });
  }
  // The first missed stage makes `missed` 1 and signs the player up again; the second makes it 2
  // and ends that.
  if (state.missed < MAX_MISSED_STAGES) signUp(player, nextStage(player.now()));
  else Object.assign(state, { stage: 0, room: "", missed: 0 });
}

/** A bot that was in several groups is listed only once, in the highest. */
function finalRows(groupResults: { dan: number; standings: ReturnType<typeof groupRanking> }[]) {
  const rows = groupResults
    .toSorted((a, b) => b.dan - a.dan)
    .flatMap(({ dan, standings }) => standings.map(({ player: { id }, score }) => ({ id, dan, score })))
    .sort((a, b) => b.dan - a.dan || b.score - a.score);
  const listed = new Set<number>();
  // `add` returns the set, which is truthy, so an id passes once and is remembered in the same
  // step.
  return rows.filter(({ id }) => !listed.has(id) && listed.add(id)).map(({ id, dan }) => ({ id, dan }));
}

/**
 * Until a stage with groups has been settled, the bots of the highest tier stand in.
 */
export function finalRanking(league: Realm) {
  const { rows } = lastResults(league);
  if (rows.length > 0) return rows;
  const group = topBotsGroup(league, dans.length);
  return groupRanking(league, group, stageProgress(nextStage(league.now()), league.now())).map(
    ({ player }) => ({
      id: player.id,
      dan: group.dan,
    }),
  );
}
