/*
 * Times one loop as script text started through `run` and as a plain class, both with the same
 * number of turns, and reports the ratio without a limit.
 */
import { run } from "../src/ThreeLibs/index";

const TURNS = 100_000;

const SCRIPT = `class Loop {
  total = 0;
  add(n) { this.total = this.total + n; }
  work(turns, point) {
    for (var i = 0; i < turns; i++) {
      if (point.x > 0) { this.add(point.x * 2); }
    }
    return this.total;
  }
}`;

/**
 * Keep it equal to the class in SCRIPT, because the ratio assumes the same work.
 */
class Loop {
  total = 0;
  add(n: number) {
    this.total = this.total + n;
  }
  work(turns: number, point: { x: number }) {
    for (let i = 0; i < turns; i++) if (point.x > 0) this.add(point.x * 2);
    return this.total;
  }
}

/**
 * Takes the least of 15 runs, since interruptions only lengthen a run. `total` carries over
 * between them, growing by 200,000 each time.
 */
function fastest(loop: Loop) {
  let best = Number.POSITIVE_INFINITY;
  for (let i = 0; i < 15; i++) {
    const start = performance.now();
    loop.work(TURNS, { x: 1 });
    best = Math.min(best, performance.now() - start);
  }
  return best;
}

/** How much longer a patch script takes than the same code in the bundle. */
export default async function (report: (name: string, ratio: number, limit?: number, note?: string) => void) {
  const script = fastest(run(SCRIPT, "Loop", {}));
  const plain = fastest(new Loop());
  report(
    "script loop with calls and members, against plain JavaScript",
    script / plain,
    undefined,
    `${script.toFixed(1)} ms for ${TURNS} turns`,
  );
}
