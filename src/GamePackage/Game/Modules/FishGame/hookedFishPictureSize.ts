/** In design units. `mouth`: from the upper left corner. */
export const HOOKED_FISH_PICTURE = { width: 448, height: 364, mouth: { x: 112, y: 162 } };
