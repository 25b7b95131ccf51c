import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { table } from "../../../table";
import { equipSkills } from "../scrolls";

/**
 * Owning a skill strengthens the player, worn or not; all give the same attribute, and the server as much life. With
 * the tickets of a player on time they come to about `bonusOf("skills", chapter)`.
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
    ownSkill: [{ id: FightAttrType.attackPercent, value: 20 * quality }],
    ownSkillLevel: [{ value: 4 * quality }],
    ownSkillPara: 0,
    specialSign: "",
  })),
});

const LEVELS = 100;

/** Fragments for the next level: two at first, one more every other level. */
export const t_SkillEquipLevel = table({
  key: "level",
  rows: Array.from({ length: LEVELS - 1 }, (_, i) => ({ level: i + 1, cost: 2 + Math.floor(i / 2) })),
});
