/** The bands of the gauge, from 0 to 100: the table rules by them, and the picture shows them. */
export const GREEN = { start: 50, end: 80 };
export const RED = { start: 90, end: 100 };
