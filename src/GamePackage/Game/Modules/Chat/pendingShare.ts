import { ChatTypeI, DynamicConfigData, ModelManager, type SquadRecord } from "#game";
import type { SharedBattle } from "./ChatSending";

/**
 * What the chat was opened to share. It is sent instead of the player's first message; a team invitation to one player
 * is sent at once. Only one field is set, besides `delayList`.
 */
export interface PendingShare {
  shareSkill?: SquadRecord;
  /** Before the skills in `shareSkill` are first cast, in ms. */
  delayList?: number[];
  sharePet?: SquadRecord;
  shareFish?: object;
  shareTeam?: { copyType: number; level: number; serverId: number; playerId: number };
  shareBattle?: SharedBattle;
  shareParking?: { belongPlayerId: number; pos: number };
}

export const isSharing = (pending: PendingShare) => !!postFunctionFor(pending, 0, ChatTypeI.World, 0);

export function postFunctionFor(
  pending: PendingShare,
  playerId: number,
  channel: ChatTypeI,
  serverId: number,
) {
  const { shareSkill, delayList, sharePet, shareFish, shareTeam, shareBattle, shareParking } = pending;
  const { ChatModel } = ModelManager;
  const { skill_share_desc11 } = DynamicConfigData.Desc;
  if (shareSkill)
    return () => ChatModel.SendShareSkillMessage(playerId, channel, serverId, shareSkill, delayList);
  if (sharePet) return () => ChatModel.SendSharePetMessage(playerId, channel, serverId, sharePet);
  if (shareFish)
    return () => ChatModel.SendShareFishMessage(playerId, channel, serverId, shareFish, skill_share_desc11);
  if (shareTeam) return () => ChatModel.SendShareTeamMessage(playerId, channel, serverId, shareTeam);
  if (shareBattle) return () => ChatModel.SendBattleShareMessage(playerId, channel, serverId, shareBattle);
  if (shareParking) return () => ChatModel.SendParkingHelpMessage(playerId, channel, serverId, shareParking);
  return undefined;
}
