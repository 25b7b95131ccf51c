/*
 * Lists the skills a player can collect as short tuples, and turns them into objects with ids and
 * a `blow` for the fight. The order of the list matters, because the ids follow from it.
 */
import type { IconName } from "../../art/skin/icons";
import type { Element } from "../Battle/skills";

/**
 * The last four numbers have the same type, so the compiler doesn't notice if two of them are
 * swapped. "飞刀术" reads as 270 percent, 3 hits, 6 seconds, 1 target.
 */
type Scroll = [
  name: string,
  quality: number,
  icon: IconName,
  element: Element,
  /** Percent of the attack. */
  damage: number,
  hits: number,
  /** Seconds until it can be cast again. */
  coolDown: number,
  targets: number,
];

/** The skills that a player collects and equips. Better ones strike harder, wider ones less hard. */
const scrolls: Scroll[] = [
  ["火球符", 1, "flame", "fire", 220, 1, 6, 1],
  ["冰锥符", 1, "ice", "ice", 210, 1, 6, 1],
  ["疾风符", 1, "wind", "wind", 200, 2, 5, 1],
  ["落石符", 1, "ore", "hit", 260, 1, 8, 1],
  ["毒雾符", 2, "poison", "poison", 240, 3, 8, 2],
  ["惊雷符", 2, "thunder", "thunder", 280, 1, 7, 1],
  ["飞刀术", 2, "throwingKnife", "hit", 270, 3, 6, 1],
  ["水龙符", 2, "pearl", "ice", 230, 2, 8, 3],
  ["烈焰掌", 3, "fists", "fire", 340, 1, 7, 1],
  ["寒冰掌", 3, "fists", "ice", 330, 1, 7, 1],
  ["旋风腿", 3, "speed", "wind", 300, 3, 8, 3],
  ["连珠箭", 3, "bow", "hit", 320, 5, 7, 1],
  ["金钟罩影", 3, "bell", "hit", 290, 1, 8, 3],
  ["五毒阵", 4, "mushroom", "poison", 360, 6, 10, 4],
  ["九天落雷", 4, "thunder", "thunder", 420, 3, 10, 3],
  ["炎龙卷", 4, "flame", "fire", 400, 4, 10, 4],
  ["玄冰阵", 4, "crystal", "ice", 390, 2, 10, 4],
  ["追魂剑", 4, "sword", "wind", 480, 2, 9, 1],
  ["万箭齐发", 5, "bow", "hit", 460, 8, 11, 5],
  ["凤凰火", 5, "feather", "fire", 520, 3, 11, 3],
  ["寒江雪", 5, "ice", "ice", 500, 4, 11, 5],
  ["天雷引", 5, "thunder", "thunder", 580, 1, 11, 1],
  ["青龙吟", 6, "wind", "wind", 620, 4, 12, 5],
  ["白虎啸", 6, "monster", "hit", 680, 2, 12, 2],
  ["朱雀舞", 6, "feather", "fire", 640, 5, 12, 5],
  ["玄武镇", 6, "defense", "ice", 600, 1, 12, 5],
  ["太极剑阵", 7, "talisman", "thunder", 780, 8, 13, 5],
  ["万毒归元", 7, "poison", "poison", 760, 10, 13, 5],
  ["星河倒悬", 8, "star", "ice", 900, 6, 14, 5],
  ["焚天诀", 8, "flame", "fire", 940, 5, 14, 5],
  ["鸿蒙一击", 9, "breakthrough", "thunder", 1200, 1, 15, 5],
];

/**
 * All three ids follow from the position: the fifth skill gets id 5, item 25005 and skill 300005.
 * Add new skills at the end. One inserted further up would shift the ids of those after it, and
 * ids that are already stored would then mean other skills.
 */
export const equipSkills = scrolls.map(
  ([name, quality, icon, element, damage, hits, coolDown, targets], i) => ({
    id: i + 1,
    item: 25001 + i,
    skill: 300001 + i,
    name,
    quality,
    icon,
    blow: { element, damage, hits, coolDown, targets },
  }),
);
