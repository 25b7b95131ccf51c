import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { duplicatesToLevelUp, oneTo, ownedBonus, ROSTER_LEVELS } from "../../../balance";
import { table } from "../../../table";
import { equipSkills } from "../../Battle/skills/equippableSkills";

/**
 * Every owned skill gives an attribute bonus, equipped or not. The row sets the bonus on attack; the server adds the
 * same on hit points.
 */
export default table({
  key: "id",
  refers: { itemId: "t_item", skill: "t_skill" },
  rows: equipSkills.map(({ id, item, skill, quality }) => ({
    id,
    itemId: item,
    skill,
    quality,
    noProfession: 0,
    sort: id,
    ownSkill: [{ id: FightAttrType.attackPercent, value: ownedBonus.skills(quality).first }],
    ownSkillLevel: [{ value: ownedBonus.skills(quality).step }],
    ownSkillPara: 0,
    specialSign: "",
  })),
});

export const t_SkillEquipLevel = table({
  key: "level",
  rows: oneTo(ROSTER_LEVELS.skills - 1).map((level) => ({ level, cost: duplicatesToLevelUp(level) })),
});
