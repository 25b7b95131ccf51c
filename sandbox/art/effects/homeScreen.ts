/*
 * Maps effect names to functions that build the effect's figure on each call. An animation is a
 * length plus lists of lights, and a light pairs a fixed drawing with a function that turns the
 * elapsed share of the time into its turn, position, scale and alpha.
 */
import type { Figure } from "../figures/figure";
import { embedMarkup } from "../figures/figureNotation";
import { type IconName, icon } from "../skin/icons";
import { COLOR } from "../svg";
import { effect, effectAnimation, type Light, type LightState } from "./effect";
import { during, flash, pulsingGlow, shockwave, sparks, twinkle } from "./effectElements";

const GOLD = COLOR.bronzeLight;
/**
 * With whole `times` it ends at 0, where it began, so a repeated animation doesn't jump.
 */
const swing = (share: number, times = 1) => Math.sin(2 * Math.PI * times * share);

const animatedIcon = (name: IconName, size: number, at: (share: number) => LightState): Light[] => [
  { drawing: embedMarkup(size, icon(name, size)), at },
];

/**
 * The open chest shakes twice within the first 30% and then rests: `share / 0.3` runs through
 * whole swings, so the turn is back at 0 when it stops.
 */
export const HOME_EFFECTS: Record<string, () => Figure> = {
  // The idle chest: filled, nearly empty, overflowing.
  "Spine/UI/guajilibao_texiao": () =>
    effect({
      animation: effectAnimation(
        2,
        pulsingGlow(GOLD, 130),
        animatedIcon("treasure", 80, (share) => ({ scale: 1 + 0.02 * swing(share) })),
      ),
      animation2: effectAnimation(
        2,
        animatedIcon("treasure", 80, () => ({})),
      ),
      animation3: effectAnimation(
        2,
        pulsingGlow(GOLD, 170),
        animatedIcon("openChest", 84, (share) => ({ turn: share < 0.3 ? 5 * swing(share / 0.3, 2) : 0 })),
        twinkle(GOLD, 100, 100, 5),
      ),
    }),

  // A new level. Short and small, because new players level up about twice per chapter.
  "Spine/UI/p7_wanjia_shengji": () =>
    effect({
      animation: effectAnimation(
        1,
        during(0, 0.5, [...flash(GOLD, 260), ...shockwave(GOLD, 300)]),
        during(0, 0.8, sparks(GOLD, 300, 10)),
        animatedIcon("up", 84, (share) => ({
          y: -70 * share,
          scale: Math.min(1, 0.4 + 5 * share),
          alpha: Math.min(8 * share, 3.5 * (1 - share)),
        })),
      ),
    }),
};
