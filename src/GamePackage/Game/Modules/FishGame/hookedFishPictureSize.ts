/** Size of the picture of a fish on the hook, in screen units, and the position of its mouth. */
export const HOOKED_FISH_PICTURE = { width: 448, height: 364, mouth: { x: 112, y: 162 } };
