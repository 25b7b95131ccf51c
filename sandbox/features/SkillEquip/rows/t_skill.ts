import { skill } from "../../Battle/skills";
import { equipSkills } from "../scrolls";

export default equipSkills.map(({ skill: id, name, quality, icon, blow }) =>
  skill(id, name, quality, icon, `对${blow.targets > 1 ? "范围内的" : ""}敌人造成%s%%伤害`, blow),
);
