/*
 * Between `begin` and `end`, everything written to `console.error` and each report of something
 * missing goes through `record`, which drops texts that fit a pattern and queues the rest as
 * errors. `check` empties that queue and throws if it held anything; `verify` also settles the
 * expected patterns. Matching happens on arrival, so a pattern must be registered before its
 * error.
 */
import { missingListeners } from "#engine";

export type Pattern = string | RegExp;

const fits = (text: string, pattern: Pattern) =>
  typeof pattern === "string" ? text.includes(pattern) : pattern.test(text);

/** Collects errors of client and servers, and requests for files, texts and so on that don't exist. */
export class ErrorMonitor {
  private unexpected: Error[] = [];
  private expected: { pattern: Pattern; hasCome: boolean }[] = [];
  private readonly writeError = console.error;

  constructor(private readonly tolerated: readonly Pattern[] = []) {}

  begin() {
    console.error = (...parts) => this.record(parts);
    missingListeners.add(this.recordMissing);
  }

  expect(pattern: Pattern) {
    this.expected.push({ pattern, hasCome: false });
  }

  /** Unlike with `expect`, the test doesn't fail if no error matches. */
  tolerate(pattern: Pattern) {
    // Counting as already come, it can never be absent in `verify`, which still removes it.
    this.expected.push({ pattern, hasCome: true });
  }

  take() {
    return this.unexpected.splice(0);
  }

  check() {
    const all = this.take();
    const [first] = all;
    if (!first) return;
    const lines = [...new Set(all.map(({ message }) => message))];
    throw new Error(`the client reported errors:\n  ${lines.join("\n  ")}`, { cause: first.cause ?? first });
  }

  /** Afterwards no errors are expected any more. */
  verify() {
    // The list is emptied before `check` can throw, so no pattern outlives a failed test.
    const absent = this.expected.splice(0).filter(({ hasCome }) => !hasCome);
    this.check();
    if (absent.length > 0)
      throw new Error(`the expected error did not occur: ${absent.map(({ pattern }) => pattern)}`);
  }

  end() {
    console.error = this.writeError;
    missingListeners.delete(this.recordMissing);
  }

  /**
   * An arrow function in a field keeps `this` and one identity, so `end` removes exactly what
   * `begin` added.
   */
  private readonly recordMissing = (kind: string, name: string) =>
    this.record([`there is no ${kind} ${name}`]);

  private record(parts: unknown[]) {
    const text = parts.map(String).join(" ").trim();
    const expected = this.expected.filter(({ pattern }) => fits(text, pattern));
    // One error fulfils all patterns it fits.
    for (const one of expected) one.hasCome = true;
    if (expected.length > 0 || this.tolerated.some((pattern) => fits(text, pattern))) return;
    this.unexpected.push(new Error(text, { cause: parts.find((part) => part instanceof Error) }));
  }
}
