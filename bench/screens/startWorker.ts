import { fork } from "node:child_process";
import { join } from "node:path";
import type { Works } from "./worker";

export interface Question {
  id: number;
  work: keyof Works;
  about?: unknown;
}

export interface Answer {
  id: number;
  result?: unknown;
  /** Error message of the process that measures screens, if there is no result. */
  failure?: string;
}

export type ScreenWorker = ReturnType<typeof startWorker>;

/** Starts a process that measures how fast screens open and what they leave behind, and sends it its tasks. */
export function startWorker() {
  const child = fork(join(import.meta.dirname, "worker.ts"), { execArgv: ["--import", "tsx"] });
  const waiting = new Map<number, (answer: Answer) => void>();
  let asked = 0;
  child.on("message", (answer: Answer) => {
    waiting.get(answer.id)?.(answer);
    waiting.delete(answer.id);
  });
  let hasEnded = false;
  const fail = () => {
    for (const [id, tell] of waiting) tell({ id, failure: "its process has ended" });
    waiting.clear();
  };
  child.on("exit", () => {
    hasEnded = true;
    fail();
  });
  const ask = <Work extends keyof Works>(work: Work, ...[about]: Parameters<Works[Work]>) =>
    new Promise<Awaited<ReturnType<Works[Work]>>>((resolve, reject) => {
      const id = ++asked;
      waiting.set(id, ({ result, failure }) =>
        failure ? reject(new Error(failure)) : resolve(result as Awaited<ReturnType<Works[Work]>>),
      );
      if (hasEnded) fail();
      else child.send({ id, work, about } satisfies Question);
    });
  return { ask, end: () => child.connected && child.disconnect() };
}
