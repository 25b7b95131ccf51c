/** How the furnace works on a piece, by force 1 to 4: picture and sound keep the same beat. */

export const FORCES = [1, 2, 3, 4];

/** Seconds until the piece comes out. A rare one keeps the player waiting. */
export const popAt = (force: number) => [0.45, 0.62, 0.98, 1.45][force - 1];

/** Seconds from then until the furnace is at rest. */
export const settling = (force: number) => 0.35 + 0.1 * force;

/** The pot holds its breath for so long before it lets go. */
export const BREATH = 0.13;

/** The moments at which it rattles before that, ever faster. */
export function rattles(force: number) {
  const count = [2, 4, 8, 14][force - 1];
  return Array.from({ length: count }, (_, i) => (popAt(force) - BREATH) * ((i + 1) / (count + 1)) ** 0.8);
}
