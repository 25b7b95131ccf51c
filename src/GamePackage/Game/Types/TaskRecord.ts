/**
 * Reduces a server record to open, ready or claimed by the first entries of `finish` and `got`,
 * and ranks these states for sorting.
 */
export type TaskRecord = Records["PRecord_Info"];

export enum TaskState {
  Open = 0,
  Ready = 1,
  Claimed = 2,
}

const URGENCY = { [TaskState.Ready]: 0, [TaskState.Open]: 1, [TaskState.Claimed]: 2 };

export const byUrgency = (one: TaskState, other: TaskState) => URGENCY[one] - URGENCY[other];

export function rewardState(isEarned: boolean, isClaimed: boolean) {
  if (isClaimed) return TaskState.Claimed;
  return isEarned ? TaskState.Ready : TaskState.Open;
}

export const taskStateOf = (record?: TaskRecord) => rewardState(!!record?.finish?.[0], !!record?.got?.[0]);

/**
 * Once the task is ready or claimed, `count` is returned, whatever `acc` holds.
 */
export const doneCount = (record: TaskRecord | undefined, count: number) =>
  taskStateOf(record) === TaskState.Open ? (record?.acc ?? 0) : count;
