/** Items that are each good for one draw. Tasks, packs and the festivals' small games give them. */
export const TOKEN = {
  hunt: 58001,
  wish: 58002,
  hammer: 58003,
  key: 58004,
  flip: 58006,
  lamp: 58007,
};

/** Players give it away to advance in a festival's pass. */
export const LUCKY_BAG = 58005;

/** Diamonds for each unused token when its event ends. */
export const TOKEN_REFUND = 5;
export const LUCKY_BAG_REFUND = 2;

/**
 * Event shop currency: `each` is earned per draw; when the event ends, `perDiamond` of it are exchanged for one
 * diamond.
 */
export const EVENT_MONEY = { each: 10, perDiamond: 20 };
