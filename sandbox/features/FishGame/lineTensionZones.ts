/** From 0 to 100. */
export const GREEN = { start: 50, end: 80 };
export const RED = { start: 90, end: 100 };
