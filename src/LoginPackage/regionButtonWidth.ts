const BUTTONS_PER_ROW = 4;
const WIDTH = { filling: 148, more: 132 };

/**
 * For regions of game servers, and for titles of notices. If there are more than fit, the next one is partly visible,
 * to show that the row can be scrolled.
 */
export const regionButtonWidth = (count: number) => (count > BUTTONS_PER_ROW ? WIDTH.more : WIDTH.filling);
