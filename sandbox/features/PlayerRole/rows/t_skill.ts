import { skill } from "../../Battle/skills";
import { heroes, skillBonus } from "../heroes";

/** Each hero's own skill, and what the stages make of it. They are never cast: the server adds what they give. */
export default heroes.flatMap((hero) =>
  ["", "·精", "·绝", "·极"].map((suffix, times) => {
    const words = `出战时，${hero.gives[1]}提高${skillBonus(hero, times).value / 100}%`;
    const row = skill(hero.skill + times, hero.skillName + suffix, hero.quality, hero.icon, words, {
      damage: 0,
    });
    return { ...row, activeSkill: 0, coolDown: 0 };
  }),
);
