/** Also for equipping an item. */
import type { Figure } from "../figures/figure";
import { draw } from "../figures/figureNotation";
import { PIECE_HEIGHT } from "../figures/furnace";
import { COLOR, mix, QUALITY } from "../svg";
import { type EffectAnimation, effect, effectAnimation, type Light } from "./effect";
import {
  during,
  flash,
  frameFlash,
  gleam,
  lightColorOf,
  moved,
  pulsingGlow,
  rays,
  risingStreaks,
  shockwave,
  sparks,
  twinkle,
} from "./effectElements";

const FIRE = "#FF9A4A";
/** Qualities. */
const RAYS_FROM = 4;
const STARS_FROM = 6;
/** All higher qualities share the animation "lv99". */
const OWN_ANIMATION_COUNT = 9;

const levels = (ending: string, make: (quality: number) => EffectAnimation) =>
  Object.fromEntries(
    QUALITY.slice(0, OWN_ANIMATION_COUNT + 1).map((_, i) => [
      `lv${i < OWN_ANIMATION_COUNT ? i + 1 : 99}${ending}`,
      make(i + 1),
    ]),
  );

/** The glowing ball in which a new piece floats. Dark inside, so that the piece stands out. */
function pearl(quality: number): Light[] {
  const color = QUALITY[quality - 1];
  const deep = quality > OWN_ANIMATION_COUNT ? COLOR.ink : mix(color, "#000000", 0.62);
  const drawing = draw(`
    dot ${lightColorOf(quality)} 0 0 52
    dot white/70 0 0 49
    dot ${deep}>${mix(color, "#000000", quality > OWN_ANIMATION_COUNT ? 0.6 : 0.1)} 0 0 47`);
  return [{ drawing, at: () => ({}) }];
}

/**
 * The star of light in the fire. While a piece is made, the client shows it in the colour of each quality, from the
 * lowest up to that of the piece.
 */
const bead = (color: string): Light[] =>
  [
    `glow ${color} 0 0 76 76`,
    `patch ${color} M0 -46Q8 -8 46 0Q8 8 0 46Q-8 8 -46 0Q-8 -8 0 -46Z`,
    "patch white M0 -28Q4 -4 28 0Q4 4 0 28Q-4 4 -28 0Q-4 -4 0 -28Z",
  ].map((row) => ({
    drawing: draw(row),
    at: (share) => ({ scale: 1 + 0.35 * (1 - share) ** 6, alpha: Math.min(1, 4 * (1 - share)) }),
  }));

const swelling = (lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({
    drawing,
    at: (share) => ({ ...at(share), alpha: (at(share).alpha ?? 1) * Math.sin(Math.PI * share) ** 2 }),
  }));

const hearth = moved(0, -110, pulsingGlow(FIRE, 300, 240));

export const FURNACE_EFFECTS: Record<string, () => Figure> = {
  // Around a new piece: a permanent glow, and a burst when it appears.
  "Spine/UI/ronglu_zhuangbei": () =>
    effect({
      ...levels("", (quality) =>
        effectAnimation(
          2.4,
          pulsingGlow(lightColorOf(quality), 170 + 10 * quality),
          quality >= RAYS_FROM ? rays(lightColorOf(quality), 200 + 20 * quality) : [],
          pearl(quality),
          quality >= STARS_FROM ? twinkle(lightColorOf(quality), 190, 170, quality) : [],
        ),
      ),
      ...levels("_1", (quality) =>
        effectAnimation(
          0.6,
          shockwave(lightColorOf(quality), 190 + 16 * quality),
          sparks(lightColorOf(quality), 210 + 18 * quality, 5 + quality),
        ),
      ),
    }),
  "Spine/UI/ronglu_pinzhi": () =>
    effect(
      levels("", (quality) =>
        effectAnimation(
          1.2,
          during(0, 0.3, shockwave(lightColorOf(quality), 150)),
          bead(lightColorOf(quality)),
        ),
      ),
    ),
  // Behind the furnace: the glow of the fire, and the light that rises while an item is made.
  "Spine/UI/ronglu_guang": () =>
    effect({
      daiji: effectAnimation(2, hearth),
      ...Object.fromEntries(
        QUALITY.map((_, i) => {
          const color = lightColorOf(i + 1);
          const column = [
            ...pulsingGlow(color, 300, 380 + 20 * i),
            ...risingStreaks(color, 230, 260, 5 + Math.min(i, 6)),
          ];
          return [`animation${i + 1}`, effectAnimation(2, hearth, moved(0, -PIECE_HEIGHT, swelling(column)))];
        }),
      ),
    }),

  // For a newly equipped item that arrives in its slot.
  "Spine/UI/p7_zhangbei_chuandai": () =>
    effect({
      animation: effectAnimation(
        0.8,
        during(0, 0.7, frameFlash(COLOR.bronzeLight, 96)),
        flash(COLOR.bronzeLight, 230),
        during(0.15, 1, [...gleam(70, 84), ...sparks(COLOR.bronzeLight, 220, 9)]),
      ),
    }),
};
