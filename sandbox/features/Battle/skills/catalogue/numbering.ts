import { mapValues } from "../../../../mapValues";
import type { Skill, SkillDesign } from "../designTerms";

/** Add new skills at the end, or existing ids change. */
export const numbered = <Name extends string>(first: number, designs: Record<Name, SkillDesign>) =>
  mapValues(designs, (design, _name, i): Skill => ({ ...design, id: first + i }));

export const MAX_STARS = 10;

/** `grown` increases a value with the stars, up to twice as much. */
export type DesignByStars = (grown: (number: number) => number) => SkillDesign;

export const skillsByStars = <Name extends string>(
  first: number,
  rank: number,
  designs: Record<Name, DesignByStars>,
) =>
  mapValues(designs, (design, _name, i) =>
    Array.from({ length: MAX_STARS + 1 }, (_, stars): Skill => {
      const grown = (number: number) => Math.round(10 * number * (1 + stars / MAX_STARS)) / 10;
      return { rank: rank + Math.floor(stars / 3), ...design(grown), id: first + 20 * i + stars };
    }),
  );
