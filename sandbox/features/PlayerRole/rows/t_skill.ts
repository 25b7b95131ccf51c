import { type Skill, SkillType } from "../../Battle/skills";
import { heroes, skillBonus } from "../heroes";

/** Each hero's own skill, and what the stages make of it. They are never cast: the server adds what they give. */
export default heroes.flatMap((hero) =>
  ["", "·精", "·绝", "·极"].map(
    (suffix, times): Skill<string> => ({
      id: hero.skill + times,
      name: hero.skillName + suffix,
      says: `出战时，${hero.gives[1]}提高${skillBonus(hero, times).value / 100}%`,
      icon: hero.icon,
      rank: hero.quality,
      type: SkillType.Passive,
    }),
  ),
);
