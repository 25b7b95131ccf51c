import { amountOf, goods } from "../../../catalogue";
import { byTwoColumns, table } from "../../../table";
import { bands, FIGHT_PAY, FREE_TRIES, TICKET_PRICES } from "../contest";
import { FIGHT } from "../rows/t_fight";

export const SingleArenaConst = table({
  key: "id",
  refers: { fightId: "t_fight", itemId: "t_item" },
  rows: [
    { id: 0, fightId: FIGHT, itemId: goods.arenaTickets.code, freeTimes: FREE_TRIES, reward: FIGHT_PAY },
  ],
});

/** By the number of the day's purchase. */
export const SingleArenaPurchase = table({
  key: "id",
  rows: TICKET_PRICES.map((price, i) => ({ id: i + 1, cost: [amountOf("diamonds", price)] })),
});

/** By term and band: 1 the day, 2 the season. */
export const SingleArenaReward = byTwoColumns(bands, "kind", "id");
