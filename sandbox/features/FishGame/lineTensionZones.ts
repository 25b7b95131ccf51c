/** From 0 to 100. For the rules' table and the picture. */
export const GREEN = { start: 50, end: 80 };
export const RED = { start: 90, end: 100 };
