import { availableParallelism } from "node:os";
import { parentPort, type Worker } from "node:worker_threads";
import { startThread } from "./startThread";

const THREADS = Math.min(8, availableParallelism());
/** When more jobs than this wait for each thread, another one is started, which takes a second. */
const JOBS_PER_NEW_THREAD = 12;
/** More than one at a time, so that a thread never waits for the next job. */
const JOBS_PER_THREAD = 4;

type Reply<Result> = { result: Result } | { error: string };

interface QueuedJob<Job, Result> {
  job: Job;
  resolve(result: Result): void;
  reject(error: Error): void;
}

/** All threads run the same module of this folder, which has to call `serve`. */
export class ThreadPool<Job, Result> {
  /** Each with the jobs that it hasn't finished, oldest first. */
  private readonly workers = new Map<Worker, QueuedJob<Job, Result>[]>();
  private readonly waiting: QueuedJob<Job, Result>[] = [];

  constructor(private readonly module: string) {}

  run(job: Job) {
    return new Promise<Result>((resolve, reject) => {
      this.waiting.push({ job, resolve, reject });
      const { size } = this.workers;
      if (size < THREADS && this.waiting.length > size * JOBS_PER_NEW_THREAD) this.start();
      this.handOut();
    });
  }

  private handOut() {
    for (const [worker, jobs] of this.workers)
      for (const queuedJob of this.waiting.splice(0, JOBS_PER_THREAD - jobs.length)) {
        jobs.push(queuedJob);
        worker.postMessage(queuedJob.job);
      }
  }

  private start() {
    const worker = startThread(this.module);
    const jobs: QueuedJob<Job, Result>[] = [];
    this.workers.set(worker, jobs);
    worker.on("message", (reply: Reply<Result>) => {
      const queuedJob = jobs.shift();
      if ("result" in reply) queuedJob?.resolve(reply.result);
      else queuedJob?.reject(new Error(reply.error));
      this.handOut();
    });
    worker.on("error", (error: Error) => {
      this.workers.delete(worker);
      for (const { reject } of [...jobs, ...this.waiting.splice(0)]) reject(error);
    });
  }

  async close() {
    this.waiting.length = 0;
    await Promise.all([...this.workers.keys()].map((worker) => worker.terminate()));
    this.workers.clear();
  }
}

/** Runs one job after the other. */
export function serve<Job, Result>(work: (job: Job) => Promise<Result>) {
  const sendReply = (message: Reply<Result>) => parentPort?.postMessage(message);
  let last = Promise.resolve();
  parentPort?.on("message", (job: Job) => {
    last = last
      .then(() => work(job))
      .then(
        (result) => sendReply({ result }),
        (error) => sendReply({ error: error instanceof Error ? String(error.stack) : String(error) }),
      );
  });
}
