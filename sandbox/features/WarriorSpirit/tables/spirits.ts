import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { DIAMOND_PRICES, SPIRITS } from "../../../balance";
import { amountOf, itemAmount } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { levelsOf, slotsOpenAt } from "../spiritLevels";
import { PINK, RED, spirits, spiritsOf, TAGS } from "../spirits";
import { floors } from "../trialFloors";

/** `mutuallyExclusive` lists all spirits of this one's school, itself included. */
export const t_WarriorSpiritType = table({
  key: "id",
  refers: { id: "t_item" },
  rows: spirits.map(({ id, name, quality, tag, rivals }) => ({
    id,
    name,
    quality,
    tag: [tag],
    mutuallyExclusive: rivals,
    icon: id,
  })),
});

/** The first row is level 1. `expend` is the price of the next level. */
export const t_WarriorSpiritLevel = Object.fromEntries(
  spirits.map((spirit) => [spirit.id, levelsOf(spirit)]),
);

export const t_WarriorSpirit = table({
  key: "id",
  rows: slotsOpenAt.map((val, i) => ({
    id: i + 1,
    openType: 1,
    condition: [{ type: Condition.Chapter, val }],
  })),
});

export const t_WarriorSpiritTag = table({
  key: "tagId",
  rows: Object.entries(TAGS).map(([id, name]) => ({ tagId: Number(id), name })),
});

/**
 * `consume`: the lantern that a wish costs. `consume2`: price of each missing lantern. `scoreMax`: number of wishes
 * without a red spirit after which the next wish gives one. `quality`: the qualities that are listed for merging when
 * the chosen spirits already complete a recipe.
 */
export const t_WarriorSpiritCost = table({
  key: "id",
  rows: [
    {
      id: 0,
      resetCost: [amountOf("diamonds", DIAMOND_PRICES.spiritReset)],
      quality: [RED],
      consume: [amountOf("wishItems", 1)],
      consume2: [amountOf("diamonds", DIAMOND_PRICES.wish)],
      scoreMax: SPIRITS.redAfter,
    },
  ],
});

/** Filters for breaking spirits down; `level` is the highest quality that a filter includes. */
export const t_WarriorSpiritMenu = table({
  key: "id",
  rows: [
    { id: 1, show: "上品及以下", level: 4 },
    { id: 2, show: "精品及以下", level: 5 },
    { id: 3, show: "极品及以下", level: 6 },
    { id: 4, show: "全部品质", level: PINK },
  ],
});

/** The red spirits are displayed above the altar, at position `showList`. */
export const t_WarriorSpiritWish = table({
  key: "id",
  rows: Object.entries(SPIRITS.wished).flatMap(([quality, chance]) =>
    spiritsOf(Number(quality)).map(({ id, quality }, i, peers) => ({
      id,
      quality,
      weight: chance / peers.length,
      reward: [itemAmount(id)],
      showList: quality === RED ? i + 1 : 0,
    })),
  ),
});

/** Recipes for merging. Each gives a pink spirit with the chance `rate`, in ten-thousandths. */
export const t_WarriorSpiritBlend = table({
  key: "type",
  rows: [
    { type: 1, quality: [RED, RED, RED, RED], rate: 6000 },
    { type: 2, quality: [PINK, RED, RED], rate: 8000 },
  ],
});

export const t_WarriorSpiritTrial = table({
  key: "id",
  refers: { fightId: "t_fight" },
  rows: floors.map(({ chapter, guards, ...row }) => row),
});
