import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { MERIT_FOR_SCIENCE, upgradeSteps } from "../../../balance";
import { table } from "../../../table";
import { talentTables } from "../../Talent/buildTalentTables";

const { attackPercent, hpPercent, defenseAcc, resistCrit } = FightAttrType;

const VOLUMES = [
  "卷一",
  "卷二",
  "卷三",
  "卷四",
  "卷五",
  "卷六",
  "卷七",
  "卷八",
  "卷九",
  "卷十",
  "卷十一",
  "卷十二",
];
const SECRETS = ["残页", "拓本", "抄本", "注本", "校本", "善本", "孤本", "真本"];
/** `share`: of the bonus that is planned for this attribute in one volume (a section of the tree). */
const part = (attribute: FightAttrType, share: number): [FightAttrType, { share: number }] => [
  attribute,
  { share },
];
/**
 * Per level of a talent, in ten-thousandths. All defense talents together add less than a tenth to a hero's defense.
 */
const GUARD = { defense: 12, composure: 5 };

const { trees, talents } = talentTables([
  {
    paidWith: "merit",
    meridians: VOLUMES,
    steps: upgradeSteps("guild", VOLUMES.length + 1, "merit", { spends: MERIT_FOR_SCIENCE }),
    floors: [
      [part(attackPercent, 0.4)],
      [part(hpPercent, 0.5), part(attackPercent, 0.3)],
      [part(hpPercent, 0.25), part(attackPercent, 0.3), part(hpPercent, 0.25)],
    ],
  },
  {
    paidWith: "manuals",
    meridians: SECRETS,
    steps: upgradeSteps("highScience", SECRETS.length + 1, "manuals"),
    floors: [
      [[defenseAcc, GUARD.defense]],
      [
        [resistCrit, GUARD.composure],
        [defenseAcc, GUARD.defense],
      ],
    ],
  },
]);

export const t_FactionGift = trees;

export const t_FactionGiftAtt = table({ key: "talentId", rows: talents });
