import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ResearchEffectType } from "../../Configs/GameDefType/ResearchEffectType";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { itemEntry } from "../Types/ResEntry";
import { type MineItemType, SHOVEL, TOOLS } from "./groundRules";

// The digging tools, and how many of them the player has. All digging games use the same tools.

export const toolRow = (tool: MineItemType) => DynamicConfigData.t_MineItem[tool];
export const toolEntry = (tool: MineItemType) => itemEntry(toolRow(tool).itemCode, 1);
export const toolOf = (itemCode: number) => TOOLS.find((tool) => toolRow(tool).itemCode === itemCode);

export const toolCount = (tool: MineItemType) =>
  ModelManager.PackModel.getItemsFromAllPackByCode(toolRow(tool).itemCode);

/** The player gets free shovels over time until they have this many. */
export const shovelCap = () =>
  toolRow(SHOVEL).highcore + ModelManager.ResearchModel.getAttrByType(ResearchEffectType.IronAxeLimit);
