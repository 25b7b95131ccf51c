/**
 * Places ten named points on a map of fixed size, alternating between left and right on the way
 * up: the first is at y 1720, the tenth at 1720 - 9 * 160 = 280.
 */
export const MAP_SIZE = { width: 720, height: 1920 };

const NAMES = [
  "青松岭",
  "落枫渡",
  "听月崖",
  "寒鸦雪径",
  "翠微竹海",
  "云起峰",
  "丹霞古道",
  "星沉谷",
  "千仞冰原",
  "问天台",
];
/**
 * Needs one entry per name, in the same order.
 */
const ACROSS = [200, 520, 230, 540, 190, 490, 180, 530, 220, 440];
const [FOOT, RISE] = [1720, 160];

/** `x`, `y`: position of the hero's feet. */
export const points = NAMES.map((name, i) => ({ id: i + 1, name, x: ACROSS[i], y: FOOT - RISE * i }));
