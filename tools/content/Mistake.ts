import { relative } from "node:path";

/** As an editor's terminal opens it. */
export const placeOf = (file: string, line?: number) =>
  `${relative(process.cwd(), file)}${line ? `:${line}` : ""}`;

/** Something in a source file that can't be built: where it is and what to do about it. */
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

/** The mistakes of a whole build, so that one run shows them all. */
export class Mistakes extends Error {
  override name = "Mistakes";

  constructor(readonly all: Mistake[]) {
    super(all.map((mistake) => mistake.message).join("\n"));
  }
}

/** Gathers mistakes while work goes on with what is sound. */
export class MistakeCollector {
  /** By their words: a faulty part fails once for each screen that uses it. */
  private readonly mistakes = new Map<string, Mistake>();

  /** What `work` returns, or nothing when it met a mistake. */
  try<Result>(work: () => Result): Result | undefined {
    try {
      return work();
    } catch (error) {
      this.add(error);
    }
  }

  add(error: unknown) {
    if (!(error instanceof Mistake || error instanceof Mistakes)) throw error;
    for (const mistake of error instanceof Mistakes ? error.all : [error])
      this.mistakes.set(mistake.message, mistake);
  }

  /** Nothing if there are none. */
  get all() {
    return this.mistakes.size > 0 ? new Mistakes([...this.mistakes.values()]) : undefined;
  }

  check() {
    if (this.all) throw this.all;
  }
}

/** Ends a piece of advice with the known name that is closest to a misspelt one. */
export function didYouMean(name: string, known: Iterable<string>) {
  const ranked = [...known].map((other) => ({
    other,
    far: distance(name.toLowerCase(), other.toLowerCase()),
  }));
  const best = ranked.sort((a, b) => a.far - b.far)[0];
  return best && best.far <= Math.max(2, name.length / 3) ? `; did you mean "${best.other}"?` : "";
}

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
