import { readFileSync } from "node:fs";
import { availableParallelism } from "node:os";
import { join, relative } from "node:path";
import type { Worker } from "node:worker_threads";
import { skeletons } from "../../sandbox/art/skeletons";
import { sounds } from "../../sandbox/art/sounds";
import { type Cache, hashOf } from "./cache";
import { filesBelow, SANDBOX } from "./sources";
import { startThread } from "./thread";

export type Job =
  | { svg: string; scale: number }
  | { png: Uint8Array; as: "webp" | "jpeg"; quality: number }
  | { skeleton: string }
  | { sound: string };

interface Answer {
  id: number;
  files?: Record<string, Uint8Array>;
  error?: string;
}

/** Of 100; below this the outlines of small things get soft. */
const QUALITY = { usual: 82, fine: 90 };
export type Care = keyof typeof QUALITY;

const THREADS = Math.min(8, availableParallelism());
/** A thread takes seconds to load the art, so another one starts only when each has so many jobs before it. */
const BACKLOG = 12;

/** Draws pictures and skeletons on several threads; what was drawn before comes from the cache. */
export class Painter {
  /** With the number of jobs that each has yet to answer. */
  private readonly workers = new Map<Worker, number>();
  private readonly waiting = new Map<number, (answer: Answer) => void>();
  private readonly drawing = new Map<string, Promise<Uint8Array[]>>();
  private jobs = 0;

  constructor(private readonly cache: Cache) {}

  /** A PNG file of SVG markup, with so many pixels for each of its units. */
  async paint(svg: string, scale: number) {
    const [png] = await this.ask({ svg, scale }, hashOf(svg, String(scale)), ["png"]);
    return png;
  }

  /** A picture in a smaller form. */
  async compress(png: Uint8Array, as: "webp" | "jpeg", care: Care) {
    const quality = QUALITY[care];
    const [file] = await this.ask({ png, as, quality }, hashOf(png, String(quality)), [as]);
    return file;
  }

  /** The files of all skeletons by path. */
  async paintSkeletons() {
    const code = artCode((file) => !/^(skin|scenery|sound|pictures|portraits|maps|sounds)\b/.test(file));
    const endings = ["skel", "atlas", "png"];
    const drawn = Object.keys(skeletons).map(async (skeleton) => {
      const files = await this.ask({ skeleton }, hashOf(skeleton, code), endings);
      return endings.map((ending, i) => [`${skeleton}.${ending}`, files[i]] as const);
    });
    return (await Promise.all(drawn)).flat();
  }

  /** All sounds by path. */
  playSounds() {
    const code = artCode((file) => /^(sound|sounds|chance)\b/.test(file));
    return Promise.all(
      Object.keys(sounds).map(async (sound) => {
        const [file] = await this.ask({ sound }, hashOf(sound, code), ["sound"]);
        return [sound, file] as const;
      }),
    );
  }

  /** Equal pictures under several names are drawn once. */
  private ask(job: Job, key: string, endings: string[]) {
    const wanted = `${key}.${endings}`;
    const running = this.drawing.get(wanted) ?? this.draw(job, key, endings);
    this.drawing.set(wanted, running);
    return running;
  }

  private async draw(job: Job, key: string, endings: string[]) {
    const kept = await Promise.all(endings.map((ending) => this.cache.get(`${key}.${ending}`)));
    if (kept.every((file) => file !== undefined)) return kept as Uint8Array[];
    const files = await this.send(job);
    await Promise.all(endings.map((ending) => this.cache.set(`${key}.${ending}`, files[ending])));
    return endings.map((ending) => Buffer.from(files[ending]) as Uint8Array);
  }

  private send(job: Job) {
    const id = ++this.jobs;
    const worker = this.leastBusy();
    this.count(worker, 1);
    return new Promise<Record<string, Uint8Array>>((resolve, reject) => {
      this.waiting.set(id, ({ files, error }) => (files ? resolve(files) : reject(new Error(error))));
      worker.postMessage({ id, job });
    });
  }

  private leastBusy() {
    const [least] = [...this.workers].sort(([, a], [, b]) => a - b);
    return least && (least[1] < BACKLOG || this.workers.size >= THREADS) ? least[0] : this.start();
  }

  private count(worker: Worker, more: number) {
    this.workers.set(worker, (this.workers.get(worker) ?? 0) + more);
  }

  private start() {
    const worker = startThread("./artWorker.ts");
    worker.on("message", (answer: Answer) => {
      this.count(worker, -1);
      this.waiting.get(answer.id)?.(answer);
      this.waiting.delete(answer.id);
    });
    worker.on("error", (error) => {
      for (const [id, answer] of this.waiting) answer({ id, error: String(error) });
      this.waiting.clear();
    });
    return worker;
  }

  async close() {
    await Promise.all([...this.workers.keys()].map((worker) => worker.terminate()));
    this.workers.clear();
  }
}

/** What skeletons and sounds are made of can't be told from outside, so a change of their code means all of them. */
function artCode(belongs: (file: string) => boolean) {
  const folder = join(SANDBOX, "art");
  const files = filesBelow(folder).filter((file) => belongs(relative(folder, file)));
  return hashOf(...files.map((file) => readFileSync(file)));
}
