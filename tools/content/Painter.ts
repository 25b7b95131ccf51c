import { availableParallelism } from "node:os";
import type { Worker } from "node:worker_threads";
import { type Cache, hashOf } from "./cache";
import { startThread } from "./thread";

interface Answer {
  id: number;
  png?: Uint8Array;
  error?: string;
}

/** Renders SVG markup to PNG files on several threads; what was rendered before comes from the cache. */
export class Painter {
  private readonly workers: Worker[] = [];
  private readonly waiting = new Map<number, (answer: Answer) => void>();
  private jobs = 0;

  constructor(private readonly cache: Cache) {}

  paint(svg: string, scale: number): Promise<Uint8Array> {
    return this.cache.remember(`${hashOf(svg, String(scale))}.png`, () => this.render(svg, scale));
  }

  private render(svg: string, scale: number) {
    const id = ++this.jobs;
    const worker = this.workers[id % THREADS] ?? this.start(id % THREADS);
    return new Promise<Uint8Array>((resolve, reject) => {
      this.waiting.set(id, ({ png, error }) => (png ? resolve(png) : reject(new Error(error))));
      worker.postMessage({ id, svg, scale });
    });
  }

  private start(index: number) {
    const worker = startThread("./renderWorker.ts");
    worker.on("message", (answer: Answer) => {
      this.waiting.get(answer.id)?.(answer);
      this.waiting.delete(answer.id);
    });
    worker.on("error", (error) => {
      for (const [id, answer] of this.waiting) answer({ id, error: String(error) });
      this.waiting.clear();
    });
    this.workers[index] = worker;
    return worker;
  }

  async close() {
    await Promise.all(this.workers.map((worker) => worker?.terminate()));
    this.workers.length = 0;
  }
}

const THREADS = Math.min(4, availableParallelism());
