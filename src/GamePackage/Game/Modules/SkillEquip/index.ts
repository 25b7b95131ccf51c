import { registerFeature } from "#game";
import { SkillEquipModel } from "./SkillEquipModel";

registerFeature({ models: { SkillEquipModel } });
