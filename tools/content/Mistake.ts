/*
 * Gives errors in source files a place and advice, and gathers them so that one run can report
 * several. Code that finds one throws a `Mistake`; `MistakeCollector` catches it and goes on,
 * until `check` throws them all as one `Mistakes`. Another collector can take that apart again.
 */
import { relative } from "node:path";

/** Such as `src/a.ts:12`, which an editor's terminal can open. */
export const placeOf = (file: string, line?: number) =>
  `${relative(process.cwd(), file)}${line ? `:${line}` : ""}`;

export class Mistake extends Error {
  override name = "Mistake";

  constructor(
    readonly file: string,
    readonly line: number | undefined,
    readonly advice: string,
  ) {
    super(`${placeOf(file, line)}  ${advice}`);
  }
}

export class Mistakes extends Error {
  override name = "Mistakes";

  constructor(readonly all: Mistake[]) {
    super(all.map((mistake) => mistake.message).join("\n"));
  }
}

/** Lets the build go on with the parts that are correct. */
export class MistakeCollector {
  /** By message, so that an error in a part that several screens share is listed only once. */
  private readonly mistakes = new Map<string, Mistake>();

  /**
   * `work` must be synchronous: a promise that it returns could reject later, unnoticed here.
   */
  try<Result>(work: () => Result): Result | undefined {
    try {
      return work();
    } catch (error) {
      this.add(error);
    }
  }

  add(error: unknown) {
    // Other errors aren't collected but end the work at once.
    if (!(error instanceof Mistake || error instanceof Mistakes)) throw error;
    for (const mistake of error instanceof Mistakes ? error.all : [error])
      this.mistakes.set(mistake.message, mistake);
  }

  get all() {
    return this.mistakes.size > 0 ? new Mistakes([...this.mistakes.values()]) : undefined;
  }

  check() {
    if (this.all) throw this.all;
  }
}

/**
 * Tolerates two edits, or a third of a longer name's length: 4 for 12 letters. Otherwise the
 * result is empty, so it can always be appended.
 */
export function didYouMean(name: string, known: Iterable<string>) {
  const ranked = [...known].map((other) => ({
    other,
    far: distance(name.toLowerCase(), other.toLowerCase()),
  }));
  const best = ranked.sort((a, b) => a.far - b.far)[0];
  return best && best.far <= Math.max(2, name.length / 3) ? `; did you mean "${best.other}"?` : "";
}

/**
 * Counts inserted, deleted and replaced characters. `row[j]` is the distance from the part of `a`
 * read so far to the first `j` characters of `b`: for "ab" and "b", the rows are 0 1, 1 1 and 2 1,
 * so 1.
 */
function distance(a: string, b: string) {
  let row = Array.from({ length: b.length + 1 }, (_, i) => i);
  for (let i = 0; i < a.length; i++) {
    const next = [i + 1];
    for (let j = 0; j < b.length; j++)
      next.push(Math.min(next[j] + 1, row[j + 1] + 1, row[j] + (a[i] === b[j] ? 0 : 1)));
    row = next;
  }
  return row[b.length];
}
