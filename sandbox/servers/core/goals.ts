import { type Counters, counterKey, counters, measure } from "./counters";
import { GamePlayType, RecordType } from "./enums";
import { sessionState, storedState } from "./featureState";
import type { CounterName, Goal, GoalGroup } from "./hooks";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";
import { refuse } from "./refusal";

type ProgressRecord = Required<Records["PRecord_Info"]>;

/** Progress of a group of goals since its last restart. */
interface Round {
  /** At the restart. Progress is the current value minus this one. */
  before: Counters;
  /** In seconds since 1970, by record id. A goal stays reached. */
  reached: Partial<Record<number, number>>;
  claimed: number[];
}

const rounds = storedState("core.goals", (): { [Name in GoalGroup]?: Round } => ({}));
const sentRecords = sessionState("goals", (): Partial<Record<string, string>> => ({}));

export function goalRecords(player: Player, group: GoalGroup): Record<number, ProgressRecord> {
  return Object.fromEntries(recordsOf(player, group).map((record) => [record.recordId, record]));
}

export function claimable(player: Player, group: GoalGroup) {
  const waiting = recordsOf(player, group).filter(({ finish, got }) => finish[0] && !got[0]);
  return waiting.map(({ recordId }) => recordId);
}

/** The feature itself grants the reward. */
export function markClaimed(player: Player, group: GoalGroup, recordId: number) {
  const record: ProgressRecord | undefined = goalRecords(player, group)[recordId];
  if (!record?.finish[0]) refuse("Record_NoReward");
  if (record.got[0]) refuse("Record_RewardGot");
  roundOf(player, group).claimed.push(recordId);
  record.got = [1];
  markSentIfChanged(player, group, record);
  const { got, acc } = record;
  player.push("Record_SyncRewardStatus", { gamePlayType: GamePlayType[group], recordId, seq: 1, got, acc });
}

/**
 * From now on no reward counts as claimed, and counters count from now. The client gets all records again. Measured
 * values, such as levels, still count in full, except those in `growing`, of which only the increase counts.
 */
export function restartGoals(
  player: Player,
  group: GoalGroup,
  growing: readonly Pick<Goal, "recordType" | "p1">[] = [],
) {
  const before = { ...counters(player) };
  for (const { recordType, p1 } of growing) {
    const counter = RecordType[recordType] as CounterName;
    before[counterKey(counter, p1)] = measure(player, counter, p1);
  }
  rounds(player)[group] = { before, reached: {}, claimed: [] };
  const known = sentRecords(player);
  for (const { recordId } of recordsOf(player, group)) delete known[recordKey(group, recordId)];
}

export const progressSinceRestart = (
  player: Player,
  group: GoalGroup,
  what: Pick<Goal, "recordType" | "p1">,
) => doneIn(player, roundOf(player, group), what);

function doneIn(player: Player, { before }: Round, { recordType, p1 }: Pick<Goal, "recordType" | "p1">) {
  const counter = RecordType[recordType] as CounterName;
  return measure(player, counter, p1) - (before[counterKey(counter, p1)] ?? 0);
}

/** Changed since the client last got them. They then count as sent. */
export function changedRecords(player: Player) {
  return (Object.keys(rulesOf(player).exclusiveHooks.goals) as GoalGroup[]).flatMap((group) =>
    recordsOf(player, group)
      .filter((record) => markSentIfChanged(player, group, record))
      .map((record) => ({ gamePlayType: GamePlayType[group], ...record })),
  );
}

const recordKey = (group: GoalGroup, recordId: number) => `${group} ${recordId}`;

function markSentIfChanged(player: Player, group: GoalGroup, { recordId, acc, finish, got }: ProgressRecord) {
  const [key, state] = [recordKey(group, recordId), `${acc} ${finish} ${got}`];
  const known = sentRecords(player);
  if (known[key] === state) return false;
  known[key] = state;
  return true;
}

function recordsOf(player: Player, group: GoalGroup) {
  const goals = rulesOf(player).exclusiveHooks.goals[group]?.(player) ?? [];
  const round = roundOf(player, group);
  return goals.map((goal) => recordOf(player, round, goal));
}

function recordOf(player: Player, round: Round, goal: Goal): ProgressRecord {
  const { recordId, count } = goal;
  const acc = round.reached[recordId] ? count : Math.min(count, doneIn(player, round, goal));
  if (acc === count) round.reached[recordId] ??= player.nowInSeconds();
  const finDt = round.reached[recordId] ?? 0;
  return { recordId, acc, finish: [finDt ? 1 : 0], got: [round.claimed.includes(recordId) ? 1 : 0], finDt };
}

function roundOf(player: Player, group: GoalGroup) {
  return (rounds(player)[group] ??= { before: {}, reached: {}, claimed: [] });
}
