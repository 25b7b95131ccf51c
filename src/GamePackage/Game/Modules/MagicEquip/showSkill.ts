import { describeSkill, type GodEquipHole, PathConfiger } from "#game";
import type { Part } from "#uikit";
import { pieceSkill } from "./magicEquipmentInfo";

const FOOT = 12;

/**
 * Shows the skill of a piece of magic equipment, if it has one, and adjusts the height to the text. Returns the height.
 */
export function showSkill(part: Part<"ItemTips/PieceSkill">, piece: GodEquipHole) {
  const { icon, skillTitle, skillDesc } = part.ui;
  const skill = pieceSkill(piece);
  part.visible = Boolean(skill);
  if (!skill) return 0;
  icon.url = PathConfiger.getSkillIcon(skill.icon);
  skillTitle.text = skill.skillName;
  skillDesc.text = describeSkill(skill);
  part.height = skillDesc.y + skillDesc.height + FOOT;
  return part.height;
}
