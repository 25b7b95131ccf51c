import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { amountOf, goods } from "../../../catalogue";
import { byTwoColumns, table } from "../../../table";
import { ASSISTS, dans, FIGHT_PAY, TICKET_PRICES, TICKETS } from "../ladder";
import { FIGHT } from "../rows/t_fight";

/** `number`: challenges of a day; `number1`: tickets that forbid buying more. `count` is the speed of a duel that the player has hastened; `collectionId` lists treasures whose skills are left out. */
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
 * How the ladder evens out two fighters. The first scheme holds whose `para` times the greater life is below the greater
 * attack. Each side fights with so many ten-thousandths of its own value and the greater one together.
 */
export const t_ArenaCorrect = byTwoColumns(
  [finalAttack, finalHp, finalDefense].map((attribute) => ({ scheme: 1, attribute, para: 0, number: 5000 })),
  "scheme",
  "attribute",
);

/** The dans of the ladder; `rank` is their name. */
export const t_Arena = table({
  key: "dan",
  rows: dans.map(({ dan, icon, rank, maintain }) => ({ dan, icon, rank, maintain })),
});

/** What a fight pays, and a season, by dan. */
export const t_ArenaReward = table({
  key: "rank",
  rows: dans.map(({ dan, stagereward }) => ({ rank: dan, reward: FIGHT_PAY, stagereward })),
});

/** What a day pays by place, for each dan. */
export const t_ArenaDailyReward = Object.fromEntries(dans.map(({ dan, bands }) => [dan, bands]));

export const t_ArenaAssist = table({ key: "pos", rows: ASSISTS });

/** By the number of the day's purchase. */
export const t_ArenaTimesBuy = table({
  key: "id",
  rows: TICKET_PRICES.map((price, i) => ({ id: i + 1, cost: [amountOf("diamonds", price)] })),
});
