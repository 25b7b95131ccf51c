import { AppearanceType as Kind } from "../../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { SexType } from "../../../../src/GamePackage/Configs/GameDefType/SexType";
import { table } from "../../../table";
import { careers, WEAPONS } from "../../Career/careers";
import { pieces } from "../../Equip/pieces";
import { backDecorations } from "../../HiddenWeapons/backDecorations";
import { lookRows } from "../../HiddenWeapons/Companion";
import { hiddenWeapons } from "../../HiddenWeapons/hiddenWeapons";
import { lights } from "../../MagicEquip/lights";
import { mounts } from "../../Mount/mounts";
import { ornaments, outfits, tabs } from "../looks";

/** The kinds as the window shows them. */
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

interface Look {
  type: Kind;
  id: number;
  name: string;
  /** A picture in "Icon/appearance". */
  icon: string;
  color: number;
  obtainDesc: string;
  /** The body that wears it. */
  spine?: string;
  itemId?: number;
  /** Icon and picture in the hand, by career. */
  icons?: Record<number, string>;
  spines?: Record<number, string>;
  ownAttr?: { id: FightAttrType; value: number }[];
}

const weapons = Object.fromEntries(careers.map(({ id, type }) => [id, WEAPONS[type]]));
const bonus = (color: number) => [{ id: FightAttrType.hpPercent, value: 50 * color }];

const looks: Look[] = [
  ...ornaments.map(({ kind, ...ornament }) => ({ type: kind, ownAttr: bonus(ornament.color), ...ornament })),
  ...outfits.map(
    ({ id, item, name, spine, color }): Look => ({
      type: Kind.Fashion,
      id,
      name,
      icon: "appearance",
      color,
      obtainDesc: "使用时装道具获得",
      spine,
      itemId: item,
      ownAttr: bonus(color),
    }),
  ),
  // A weapon's look is that of its quality.
  ...pieces
    .filter(({ part }) => part === EquipType.Attack)
    .map(({ quality, name, icon }) => ({
      type: Kind.Weapon,
      id: quality,
      name,
      icon,
      icons: weapons,
      color: quality,
      obtainDesc: "熔炉炼制获得",
      spines: weapons,
    })),
  ...careers.map(({ id, name, spine }) => ({
    type: Kind.Career,
    id,
    name,
    icon: "career",
    color: 1,
    obtainDesc: "转职获得",
    spine,
  })),
  ...[mounts, hiddenWeapons, backDecorations].flatMap(lookRows),
  ...lights.map(({ look }) => look),
  { type: Kind.Sex, id: SexType.Male, name: "男", icon: "male", color: 1, obtainDesc: "", spine: "jianke" },
  {
    type: Kind.Sex,
    id: SexType.Female,
    name: "女",
    icon: "female",
    color: 1,
    obtainDesc: "",
    spine: "nvxia",
  },
];

/** By kind and id. */
export const t_AppearanceActive = Object.fromEntries(
  [...new Set(looks.map(({ type }) => type))].map((type) => [
    type,
    Object.fromEntries(
      looks
        .filter((look) => look.type === type)
        .map((look) => [look.id, { spine: "", ownAttr: [], sort: look.id, IsActivationShow: 0, ...look }]),
    ),
  ]),
);

const LEVELS = 10;

/** By outfit and level: what the level costs and gives. */
export const Fashionable = Object.fromEntries(
  outfits.map(({ id, item, color }) => [
    id,
    Object.fromEntries(
      Array.from({ length: LEVELS }, (_, i) => [
        i + 1,
        {
          id,
          cost: [{ type: GameResType.Item, code: item, amount: i + 1 }],
          attr: [
            { id: FightAttrType.attackPercent, value: 20 * color * (i + 1) },
            { id: FightAttrType.hpPercent, value: 20 * color * (i + 1) },
          ],
          upperLimit: LEVELS,
        },
      ]),
    ),
  ]),
);

export const t_HeadFrame = table({
  key: "id",
  rows: ornaments
    .filter(({ kind }) => kind === Kind.HeadFrame)
    .map(({ id, icon }) => ({ id, resource: icon })),
});
