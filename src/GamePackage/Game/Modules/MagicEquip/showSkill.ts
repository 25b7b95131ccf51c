/*
 * Fills the skill part of a piece's details, or hides it and returns 0 if the piece has no skill.
 */
import { describeSkill, type GodEquipHole, PathConfiger } from "#game";
import type { Part } from "#uikit";
import { pieceSkill } from "./magicPieces";

const FOOT = 12;

/** Adjusts the height to the text, and returns it. */
export function showSkill(part: Part<"ItemTips/PieceSkill">, piece: GodEquipHole) {
  const { icon, skillTitle, skillDesc } = part.ui;
  const skill = pieceSkill(piece);
  part.visible = Boolean(skill);
  if (!skill) return 0;
  icon.url = PathConfiger.getSkillIcon(skill.icon);
  skillTitle.text = skill.skillName;
  skillDesc.text = describeSkill(skill);
  // Measured after the text is set: a description at y 40 that is 60 high gives 40 + 60 + 12 =
  // 112.
  part.height = skillDesc.y + skillDesc.height + FOOT;
  return part.height;
}
