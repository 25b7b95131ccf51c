/** The server's count towards a task of any kind. */
export type TaskRecord = Records["PRecord_Info"];

/** Of a task, and of a reward that tasks earn. */
export enum TaskState {
  Open = 0,
  Ready = 1,
  Claimed = 2,
}

const URGENCY = { [TaskState.Ready]: 0, [TaskState.Open]: 1, [TaskState.Claimed]: 2 };

/** Sorts by state: what can be claimed first, what is claimed last. */
export const byUrgency = (one: TaskState, other: TaskState) => URGENCY[one] - URGENCY[other];

/** Of whatever is earned and then claimed. */
export function rewardState(isEarned: boolean, isClaimed: boolean) {
  if (isClaimed) return TaskState.Claimed;
  return isEarned ? TaskState.Ready : TaskState.Open;
}

export const taskStateOf = (record?: TaskRecord) => rewardState(!!record?.finish?.[0], !!record?.got?.[0]);

/** How much of a task's count is done; all of it once it is no longer open. */
export const doneCount = (record: TaskRecord | undefined, count: number) =>
  taskStateOf(record) === TaskState.Open ? (record?.acc ?? 0) : count;
