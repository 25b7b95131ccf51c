import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { Picture } from "../../art/Picture";
import { pictures } from "../../art/pictures";
import { portraits } from "../../art/portraits";
import { type IconName, icon } from "../../art/skin/icons";
import { picture } from "../../art/svg";
import { heroes } from "./heroes";

/** The sign of an attribute, by the beginning or a part of its name; the first match counts. */
const signs: [part: RegExp, icon: IconName][] = [
  [/recover|cure/i, "lifesteal"],
  [/crit/i, "critical"],
  [/stun|fly/i, "stun"],
  [/dodge/i, "dodge"],
  [/^hit$/, "accuracy"],
  [/beaBack/, "counter"],
  [/pelt|double|trible/i, "combo"],
  [/pet/i, "pet"],
  [/boss/i, "boss"],
  [/skill/i, "skill"],
  [/speed|cd$/i, "speed"],
  [/gold|hang/i, "coins"],
  [/exp/i, "experience"],
  [/reduce|defen[cs]e|def/i, "defense"],
  [/hp/i, "health"],
  [/attack|damage|hurt/i, "attack"],
  [/./, "power"],
];

const signOf = (attribute: string) => signs.find(([part]) => part.test(attribute))![1];

const large = (name: IconName): Picture => ({
  svg: () => picture(180, 180, icon(name, 180)),
  width: 180,
  height: 180,
  scale: 1,
});

const attributes = Object.entries(FightAttrType).filter(([, number]) => typeof number === "number");

export const files: Record<string, Picture> = {
  ...Object.fromEntries(
    attributes.flatMap(([name, number]) => [
      [`Icon/effect/${number}.png`, pictures[`icon_${signOf(name)}`]],
      [`Icon/effect180/${number}.png`, large(signOf(name))],
    ]),
  ),
  ...Object.fromEntries(
    heroes.map(({ model }) => [`Icon/heroCard/${model}.png`, portraits[`portrait_${model}`]]),
  ),
};
