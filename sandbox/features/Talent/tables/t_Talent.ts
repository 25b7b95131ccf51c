/*
 * Builds the talent tables from two descriptions, one for the main meridians paid with stamina and
 * one for the extra meridians paid with essence. `talentTables` turns both into the trees and the
 * single talents, and a third table holds the price of a reset.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  BREAKTHROUGH_SHARE,
  DIAMOND_PRICES,
  SECONDARY_ATTRIBUTES,
  TALENT_SHARE,
  upgradeSteps,
} from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { talentTables } from "../buildTalentTables";

const {
  attackPercent,
  hpPercent,
  defenseAcc,
  crit,
  critDamage,
  dodge,
  hit,
  hurtAdd,
  hurtReduce,
  bossDamage,
  skillAddHurt,
  petDamageAdd,
} = FightAttrType;

const MAIN_MERIDIANS = [
  "手太阴",
  "手阳明",
  "足阳明",
  "足太阴",
  "手少阴",
  "手太阳",
  "足太阳",
  "足少阴",
  "手厥阴",
  "手少阳",
  "足少阳",
  "足厥阴",
];
const EXTRA_MERIDIANS = ["任脉", "督脉", "冲脉", "带脉", "阴跷", "阳跷", "阴维", "阳维"];

/**
 * The number of steps follows from the list of names: 12 main meridians ask for 13 steps, 8 extra
 * ones for 9. A longer list therefore changes the costs too. Each entry of `floors` holds the
 * attributes to choose from, with a value where one is set here.
 */
const { trees, talents } = talentTables([
  {
    paidWith: "stamina",
    meridians: MAIN_MERIDIANS,
    steps: upgradeSteps("talents", MAIN_MERIDIANS.length + 1, "stamina", { spends: TALENT_SHARE }),
    floors: [
      [[attackPercent]],
      [[hpPercent], [defenseAcc, SECONDARY_ATTRIBUTES.talent.defenseAcc]],
      [
        [crit, SECONDARY_ATTRIBUTES.talent.crit],
        [dodge, SECONDARY_ATTRIBUTES.talent.dodge],
        [hit, SECONDARY_ATTRIBUTES.talent.hit],
      ],
    ],
  },
  {
    paidWith: "essence",
    meridians: EXTRA_MERIDIANS,
    steps: upgradeSteps("highTalents", EXTRA_MERIDIANS.length + 1, "essence", {
      spends: 1 - BREAKTHROUGH_SHARE,
    }),
    floors: [
      [[hurtAdd, SECONDARY_ATTRIBUTES.talent.hurtAdd]],
      [
        [critDamage, SECONDARY_ATTRIBUTES.talent.critDamage],
        [hurtReduce, SECONDARY_ATTRIBUTES.talent.hurtReduce],
      ],
      [
        [skillAddHurt, SECONDARY_ATTRIBUTES.talent.skillAddHurt],
        [bossDamage, SECONDARY_ATTRIBUTES.talent.bossDamage],
        [petDamageAdd, SECONDARY_ATTRIBUTES.talent.petDamageAdd],
      ],
    ],
  },
]);

export const t_Talent = trees;

export const t_TalentAttr = table({ key: "talentId", rows: talents });

/**
 * The reset fee is read from row 0, so that id must stay.
 */
export const t_TalentConst = table({
  key: "id",
  rows: [{ id: 0, resetCost: [amountOf("diamonds", DIAMOND_PRICES.talentReset)] }],
});
