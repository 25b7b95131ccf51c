/** What players draw with in events, each good for one draw. Tasks, packs and the events' shops bring them. */
export const TOKEN = {
  hunt: 58001,
  wish: 58002,
};

/** Diamonds for one that is left over when its event ends. */
export const TOKEN_LEFT = 5;
