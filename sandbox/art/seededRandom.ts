/** Returns a function like `Math.random`. */
export function seededRandom(seed: number) {
  let state = (seed * 2654435761) >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    // Unsigned 32 bits divided by 2 ** 32 give at least 0 and less than 1.
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
