import type { Skill, SkillDesign } from "..";

const mapped = <Name extends string, From, To>(
  all: Record<Name, From>,
  make: (from: From, i: number) => To,
) =>
  Object.fromEntries(Object.entries<From>(all).map(([name, from], i) => [name, make(from, i)])) as Record<
    Name,
    To
  >;

/** Ids in the order of writing: new ones go to the end. */
export const numbered = <Name extends string>(first: number, designs: Record<Name, SkillDesign>) =>
  mapped(designs, (design, i): Skill => ({ ...design, id: first + i }));

/** Skills that grow have a row for each of 0 to 10 stars. */
export const MOST_STARS = 10;

/** A design gets `grown`, which makes a number up to twice as large with the stars. */
export type Growing = (grown: (number: number) => number) => SkillDesign;

/** For each design the list of its rows, by stars. */
export const starred = <Name extends string>(first: number, rank: number, designs: Record<Name, Growing>) =>
  mapped(designs, (design, i) =>
    Array.from({ length: MOST_STARS + 1 }, (_, stars): Skill => {
      const grown = (number: number) => Math.round(10 * number * (1 + stars / MOST_STARS)) / 10;
      return { rank: rank + Math.floor(stars / 3), ...design(grown), id: first + 20 * i + stars };
    }),
  );
