/*
 * Starts worker.ts in a child process and wraps the messages to and from it in promises. `ask`
 * sends a task under a new id, and the reply with that id settles its promise. When the process
 * exits, whatever is still waiting is rejected.
 */
import { fork } from "node:child_process";
import { join } from "node:path";
import type { Tasks } from "./worker";

export interface WorkerRequest {
  id: number;
  task: keyof Tasks;
  argument?: unknown;
}

export interface WorkerReply {
  id: number;
  result?: unknown;
  failure?: string;
}

export type ScreenWorker = ReturnType<typeof startWorker>;

export function startWorker() {
  const child = fork(join(import.meta.dirname, "worker.ts"), { execArgv: ["--import", "tsx"] });
  const waiting = new Map<number, (reply: WorkerReply) => void>();
  let lastId = 0;
  child.on("message", (reply: WorkerReply) => {
    waiting.get(reply.id)?.(reply);
    waiting.delete(reply.id);
  });
  let hasEnded = false;
  const fail = () => {
    for (const [id, settle] of waiting) settle({ id, failure: "its process has ended" });
    waiting.clear();
  };
  child.on("exit", () => {
    hasEnded = true;
    fail();
  });
  const ask = <Task extends keyof Tasks>(task: Task, ...[argument]: Parameters<Tasks[Task]>) =>
    new Promise<Awaited<ReturnType<Tasks[Task]>>>((resolve, reject) => {
      const id = ++lastId;
      waiting.set(id, ({ result, failure }) =>
        failure ? reject(new Error(failure)) : resolve(result as Awaited<ReturnType<Tasks[Task]>>),
      );
      // The exit event doesn't come a second time, so a later request, already in `waiting`, has
      // to be rejected here or it would stay pending forever.
      if (hasEnded) fail();
      else child.send({ id, task, argument } satisfies WorkerRequest);
    });
  // Disconnecting makes the worker close its browser and then exit by itself.
  return { ask, end: () => child.connected && child.disconnect() };
}
