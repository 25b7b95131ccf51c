/*
 * Shows a guild member's request for help as a chat row with a help button. `readHelp` turns a
 * message into a request, or into undefined if it can't be drawn, and `drawHelp` fills the row and
 * answers taps through GuildModel.
 */
import { type ChatMessage, DynamicConfigData, ModelManager, RollTips } from "#game";
import type { Part } from "#uikit";
import { upgradeNameOf } from "./donateAndHelpViews";
import { type HelpRequest, requestOf } from "./GuildHelpModel";

export function readHelp(message: ChatMessage): HelpRequest | undefined {
  const request = requestOf(message);
  // An id without a row in `t_FactionHelp` gives undefined, so `drawHelp` can read the table
  // without checking.
  return DynamicConfigData.t_FactionHelp[request[0]] && request;
}

export function drawHelp({ ui }: Part<"Chat/com_guildHelpShareLeft">, request: HelpRequest) {
  const { GuildModel: model, PlayerModel } = ModelManager;
  const { img, txt_what, btn_help } = ui.com.ui;
  const { guild_help_tip2, guild_help_tip3 } = DynamicConfigData.Desc;
  const [helpId, level, playerId] = request;
  // A function, because the answer changes while the row is shown: it is asked when drawing, on
  // each tap and again after helping.
  const isDone = () => model.hasHelpComplete(playerId, helpId, level);
  const show = () => {
    btn_help.grayed = isDone();
  };
  img.url = DynamicConfigData.t_FactionHelp[helpId].filePath2;
  txt_what.text = upgradeNameOf(helpId);
  show();
  // A finished request is reported before the player's own is recognised, so tapping one's own
  // finished request gives the first tip. Only other players' open requests are sent.
  btn_help.addClickListener(() => {
    if (isDone()) RollTips.show(guild_help_tip2);
    else if (playerId === PlayerModel.userid) RollTips.show(guild_help_tip3);
    else model.reqHelp([request], show);
  });
}
