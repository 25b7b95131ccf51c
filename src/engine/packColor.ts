/**
 * Packs shares from 0 to 1 into one number, red in the lowest byte; shares outside are clamped.
 */
const byte = (share: number) => Math.min(Math.max(share * 255 + 0.5, 0), 255) | 0;

/** As the GPU reads it. */
export function packColor(red: number, green: number, blue: number, alpha: number) {
  // `<<` gives a negative number for alpha bytes from 128; `>>> 0` makes it unsigned.
  return ((byte(alpha) << 24) | (byte(blue) << 16) | (byte(green) << 8) | byte(red)) >>> 0;
}
