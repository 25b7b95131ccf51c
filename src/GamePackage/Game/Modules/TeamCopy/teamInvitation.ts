/*
 * Reads a team invitation from a chat message and draws it as a row that joins the team when
 * clicked.
 */
import { StringUtil } from "#core";
import { type ChatMessage, CopyType, DynamicConfigData, ModelManager, ModuleId, ModuleUtil } from "#game";
import type { Part } from "#uikit";

type Invitation = Requests["Team_Join"]["request"];

/**
 * The values have a fixed order: copy type, level, server, player. A message of another copy type,
 * or without a usable player id, gives undefined.
 */
export function readInvitation({ exInfo = [] }: ChatMessage): Invitation | undefined {
  const [copyType, level, serverId, playerId] = exInfo.map(({ data }) => Number(data));
  return copyType === CopyType.TeamTD && playerId ? { copyType, level, serverId, playerId } : undefined;
}

export function drawInvitation(
  { ui: { btn_item } }: Part<"Chat/com_teamHelpShareLeft">,
  invitation: Invitation,
) {
  const { Desc, t_CopyConst } = DynamicConfigData;
  const { copyType, level, playerId } = invitation;
  btn_item.ui.txt_desc.text = StringUtil.format(Desc.Team_Copy_Share_Desc, t_CopyConst[copyType].name, level);
  btn_item.addClickListener(() => {
    const { CopyModel, PlayerModel, TeamCopyModel } = ModelManager;
    // Clicking one's own invitation does nothing, nor does clicking before the module is open.
    if (playerId === PlayerModel.userid || !ModuleUtil.moduleOpen(ModuleId.Copy_5.id)) return;
    if (CopyModel.requireTicket(copyType)) TeamCopyModel.reqJoin(invitation);
  });
}
