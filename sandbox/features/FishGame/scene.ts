/** Where things stand on the fishing screen of 720 x 1280, measured from its lower left as the waters are. */

/** The angler's feet. */
export const ANGLER = { x: 168, y: 792 };
/** Where the float lies, and fish bite. */
export const FLOAT = { x: 506, y: 716 };
/** Where the waters begin. */
export const HORIZON = 470;
