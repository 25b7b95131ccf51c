import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { amountOf, goods } from "../../../currenciesAndMaterials";
import { byTwoColumns, table } from "../../../table";
import { ASSISTS, dans, FIGHT_PAY, TICKET_PRICES, TICKETS } from "../ladderRewards";
import { FIGHT } from "../rows/t_fight";

/**
 * `number`: free challenges per day. `number1`: the window that sells tickets only opens while the player has fewer
 * than this many. `count`: speed of a duel that the player has accelerated. `collectionId`: treasures whose skills have
 * no effect.
 */
export const t_ArenaConst = table({
  key: "id",
  refers: { fightId: "t_fight", itemId: "t_item" },
  rows: [
    {
      id: 0,
      fightId: FIGHT,
      itemId: goods.ladderTickets.code,
      number: TICKETS,
      number1: 1,
      count: 2,
      collectionId: [] as number[],
    },
  ],
});

const { finalAttack, finalHp, finalDefense } = FightAttrType;

/**
 * Brings the attributes of two fighters closer together. Each fights with (own value + higher value of the two) x
 * `number` / 10,000: with 5000 the stronger one keeps their value, and the weaker one gets the average. If there are
 * several sets of rules (`scheme`), the first one applies whose `para` is less than the ratio of the higher attack to
 * the higher HP, or else the last one.
 */
export const t_ArenaCorrect = byTwoColumns(
  [finalAttack, finalHp, finalDefense].map((attribute) => ({ scheme: 1, attribute, para: 0, number: 5000 })),
  "scheme",
  "attribute",
);

/** Rank tiers. `rank` is the name. */
export const t_Arena = table({
  key: "dan",
  rows: dans.map(({ dan, icon, rank, maintain }) => ({ dan, icon, rank, maintain })),
});

export const t_ArenaReward = table({
  key: "rank",
  rows: dans.map(({ dan, stagereward }) => ({ rank: dan, reward: FIGHT_PAY, stagereward })),
});

export const t_ArenaDailyReward = Object.fromEntries(dans.map(({ dan, bands }) => [dan, bands]));

export const t_ArenaAssist = table({ key: "pos", rows: ASSISTS });

export const t_ArenaTimesBuy = table({
  key: "id",
  rows: TICKET_PRICES.map((price, i) => ({ id: i + 1, cost: [amountOf("diamonds", price)] })),
});
