import { byUrgency, doneCount, type TaskRecord, TaskState, taskStateOf } from "./TaskRecord";

type Progress = Pushes["Record_SyncProgress"] | Pushes["Record_SyncRewardStatus"];

/** A table row. The server's record `recordId` counts the progress. */
interface Task {
  recordId: number;
  count?: number;
}

/** Tasks of one `GamePlayType`. The model that owns this object passes the server's record messages to `take`. */
export class TaskProgress {
  private records: Partial<Record<number, TaskRecord>> = {};

  constructor(
    private readonly playType: number,
    private readonly onChange: (record: TaskRecord) => void,
  ) {}

  reset(records: Record<number, TaskRecord> = {}) {
    this.records = records;
  }

  /** The message about a claimed reward has no `finish`, but `stateOf` only needs its `got`. */
  readonly take = (_event: string, record: Progress) => {
    if (record.gamePlayType !== this.playType) return;
    this.records[record.recordId] = record;
    this.onChange(record);
  };

  getTaskRecordsData(recordId: number) {
    return this.records[recordId];
  }

  stateOf({ recordId }: Task) {
    return taskStateOf(this.records[recordId]);
  }

  hasReady(tasks: readonly Task[]) {
    return tasks.some((task) => this.stateOf(task) === TaskState.Ready);
  }

  /** Claimable first, already claimed last. */
  inOrder<T extends Task & { sort: number }>(tasks: readonly T[]) {
    return tasks.toSorted((a, b) => byUrgency(this.stateOf(a), this.stateOf(b)) || a.sort - b.sort);
  }

  /** At most `count`. */
  doneOf({ recordId, count }: Required<Task>) {
    return doneCount(this.records[recordId], count);
  }
}
