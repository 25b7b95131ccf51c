/** So many fill a row. */
const MOST = 4;
const WIDTH = { filling: 148, more: 132 };

/** Of more chips than fit, the next one shows in part, so that players see that the row goes on. */
export const chipWidth = (chips: number) => (chips > MOST ? WIDTH.more : WIDTH.filling);
