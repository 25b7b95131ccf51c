/** What all figures have: the shadow they stand on, and bones that only mark places. */

export const shadow = (width: number) => `
  shadow: root 0 0
    dot ink/28 0 0 ${width} ${width * 0.18}
  puppet: root 0 0`;

/**
 * Where blows land (anywhere between hit_1 and hit_2), what hangs above the head, where hidden weapons float and bullets
 * start. A hidden weapon floats 280 steps before "anqi"; that bone lies so far back that it floats behind
 * the head, clear of the weapon in the hand.
 */
export const anchors = (top: number, headgear = 0) => `
  stack_point: body 0 ${top * 0.45}
  pair_box: puppet 0 ${top * 0.5}
  hanging_point: puppet 0 ${top - headgear - 28}
  anqi: puppet -224 ${top * 1.06}
  hit_1: puppet -18 ${top * 0.3}
  hit_2: puppet 22 ${top * 0.6}`;
