/** Where an edge or a middle lies, as a share of the size. */
export const SHARE = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };
