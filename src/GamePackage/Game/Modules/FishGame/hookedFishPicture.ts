/** The picture of a fish in the air, in units of the screen, and its mouth, by which it hangs on the hook. */
export const HOOKED_FISH_PICTURE = { width: 448, height: 364, mouth: { x: 112, y: 162 } };
