/** Parts that characters, monsters and animals share. */

export const shadow = (width: number) => `
  shadow: root 0 0
    dot ink/28 0 0 ${width} ${width * 0.18}
  puppet: root 0 0`;

/**
 * Bones that mark positions:
 *
 *   stack_point      where the fighter's projectiles start
 *   hanging_point    above the head, for what is shown there
 *   pair_box         the middle of the body: the client positions a large portrait by this point
 *   hit_1, hit_2     hits land anywhere between these two
 *   anqi             a hidden weapon floats 280 client units ahead of this point, and so just behind the head
 */
export const markerBones = (top: number, headgear = 0) => `
  stack_point: body 0 ${top * 0.45}
  pair_box: puppet 0 ${top * 0.5}
  hanging_point: puppet 0 ${top - headgear - 28}
  anqi: puppet -224 ${top * 1.06}
  hit_1: puppet -18 ${top * 0.3}
  hit_2: puppet 22 ${top * 0.6}`;
