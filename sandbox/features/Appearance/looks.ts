import { AppearanceType as Kind } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { IconName } from "../../art/skin/icons";

/** The tabs of the appearance window, the kinds in each, and whether a kind's look can be taken off. */
export const tabs: { name: string; kinds: [kind: Kind, name: string, canTakeOff: boolean][] }[] = [
  {
    name: "装扮",
    kinds: [
      [Kind.Fashion, "时装", true],
      [Kind.Weapon, "武器", true],
      [Kind.Mount, "坐骑", true],
      [Kind.Artifact, "法宝", true],
      [Kind.Back, "背饰", true],
    ],
  },
  {
    name: "名片",
    kinds: [
      [Kind.HeadFrame, "头像框", true],
      [Kind.Title, "称号", true],
      [Kind.Bubble, "气泡", false],
      [Kind.HairColor, "头像", false],
    ],
  },
];

/** Outfits with the item that unlocks each of them. */
export const outfits = [
  { id: 1, item: 45001, name: "锦衣", spine: "jinyi", color: 7 },
  { id: 2, item: 45002, name: "夜行衣", spine: "yeyi", color: 8 },
  { id: 3, item: 45003, name: "雪羽衣", spine: "xueyi", color: 9 },
];

interface Ornament {
  kind: Kind;
  id: number;
  name: string;
  icon: IconName;
  color: number;
  obtainDesc: string;
}

/** What others see on a player's card. The first of a kind is everyone's. */
export const ornaments: Ornament[] = [
  { kind: Kind.HeadFrame, id: 1, name: "竹影", icon: "herb", color: 2, obtainDesc: "初始拥有" },
  { kind: Kind.HeadFrame, id: 2, name: "云纹", icon: "wind", color: 5, obtainDesc: "七日登录获得" },
  { kind: Kind.HeadFrame, id: 3, name: "龙鳞", icon: "privilege", color: 8, obtainDesc: "武林大会获得" },
  { kind: Kind.Title, id: 1, name: "初入江湖", icon: "map", color: 2, obtainDesc: "初始拥有" },
  { kind: Kind.Title, id: 2, name: "名动一方", icon: "honor", color: 5, obtainDesc: "通关第20关获得" },
  { kind: Kind.Title, id: 3, name: "武林盟主", icon: "victory", color: 9, obtainDesc: "武林大会第一名获得" },
  { kind: Kind.Bubble, id: 1, name: "素笺", icon: "chat", color: 1, obtainDesc: "初始拥有" },
  { kind: Kind.Bubble, id: 2, name: "桃花笺", icon: "peach", color: 5, obtainDesc: "庆典活动获得" },
  { kind: Kind.HairColor, id: 1, name: "少年", icon: "male", color: 1, obtainDesc: "初始拥有" },
  { kind: Kind.HairColor, id: 2, name: "少女", icon: "female", color: 1, obtainDesc: "初始拥有" },
];
