import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { itemEntry } from "../Types/ResEntry";
import { type MineItemType, SHOVEL, TOOLS } from "./groundRules";

// All digging games use the same tools.

export const toolRow = (tool: MineItemType) => DynamicConfigData.t_MineItem[tool];
export const toolEntry = (tool: MineItemType) => itemEntry(toolRow(tool).itemCode, 1);
export const toolOf = (itemCode: number) => TOOLS.find((tool) => toolRow(tool).itemCode === itemCode);

export const toolCount = (tool: MineItemType) =>
  ModelManager.PackModel.getItemsFromAllPackByCode(toolRow(tool).itemCode);

/** Features add theirs in their `index.ts`. */
export const shovelBonuses: (() => number)[] = [];

/** The player gets free shovels over time until they have this many. */
export const shovelCap = () => shovelBonuses.reduce((sum, bonus) => sum + bonus(), toolRow(SHOVEL).highcore);
