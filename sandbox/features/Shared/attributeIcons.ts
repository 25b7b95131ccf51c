/*
 * Gives every fight attribute an icon by matching its name against word patterns, then lists the
 * pictures under the path of the attribute's id. Attributes of one family share a picture, and a
 * name that matches nothing gets "attack".
 */
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { pictures } from "../../art/sharedPictures";
import type { IconName } from "../../art/skin/icons";

/** The first match in the attribute's name counts. */
const FAMILIES: [words: RegExp, IconName][] = [
  [/reduceH|hurtReduce|pvp|resist|ignore|defense/i, "defense"],
  [/^pet/i, "pet"],
  [/skill/i, "innerForce"],
  [/crit.*(hurt|damage)/i, "flame"],
  [/crit/i, "critical"],
  [/speed/i, "speed"],
  [/recover/i, "herb"],
  [/hp/i, "health"],
  [/trible/i, "daggers"],
  [/double|pelt/i, "combo"],
  [/beaBack/i, "counter"],
  [/stun/i, "stun"],
  [/strikeToFly/i, "wind"],
  [/dodge/i, "dodge"],
  [/^hit|distance/i, "accuracy"],
  [/cure/i, "lifesteal"],
  [/boss/i, "boss"],
  [/gold|hangReward/i, "coins"],
  [/limit/i, "time"],
  [/exp/i, "experience"],
  [/combat/i, "power"],
];

/**
 * A numeric enum also lists its values as keys, and the filter drops those. The order of the
 * patterns matters: a name with "critDamage" fits both crit patterns and gets "flame", because
 * that one comes before the general "critical".
 */
export const attributeIconNames = Object.entries(FightAttrType)
  .filter(([, id]) => typeof id === "number")
  .map(([name, id]) => [id, FAMILIES.find(([pattern]) => pattern.test(name))?.[1] ?? "attack"] as const);

export const attributeIcons = Object.fromEntries(
  attributeIconNames.map(([id, icon]) => [`Icon/attr/${id}.png`, pictures[`icon_${icon}`]]),
);
