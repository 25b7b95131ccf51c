import { type Skill, SkillType } from "../../Battle/skills/designTerms";
import { helperSkillId, heroes, skillBonus } from "../heroes";

/** For assisting in a duel: percent and seconds. */
const HELP = { damage: 150, coolDown: 10 };

/** With the stronger versions for higher stages. They are never cast: the server adds their bonuses. */
const own = heroes.flatMap((hero) =>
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

const helps = heroes.map((hero): Skill<string> => {
  const [name, look] = hero.helps;
  const says = `助战时冲上前去，造成${HELP.damage}%攻击的伤害`;
  return { id: helperSkillId(hero), name, says, icon: hero.icon, rank: hero.quality, look, ...HELP };
});

export default [...own, ...helps];
