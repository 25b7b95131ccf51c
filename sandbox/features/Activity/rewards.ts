/** What events pay: by claims, and by the letter at their end. */
import {
  ActivityType,
  claimable,
  type Goal,
  type GoalGroup,
  goalRecords,
  grant,
  markClaimed,
  mergeAmounts,
  ownedAmount,
  type Player,
  pay,
  type Reason,
  type ResourceAmount,
  refuse,
  restartGoals,
  showReward,
} from "#rules";
import type { ActivityTypeName } from "./event";
import { isRunning, refundFor } from "./runningEvents";

/** A row of any table of tasks or stages. */
interface Rewarded {
  recordId: number;
  reward: readonly ResourceAmount[];
}

const reached = <Row extends Rewarded>(player: Player, family: GoalGroup, rows: readonly Row[]) => {
  const waiting = claimable(player, family);
  return rows.filter(({ recordId }) => waiting.includes(recordId));
};

/** Pays all that is reached and not claimed yet, in one popup; a claim names no single row. */
export function claimAll(player: Player, family: GoalGroup, rows: readonly Rewarded[], reason: Reason) {
  const due = reached(player, family, rows);
  if (due.length === 0) refuse("Record_NoReward");
  for (const { recordId } of due) markClaimed(player, family, recordId);
  showReward(player, grant(player, mergeAmounts(due.flatMap(({ reward }) => reward)), reason));
  return {};
}

/** At the end of an event: what was reached and never claimed. */
export function unclaimedRewards(player: Player, family: GoalGroup, rows: readonly Rewarded[]) {
  return reached(player, family, rows).flatMap(({ reward }) => reward);
}

/** At the end of an event: takes back what is useless now, and answers its price; `bundle` says how many are worth that. */
export function buyBack(player: Player, bundle: ResourceAmount, price: ResourceAmount, reason: Reason) {
  const left = Number(ownedAmount(player, bundle));
  pay(player, [{ ...bundle, amount: left }], reason);
  return refundFor(price, Math.floor(left / Number(bundle.amount)));
}

const lists = new Map<ActivityTypeName, TaskList>();

/** The tasks or stages of a type: what they count, pay, and still owe at the end. */
export class TaskList {
  constructor(
    private readonly type: ActivityTypeName,
    private readonly family: GoalGroup,
    private readonly rowsOf: (player: Player) => readonly (Goal & Rewarded)[],
    private readonly reason: Reason,
  ) {
    lists.set(type, this);
  }

  /** For the hook `goals`, under the family's name. */
  readonly goals = (player: Player) => (isRunning(player, this.type) ? this.rowsOf(player) : []);
  readonly begin = (player: Player) => restartGoals(player, this.family);
  readonly records = (player: Player) => goalRecords(player, this.family);
  readonly claim = (player: Player) => claimAll(player, this.family, this.goals(player), this.reason);
  readonly end = (player: Player) => unclaimedRewards(player, this.family, this.goals(player));
}

/** For requests that several events share. */
export const claimTasks = (player: Player, activityType: number) =>
  lists.get(ActivityType[activityType] as ActivityTypeName)?.claim(player) ?? refuse("ParamError");
