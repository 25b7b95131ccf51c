import { pointAttributes } from "../../../attributesFromBalance";
import { oneTo, piecewiseLinear, TAMING, upgradeSteps } from "../../../balance";
import { goods } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { classOf, levelRows, modelRows, starOf, starRows } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

export const t_MountsModel = table({ key: "id", rows: modelRows(mounts) });

export const t_MountConst = table({
  key: "id",
  refers: { itemId: "t_item", infusionItem: "t_item" },
  rows: [{ id: 0, itemId: goods[mounts.feed].code, infusionItem: goods.tamingItems.code }],
});

export const t_MountLevel = table({
  key: "id",
  rows: levelRows(mounts).map(({ level, ...row }) => ({
    id: level,
    class: classOf(level),
    star: starOf(level),
    ...row,
  })),
});

const RADIANT_FROM = 6;

export const t_MountSeniorAttr = starRows(mounts, (star) => ({
  modelAnimation: JSON.stringify(
    star < RADIANT_FROM ? { stand: "stand", run: "run" } : { stand: "stand2", run: "run2" },
  ),
}));

const taming = upgradeSteps("mount", TAMING.steps, "tamingItems", {
  gives: TAMING.share,
  spends: TAMING.spends,
});
/** Percent, by the sum of the taming levels of attack, HP and defense. */
const chanceAt = piecewiseLinear([
  [3, 100],
  [TAMING.steps, 40],
]);

/** The price is the one planned for a level times the chance, because some attempts fail. */
export const t_MountInfusion = table({
  key: "id",
  rows: taming.map(({ step, price }) => {
    const percent = 5 * Math.round(chanceAt(Math.max(3, step)) / 5);
    return { id: step, success: 100 * percent, consum: Math.max(1, Math.round((price * percent) / 100)) };
  }),
});

/** Totals. Each of the three attributes has a level of its own. */
export const t_MountInfusionAttr = table({
  key: "level",
  rows: oneTo(TAMING.steps / TAMING.slots).map((level) => {
    const [attack, hp, defense] = pointAttributes(taming[TAMING.slots * (level - 1) + 1]);
    return { level, att1: [attack], att2: [hp], att3: [defense] };
  }),
});
