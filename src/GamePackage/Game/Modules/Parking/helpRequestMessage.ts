/*
 * Turns a chat message that shares a parking place into a button leading to that place. readPlace
 * checks the message, drawPlace ties the row to the result, and a tap reloads the yard before
 * choosing a window, since the mount may have left after the message was sent.
 */
import { ViewManager } from "#core";
import { type ChatMessage, DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import type { Part } from "#uikit";
import { mayCollect } from "./ParkingCell";

interface SharedPlace {
  playerId: number;
  pos: number;
}

export function readPlace({ shareParams = [] }: ChatMessage): SharedPlace | undefined {
  // The sender's order is owner first, then position. A missing or zero value makes the message
  // unusable, and undefined is returned.
  const [playerId, pos] = shareParams;
  return playerId && pos ? { playerId, pos } : undefined;
}

export function drawPlace(row: Part<"Chat/com_parkingShareLeft">, place: SharedPlace) {
  row.ui.btn_item.addClickListener(() => lookAt(place));
}

function lookAt({ playerId, pos }: SharedPlace) {
  if (!ModuleUtil.moduleOpen(ModuleId.Parking.id)) return;
  const { ParkingModel, PlayerModel } = ModelManager;
  // Needed for the window's warning that earlier robberies have weakened the player.
  if (playerId !== PlayerModel.userid) ParkingModel.refreshMyParking();
  ParkingModel.reload(playerId, ({ miniPlayer: belongMiniPlayer, parking }) => {
    const data = parking[pos];
    if (!data?.playerId) return RollTips.show(DynamicConfigData.Desc.Parking_tips13);
    // A stay from which the player may collect opens the income window; any other opens the window
    // for robbing.
    const isOwn = mayCollect(data, belongMiniPlayer);
    const view = isOwn ? "ParkingIncomeView" : "ParkingPosPreView";
    // The window may still be open under the chat and show another mount.
    ViewManager.close(view);
    ViewManager.open(view, { belongMiniPlayer, data, isChat: !isOwn });
  });
}
