import { byUrgency, doneCount, type TaskRecord, TaskState, taskStateOf } from "./TaskRecord";

type Progress = Pushes["Record_SyncProgress"] | Pushes["Record_SyncRewardStatus"];

/** Rows of task tables name the record that counts for them. */
interface Task {
  recordId: number;
  count?: number;
}

/**
 * How far the player is in the tasks of one family. Its model hands it all news of records, and it keeps those of the
 * family: `readonly Record_SyncProgress = this.records.take`, and the same for `Record_SyncRewardStatus`.
 */
export class TaskRecords {
  private records: Partial<Record<number, TaskRecord>> = {};

  /** `onChange` hears of each record that has come. */
  constructor(
    /** A `GamePlayType`. */
    private readonly family: number,
    private readonly onChange: (record: TaskRecord) => void,
  ) {}

  /** All anew, as a login or the begin of a line brings them. Nobody is told. */
  reset(records: Record<number, TaskRecord> = {}) {
    this.records = records;
  }

  /** A claim comes without `finish`, and is kept so. */
  readonly take = (_event: string, record: Progress) => {
    if (record.gamePlayType !== this.family) return;
    this.records[record.recordId] = record;
    this.onChange(record);
  };

  getTaskRecordsData(recordId: number) {
    return this.records[recordId];
  }

  stateOf({ recordId }: Task) {
    return taskStateOf(this.records[recordId]);
  }

  /** One of them waits to be claimed. */
  hasReady(tasks: readonly Task[]) {
    return tasks.some((task) => this.stateOf(task) === TaskState.Ready);
  }

  /** What can be claimed first, what is claimed last. */
  inOrder<T extends Task & { sort: number }>(tasks: readonly T[]) {
    return tasks.toSorted((a, b) => byUrgency(this.stateOf(a), this.stateOf(b)) || a.sort - b.sort);
  }

  /** How much of the task's count is done. */
  doneOf({ recordId, count }: Required<Task>) {
    return doneCount(this.records[recordId], count);
  }
}
