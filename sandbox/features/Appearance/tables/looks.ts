/*
 * Builds the tables from which the client and the rules read names, icons, costs and bonuses of
 * looks. The catalogue, the bots' avatars, the careers and rows from other features are merged
 * into one list, which is then indexed by kind and id. Outfits appear twice, once as a look and
 * once in `Fashionable` with their levels, and `outfitBonus` supplies the bonus for both so that
 * they agree at level 1.
 */
import { AppearanceType as Kind } from "../../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { womansFigureName } from "../../../art/careerFigures";
import { EXTRAS, oneTo } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { byTwoColumns, table } from "../../../table";
import { careers } from "../../Career/careers";
import { type AppearanceRow, cardDecorations, outfits, tabs } from "../appearanceCatalogue";
import { botAvatars } from "../botAvatars";

/**
 * `hostType` is the position of the tab, counted from 1, so reordering `tabs` renumbers them.
 */
export const AppearanceType = table({
  key: "type",
  rows: tabs.flatMap(({ name: hostName, kinds }, i) =>
    kinds.map(([type, name, canTakeOff]) => ({
      type,
      hostType: i + 1,
      hostName,
      name,
      cancelWearing: canTakeOff ? 1 : 0,
    })),
  ),
});

/**
 * The total for a level, not the increase: colour 3 at level 2 gives 6 times `EXTRAS.outfitLevel`
 * to attack and to health.
 */
const outfitBonus = (color: number, level: number) =>
  [FightAttrType.attackPercent, FightAttrType.hpPercent].map((id) => ({
    id,
    value: EXTRAS.outfitLevel * color * level,
  }));

const rowsOfOtherFeatures = await rowsFromFeatures<AppearanceRow>("t_AppearanceActive");

/**
 * Only decorations with a chapter give a bonus; those owned from the start give none. Outfits of
 * other features have their `ownAttr` replaced, so the bonus follows the same formula everywhere.
 * Each career has two rows with the same id, told apart by their kind.
 */
const appearances: AppearanceRow[] = [
  ...cardDecorations.map(({ kind, id, name, icon, color, chapter, itemId }) => ({
    type: kind,
    id,
    name,
    icon,
    color,
    itemId,
    obtainDesc: chapter ? `完成第${chapter}关的主线任务获得` : "初始拥有",
    ownAttr: chapter ? [{ id: FightAttrType.hpPercent, value: EXTRAS.ornament * color }] : [],
  })),
  ...botAvatars.map(({ id, icon }) => ({
    type: Kind.HairColor,
    id,
    name: "江湖客",
    icon,
    color: 1,
    obtainDesc: "",
    IsActivationShow: 1,
  })),
  ...outfits.map(
    ({ id, item, name, spine, color }): AppearanceRow => ({
      type: Kind.Fashion,
      id,
      name,
      icon: `head_${spine}`,
      color,
      obtainDesc: "主线任务获得，在时装页解锁",
      spine,
      itemId: item,
      ownAttr: outfitBonus(color, 1),
    }),
  ),
  ...careers.map(({ id, name, spine }) => ({
    type: Kind.Career,
    id,
    name,
    icon: "career",
    color: 1,
    obtainDesc: "进阶获得",
    spine,
  })),
  ...rowsOfOtherFeatures.map((row) =>
    row.type === Kind.Fashion ? { ...row, ownAttr: outfitBonus(row.color, 1) } : row,
  ),
  ...careers.map(({ id, name, spine }) => ({
    type: Kind.Sex,
    id,
    name,
    icon: "female",
    color: 1,
    obtainDesc: "",
    spine: womansFigureName(spine),
  })),
];

/**
 * The defaults stand before `...row`, so a row's own values win.
 */
export const t_AppearanceActive = byTwoColumns(
  appearances.map((row) => ({ spine: "", ownAttr: [], sort: row.id, IsActivationShow: 0, ...row })),
  "type",
  "id",
);

const LEVELS = 5;

/**
 * Each level costs the same item, while the bonus grows with the level.
 */
const levelsOf = (id: number, item: number, color: number, upperLimit: number) =>
  Object.fromEntries(
    oneTo(upperLimit).map((level) => [
      level,
      { id, cost: [itemAmount(item)], attr: outfitBonus(color, level), upperLimit },
    ]),
  );

/**
 * Outfits of other features have a single level, so a second `Fashionable_LevelUp` finds no row
 * and is refused.
 */
export const Fashionable = Object.fromEntries([
  ...outfits.map(({ id, item, color }) => [id, levelsOf(id, item, color, LEVELS)]),
  ...rowsOfOtherFeatures
    .filter(({ type }) => type === Kind.Fashion)
    .map(({ id, itemId = 0, color }) => [id, levelsOf(id, itemId, color, 1)]),
]);

export const t_HeadFrame = table({
  key: "id",
  rows: cardDecorations
    .filter(({ kind }) => kind === Kind.HeadFrame)
    .map(({ id, icon }) => ({ id, resource: icon })),
});
