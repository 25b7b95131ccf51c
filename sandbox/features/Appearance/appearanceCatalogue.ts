import { AppearanceType as Kind } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";

/** An entry of a feature's `rows/t_AppearanceActive.ts`. */
export interface AppearanceRow {
  type: Kind;
  id: number;
  name: string;
  /** A picture in "Icon/appearance". */
  icon: string;
  color: number;
  obtainDesc: string;
  /** Skeleton of the appearance, or of a figure with it. */
  spine?: string;
  itemId?: number;
  /** 1 if only players who own the appearance or its item see it in the window. */
  IsActivationShow?: number;
  /** For weapons, by career: the icon, and the picture of the weapon in the figure's hand. */
  icons?: Record<number, string>;
  spines?: Record<number, string>;
  ownAttr?: { id: FightAttrType; value: number }[];
}

export const tabs: { name: string; kinds: [kind: Kind, name: string, canTakeOff: boolean][] }[] = [
  {
    name: "装扮",
    kinds: [
      [Kind.Weapon, "武器", true],
      [Kind.Artifact, "法宝", true],
      [Kind.Mount, "坐骑", true],
      [Kind.Fashion, "时装", true],
      [Kind.Back, "背饰", true],
    ],
  },
  {
    name: "名片",
    kinds: [
      [Kind.HeadFrame, "头像框", true],
      [Kind.Title, "称号", true],
      [Kind.Bubble, "气泡", false],
      [Kind.HairColor, "头像", true],
    ],
  },
];

/** `item` unlocks the outfit. */
export const outfits = [
  { id: 1, item: 45001, name: "锦衣", spine: "jinyi", color: 7 },
  { id: 2, item: 45002, name: "夜行衣", spine: "yeyi", color: 8 },
  { id: 3, item: 45003, name: "雪羽衣", spine: "xueyi", color: 9 },
];

export const fragments = [
  { code: 46001, whole: 45001, name: "锦衣残片", color: 7, needed: 20 },
  { code: 46002, whole: 45002, name: "夜行衣残片", color: 8, needed: 45 },
  { code: 46003, whole: 45003, name: "雪羽衣残片", color: 9, needed: 65 },
];

/** From this chapter on, main tasks give outfits as rewards. */
export const OUTFITS_FROM = 20;

const DECORATION_CODES_FROM = 45_100;

/**
 * A decoration, such as an avatar frame. It is a reward for the last main task of `chapter`; without a chapter, every
 * player owns it.
 */
type Design = [name: string, picture: string, color: number, chapter?: number];

const ofKind = (kind: Kind, prefix: string, noun: string, designs: Design[]) =>
  designs.map(([name, picture, color, chapter], i) => ({
    kind,
    id: i + 1,
    name,
    noun,
    picture,
    color,
    chapter,
    icon: `${prefix}_${picture}`,
    itemId: chapter && DECORATION_CODES_FROM + 20 * kind + i + 1,
  }));

/** `HairColor`: avatars. */
export const cardDecorations = [
  ...ofKind(Kind.HeadFrame, "frame", "头像框", [
    ["竹影", "bamboo", 2],
    ["云纹", "clouds", 3, 17],
    ["桃夭", "blossoms", 4, 43],
    ["流火", "flames", 6, 88],
    ["霜华", "frost", 9, 147],
    ["龙鳞", "scales", 10, 233],
  ]),
  ...ofKind(Kind.Title, "title", "称号", [
    ["初入江湖", "map", 2],
    ["小有名气", "sword", 3, 27],
    ["名动一方", "honor", 4, 62],
    ["炉火纯青", "flame", 6, 108],
    ["一代宗师", "meditation", 7, 178],
    ["云外高人", "cloud", 10, 268],
  ]),
  ...ofKind(Kind.Bubble, "bubble", "气泡", [
    ["素笺", "feather", 1],
    ["青竹笺", "bamboo", 2, 37],
    ["桃花笺", "peach", 8, 97],
    ["流金笺", "goldBar", 10, 203],
  ]),
  ...ofKind(Kind.HairColor, "face", "头像", [
    ["少年", "jianke", 1],
    ["少女", "nvxia", 1],
    ["斗笠客", "gunseng", 3, 52],
    ["小师妹", "shanke", 4, 73],
    ["书生", "gongshou", 5, 127],
    ["白眉翁", "xianweng", 7, 193],
  ]),
];

export type CardDecoration = (typeof cardDecorations)[number];

/** By quality. */
// biome-ignore format: a table
export const BLADES = [
  "#B98A5A", "#7FB89A", "#A9C4DC", "#B49BE0", "#F3CE62", "#6A6470", "#E0565A",
  "#F7A6CE", "#86EEE6", "#F4F1EA", "#4A58B8", "#3FB87A", "#33262F",
];

/**
 * Awarded permanently by a feature, which lists `titleRow` in its `rows`, and gets the pictures from `titlePictures`.
 */
export interface TitleAward {
  id: number;
  name: string;
  /** Icon on the medal. */
  picture: string;
  color: number;
  obtainDesc: string;
  /** Unlocks the title; undefined if it is granted directly. */
  itemId?: number;
}

export const titleIcon = ({ id }: TitleAward) => `title_award${id}`;

export const titleRow = (award: TitleAward): AppearanceRow => {
  const { id, name, color, obtainDesc, itemId } = award;
  return { type: Kind.Title, id, name, color, obtainDesc, itemId, icon: titleIcon(award) };
};
