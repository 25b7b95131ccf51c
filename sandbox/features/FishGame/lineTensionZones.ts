/** The green and red zones of the line tension gauge, from 0 to 100. Used by the rules' table and by the picture. */
export const GREEN = { start: 50, end: 80 };
export const RED = { start: 90, end: 100 };
