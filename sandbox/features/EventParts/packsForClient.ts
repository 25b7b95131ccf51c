/** The client gets these packs and goods with the event's display options, not from `t_ActivityGift`. */
import type { Gift } from "../Gift/giftFormat";

export const packsForClient = (all: readonly Gift[]) => ({
  gifts: all.map(({ id, name, price, cost, limit, privilege, reward }) => {
    return { id, name, price, cost, limit, privilege, reward };
  }),
});

export const shopGoodsForClient = (all: readonly Gift[]) => ({
  datas: all.map(({ id, name, limit, cost, reward }) => ({ id, name, limit, cost, reward })),
});
