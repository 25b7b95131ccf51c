/** For the furnace's intensities 1 to 4. Shared by picture and sound. */

export const FORCES = [1, 2, 3, 4];

/** Seconds until the piece flies out. Rare ones take longer, for suspense. */
export const popAt = (force: number) => [0.45, 0.62, 0.98, 1.45][force - 1];

/** Seconds from `popAt` until the furnace is at rest. */
export const settlingTime = (force: number) => 0.35 + 0.1 * force;

/** Seconds without shaking. */
export const PAUSE_BEFORE_POP = 0.13;

/** Seconds after the start at which the furnace shakes, faster and faster. */
export function rattleTimes(force: number) {
  const count = [2, 4, 8, 14][force - 1];
  return Array.from(
    { length: count },
    (_, i) => (popAt(force) - PAUSE_BEFORE_POP) * ((i + 1) / (count + 1)) ** 0.8,
  );
}
