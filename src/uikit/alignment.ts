/** Fraction of the free space that lies on the left of the content, or above it. */
export const ALIGNMENT_FRACTION = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };
