/*
 * Builds three kinds of figures on demand: a glowing frame, turning rays with twinkling stars, and
 * an icon carried by beating wings. The first two pass their lights straight to `effect`, while
 * `winged` assembles its own list from back to front: glow, wings, icon, stars. The wing is drawn
 * once, when the module loads, and shared by both sides.
 */
import type { Figure } from "../figures/figure";
import { draw, embedMarkup } from "../figures/figureNotation";
import { type IconName, icon } from "../skin/icons";
import { COLOR } from "../svg";
import { effect, type Light } from "./effect";
import { FULL_TURN, glowingFrame, pulsingGlow, rays, twinkle } from "./effectElements";

const GOLD = COLOR.bronzeLight;

const WING = draw(`
  shape #FFFFFF>#D5E2EA M0 0C10 -26 34 -40 62 -38C62 -30 58 -25 53 -22C57 -17 51 -9 44 -8C46 -2 38 4 31 3C29 10 12 12 0 0Z
  line #9FB4C2 2 M14 -8L50 -23M14 -3L41 -9`);

function winged(name: IconName, light: string) {
  const bob = (share: number) => 5 * Math.sin(FULL_TURN * share);
  const wing = (side: number): Light => ({
    drawing: WING,
    // `side` is -1 or 1 and mirrors position, drawing and turn, so one drawing serves for both
    // wings. They share `bob` with the icon, or they would come loose from it.
    at: (share) => ({
      x: 24 * side,
      y: bob(share) - 2,
      scale: [side, 1],
      turn: side * (8 - 24 * Math.sin(FULL_TURN * share)),
    }),
  });
  const body: Light = { drawing: embedMarkup(76, icon(name, 76)), at: (share) => ({ y: bob(share) }) };
  const lights = [...pulsingGlow(light, 190), wing(-1), wing(1), body, ...twinkle(GOLD, 150, 100, 4)];
  // The chest's pop-up shows it enlarged.
  return { ...effect({ stand: { seconds: 0.8, rate: 30, lights } }), density: 2 };
}

export const TASK_EFFECTS: Record<string, () => Figure> = {
  "Spine/UI/p7_renwu_texiao": () =>
    effect({ animation: { seconds: 2.4, lights: glowingFrame(GOLD, 358, 66) } }),
  "Spine/UI/jingjietupo_texiao": () =>
    effect({ animation: { seconds: 6, lights: [...rays(GOLD, 520), ...twinkle(GOLD, 420, 200, 9)] } }),
  "Spine/role/yuanbaojuanzhou": () => winged("sycee", GOLD),
  "Spine/role/juanzhoubaoxiang": () => winged("treasure", GOLD),
  "Spine/role/zhenqijuanzhou": () => winged("gourd", "#9FDCFF"),
};
