/** Packs and wares as the client is told of them: from the very rows that are sold. */
import type { Gift } from "../Gift/gifts";

export const packsForClient = (all: readonly Gift[]) => ({
  gifts: all.map(({ id, name, price, cost, limit, privilege, reward }) => {
    return { id, name, price, cost, limit, privilege, reward };
  }),
});

export const shopGoodsForClient = (all: readonly Gift[]) => ({
  datas: all.map(({ id, name, limit, cost, reward }) => ({ id, name, limit, cost, reward })),
});
