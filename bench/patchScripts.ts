/*
 * Runs the same loop twice, once from source text through `run` and once as a plain class, and
 * reports the ratio of their times. The two get different numbers of turns, so `fastest` divides
 * by the turns before the times are compared.
 */
import { run } from "../src/ThreeLibs/index";
import { bestTimes, type Report } from "./timing";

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
 * Has to do the same work as the class in SCRIPT, or the ratio would compare different loops.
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

/** Nanoseconds per iteration. */
const fastest = (loop: Loop, turns: number) =>
  (bestTimes(1, [() => loop.work(turns, { x: 1 })], 20)[0] / turns) * 1e6;

export default async function (report: Report) {
  // Both loops take similarly long, so that other load on the machine affects both.
  const script = fastest(run(SCRIPT, "Loop", {}), 30_000);
  const plain = fastest(new Loop(), 3_000_000);
  const note = `${script.toFixed(0)} ns a turn`;
  report("patch script: loop with calls and members, against plain JavaScript", script / plain, 600, note);
}
