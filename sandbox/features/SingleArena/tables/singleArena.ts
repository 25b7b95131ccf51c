/*
 * Turns the arena's constants, ticket prices and reward bands into config tables.
 */
import { amountOf, goods } from "../../../currenciesAndMaterials";
import { byTwoColumns, table } from "../../../table";
import { bands, FIGHT_PAY, FREE_TRIES, TICKET_PRICES } from "../arenaRewards";
import { FIGHT } from "../rows/t_fight";

export const SingleArenaConst = table({
  key: "id",
  refers: { fightId: "t_fight", itemId: "t_item" },
  rows: [
    { id: 0, fightId: FIGHT, itemId: goods.arenaTickets.code, freeTimes: FREE_TRIES, reward: FIGHT_PAY },
  ],
});

/**
 * The position in the price list becomes the id, counted from 1: the first price gets id 1.
 */
export const SingleArenaPurchase = table({
  key: "id",
  rows: TICKET_PRICES.map((price, i) => ({ id: i + 1, cost: [amountOf("diamonds", price)] })),
});

/**
 * Grouped by `kind` first, so that settling can fetch all bands of one term with a single row
 * lookup.
 */
export const SingleArenaReward = byTwoColumns(bands, "kind", "id");
