/** What players draw with in events, each good for one draw. Tasks, packs and the events' shops bring them. */
export const TOKEN = {
  hunt: 58001,
  wish: 58002,
  hammer: 58003,
  key: 58004,
  flip: 58006,
  lamp: 58007,
};

/** Given away on the way of a festival's pass. */
export const LUCKY_BAG = 58005;

/** Diamonds for one that is left over when its event ends. */
export const TOKEN_REFUND = 5;
/** The same for a lucky bag. */
export const LUCKY_BAG_REFUND = 2;

/** Each draw also earns so much of what an event's shop takes; in the end a diamond is paid for so much of it. */
export const EVENT_MONEY = { each: 10, perDiamond: 20 };
