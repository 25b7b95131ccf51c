import {
  ActivityType,
  claimable,
  type Goal,
  type GoalGroup,
  goalRecords,
  grant,
  markClaimed,
  mergeAmounts,
  multiplyAmounts,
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
import { isRunning } from "./runningEvents";

/** A task, or a stage of an event's progress. */
interface Rewarded {
  recordId: number;
  reward: readonly ResourceAmount[];
}

const reached = <Row extends Rewarded>(player: Player, goalGroup: GoalGroup, rows: readonly Row[]) => {
  const waiting = claimable(player, goalGroup);
  return rows.filter(({ recordId }) => waiting.includes(recordId));
};

/** In one popup. Clients can't claim a single reward. */
export function claimAll(player: Player, goalGroup: GoalGroup, rows: readonly Rewarded[], reason: Reason) {
  const due = reached(player, goalGroup, rows);
  if (due.length === 0) refuse("Record_NoReward");
  for (const { recordId } of due) markClaimed(player, goalGroup, recordId);
  showReward(player, grant(player, mergeAmounts(due.flatMap(({ reward }) => reward)), reason));
  return {};
}

export function unclaimedRewards(player: Player, goalGroup: GoalGroup, rows: readonly Rewarded[]) {
  return reached(player, goalGroup, rows).flatMap(({ reward }) => reward);
}

/** After the event the items are useless. Returns the refund: `price` for each complete `bundle`. */
export function buyBack(player: Player, bundle: ResourceAmount, price: ResourceAmount, reason: Reason) {
  const left = Number(ownedAmount(player, bundle));
  pay(player, [{ ...bundle, amount: left }], reason);
  return mergeAmounts(multiplyAmounts([price], Math.floor(left / Number(bundle.amount))));
}

const lists = new Map<ActivityTypeName, TaskList>();

export class TaskList {
  constructor(
    private readonly type: ActivityTypeName,
    private readonly goalGroup: GoalGroup,
    private readonly rowsOf: (player: Player) => readonly (Goal & Rewarded)[],
    private readonly reason: Reason,
  ) {
    lists.set(type, this);
  }

  /** The feature's rules must contain this function in their hook `goals`, under the name given as `goalGroup`. */
  readonly goals = (player: Player) => (isRunning(player, this.type) ? this.rowsOf(player) : []);
  readonly begin = (player: Player) => restartGoals(player, this.goalGroup);
  readonly records = (player: Player) => goalRecords(player, this.goalGroup);
  readonly claim = (player: Player) => claimAll(player, this.goalGroup, this.goals(player), this.reason);
  readonly end = (player: Player) => unclaimedRewards(player, this.goalGroup, this.goals(player));
}

/** For requests that several events share. */
export const claimTasks = (player: Player, activityType: number) =>
  lists.get(ActivityType[activityType] as ActivityTypeName)?.claim(player) ?? refuse("ParamError");
