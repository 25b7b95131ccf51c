import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { bonusAttributes } from "../../../attributesFromBalance";
import { oneTo } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { byTwoColumns, table } from "../../../table";
import { TREASURE_SKILLS } from "../../Battle/skills/catalogue";
import { percent, Rule, type SkillDesign } from "../../Battle/skills/designTerms";
import { bonusAtLevel, findPrices, LEVELS, levelPrices, treasures } from "../treasures";

/**
 * Bonus on defence, as a fraction of that on attack and hit points. It is low, because monsters are balanced for a
 * defence with hardly any bonus.
 */
const DEFENSE_PART = 0.2;

/** "%s" replaces the damage of an extra attack, which may grow with the treasure's level. */
function described({ says = "", rule }: SkillDesign) {
  const extraAttack = rule?.[0] === Rule.AfterEveryActiveSkill && rule[1];
  const { damage = 0, growth = 0 } =
    typeof extraAttack === "object" && "damage" in extraAttack ? extraAttack : {};
  return {
    desc: damage ? says.replace(`${damage}%`, "%s%") : says,
    initialDamage: percent(damage),
    upgradeDamage: Math.round(damage * growth),
  };
}

export const t_CollectionSkill = table({
  key: "id",
  refers: { itemId: "t_item", skill: "t_skill" },
  rows: treasures.map(({ id, item, mainType, kind, skill }) => ({
    id,
    itemId: item,
    name: skill.name,
    skill: skill.id,
    ...described(skill),
    MainType: mainType,
    MainTypeName: kind,
    maxLevel: LEVELS,
  })),
});

export const t_CollectionUpdata = byTwoColumns(
  TREASURE_SKILLS.flatMap(({ mainType }) =>
    oneTo(LEVELS).map((level) => ({
      mainType,
      level,
      cost: level < LEVELS ? [amountOf("oldCoins", levelPrices[level - 1])] : [],
      ownAtt: [
        ...bonusAttributes(bonusAtLevel(level)),
        { id: FightAttrType.defenseAcc, value: Math.round(DEFENSE_PART * bonusAtLevel(level)) },
      ],
    })),
  ),
  "mainType",
  "level",
);

export const t_CollectionWeight = table({
  key: "id",
  rows: findPrices.map((price, i) => ({ id: i + 1, cost: [amountOf("oldCoins", price)] })),
});
