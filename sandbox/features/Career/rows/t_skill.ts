import { skill } from "../../Battle/skills";
import { careers, skillOf } from "../careers";

export default careers.map(({ id, stage, skill: [name, icon, element, damage, hits] }) =>
  skill(skillOf(id), name, 1 + 2 * stage, icon, "对敌人造成%s%%伤害", {
    element,
    damage,
    hits,
    coolDown: 10,
  }),
);
