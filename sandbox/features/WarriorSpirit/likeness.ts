/** How a spirit looks: a pale warrior without feet, in a fire of its school's colour. */
import { resting } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { draw, PALETTE } from "../../art/figures/notation";
import { drawn } from "../../art/pictures";
import { fade, mix, scaled } from "../../art/svg";
import type { Spirit } from "./spirits";

/** A soul's fire on (0, 0), 280 high. */
export const soulFire = (flame: string) =>
  draw(
    `patch flame/55 M0 -6C-70 -6 -116 -56 -108 -124C-104 -156 -116 -172 -108 -204C-96 -186 -88 -182 -78 -180
       C-84 -216 -60 -232 -58 -264C-44 -246 -36 -242 -24 -242C-22 -262 -2 -268 8 -288C16 -262 40 -258 46 -232
       C58 -238 64 -246 68 -258C84 -228 78 -206 82 -186C94 -190 100 -198 104 -210C118 -176 106 -154 108 -124C114 -56 70 -6 0 -6Z
     patch flame+45/60 M0 -20C-54 -20 -88 -62 -80 -118C-76 -160 -52 -190 -40 -222C-24 -206 -8 -216 6 -246
       C22 -214 66 -190 78 -130C88 -66 54 -20 0 -20Z`,
    { flame },
  );

/**
 * Puts a fire behind an ordinary hero whose legs are replaced by a wisp. The result is bare markup
 * around (0, 0); `bust` and `fullFigure` only scale and crop it.
 */
function apparition({ look, flame }: Spirit) {
  const warrior = hero(look);
  // Drops slots that start with "leg" and those with "shadow" anywhere in their name, as `^` binds
  // to the first alternative only. The spread makes a new object, so the one from `hero` keeps its
  // parts.
  const body = resting({ ...warrior, parts: warrior.parts.filter(({ slot }) => !/^leg|shadow/.test(slot)) });
  // Relies on the palette's skin being a pair written as "lit>shaded".
  const [lit, shaded] = PALETTE.skin.split(">");
  // Fills the place of the legs. It is painted before the body, which covers its upper edge.
  const tail = draw(
    "shape flame+35 M-36 -40C-34 -10 -14 -4 -18 8C-22 18 -36 20 -52 16C-34 38 4 34 20 12C32 -4 38 -18 38 -40Z",
    { flame },
  );
  // Skin is recoloured by searching the finished markup for its gradient. `fade` must therefore
  // write the same text here as it did within the body; otherwise nothing matches and the skin
  // quietly keeps its living colour.
  return (
    soulFire(flame) + tail + body.replaceAll(fade(lit, shaded), fade("#FFFFFF", mix(flame, "#FFFFFF", 0.6)))
  );
}

/** From the belt upward. */
export const bust = (spirit: Spirit) => ({
  ...drawn(
    100,
    100,
    () => `<clipPath id="bust"><circle cx="50" cy="50" r="50"/></clipPath>
    <g clip-path="url(#bust)">${scaled(45, 132, 0.54, apparition(spirit))}</g>`,
  ),
});

/**
 * At full size the fire's tip, 288 above the origin, lands 4 px below the upper edge. The 38 px
 * under the origin leave room for the tail.
 */
export const fullFigure = (spirit: Spirit) => drawn(300, 330, () => scaled(140, 292, 1, apparition(spirit)));
