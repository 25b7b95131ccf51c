import type { IconName } from "../../art/skin/icons";
import type { Element } from "../Battle/skills";

interface Hero {
  id: number;
  name: string;
  model: string;
  quality: number;
  /** Items: the hero's card, and what the later stages ask for. */
  card: number;
  pieces: number;
  /** The first of four skills in `t_skill`. */
  skill: number;
  skillName: string;
  icon: IconName;
  element: Element;
}

/** Heroes whom the player can be; the first one comes with the account. */
export const heroes: Hero[] = [
  {
    id: 1,
    name: "云游剑客",
    model: "jianke",
    quality: 3,
    card: 40001,
    pieces: 41001,
    skill: 101,
    skillName: "云起剑",
    icon: "sword",
    element: "wind",
  },
  {
    id: 2,
    name: "赤焰刀客",
    model: "daoke",
    quality: 5,
    card: 40002,
    pieces: 41002,
    skill: 201,
    skillName: "燎原斩",
    icon: "flame",
    element: "fire",
  },
  {
    id: 3,
    name: "流云女侠",
    model: "nvxia",
    quality: 7,
    card: 40003,
    pieces: 41003,
    skill: 301,
    skillName: "踏雪寻梅",
    icon: "ice",
    element: "ice",
  },
];

export const STAGES = 9;
/** Levels that each stage allows on top of those before. */
export const LEVELS_PER_STAGE = 20;
