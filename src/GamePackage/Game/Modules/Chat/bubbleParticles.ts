/*
 * Lets small pictures fall from a chat bubble, swinging, turning and fading, each in its own tween
 * that disposes of it at the end.
 */
import { UiKitUtil } from "#core";
import { tweenValue } from "#engine";
import type { UIComponent, UIObject } from "#uikit";

/** `x`: as a part of the bubble's width. `fall`, `swing`: pixels. */
const PARTICLES = [
  { x: 0.1, fall: 90, swing: -26, seconds: 1.3 },
  { x: 0.35, fall: 130, swing: 34, seconds: 1.7 },
  { x: 0.6, fall: 100, swing: -38, seconds: 1.5 },
  { x: 0.8, fall: 150, swing: 20, seconds: 1.9 },
];

export function playBubbleParticles(row: UIComponent, bubble: UIObject) {
  // "bubble_leaf" gives "leaf" and thus the picture "shed_leaf". An icon without "bubble_", or
  // with nothing after it, has no particles.
  const [, ornament] = bubble.icon.split("bubble_");
  if (!ornament) return;
  for (const { x, fall, swing, seconds } of PARTICLES) {
    const particle = UiKitUtil.createLoader(`ui://Chat/shed_${ornament}`, row.belong);
    const [left, top] = [bubble.x + x * bubble.width, bubble.y + 20];
    particle.touchable = false;
    row.addChild(particle);
    tweenValue(0, 1, seconds, {
      onStep(share) {
        // The particle is a child of the row and may be gone before its tween ends.
        if (!particle.isValid) return;
        particle.setPosition(left + swing * Math.sin(share * 5), top + fall * share);
        particle.rotation = swing * 8 * share;
        // The cube delays the fading: halfway down, the opacity is still 1 - 0.125 = 0.875.
        particle.alpha = 1 - share ** 3;
      },
      onEnd: () => particle.dispose(),
      ease: "linear",
    });
  }
}
