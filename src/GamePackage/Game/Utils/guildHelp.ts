import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { GuildHelpType } from "../../Configs/GameDefType";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RollTips } from "../UI/RollTips";

/** Whether the player can ask the guild to speed something up: they are in a guild and haven't asked for it yet. */
export const canAskGuild = (kind: GuildHelpType, level: number) =>
  ModelManager.GuildModel.guildHave && !ModelManager.GuildModel.hasRequestHelp(kind, level);

/**
 * Asks the guild to speed up an upgrade (of the furnace, in the research or in the herb garden), or tells the player
 * why that isn't possible.
 */
export function askGuild(kind: GuildHelpType, level: number, onAsked: () => void) {
  const { GuildModel } = ModelManager;
  const { guild_tips34, guild_help_record } = DynamicConfigData.Desc;
  if (!GuildModel.guildHave) RollTips.show(guild_tips34);
  else if (GuildModel.hasRequestHelp(kind, level)) RollTips.show(guild_help_record);
  else GuildModel.sendHelp(kind, level, onAsked);
}
