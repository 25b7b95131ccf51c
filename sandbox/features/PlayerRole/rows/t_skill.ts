import { skill } from "../../Battle/skills";
import { heroes } from "../heroes";

/** Each hero's own skill, and how it grows at the third, sixth and ninth stage. */
export default heroes.flatMap(({ quality, skill: id, skillName, icon, element }) =>
  ["", "·精", "·绝", "·极"].map((grade, i) =>
    skill(id + i, skillName + grade, quality, icon, "对敌人造成%s%%伤害", {
      element,
      damage: 200 + 100 * i,
      hits: 2,
      coolDown: 12,
    }),
  ),
);
