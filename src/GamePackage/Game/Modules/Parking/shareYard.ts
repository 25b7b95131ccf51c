/*
 * Links a chat message about a parking place to that place. The message's parameters name a player
 * and a position, and a tap on the row requests that player's yard afresh. The reply decides what
 * opens, so the window fits the place as it is at the tap, not as it was when the message was
 * written.
 */
import { ViewManager } from "#core";
import { type ChatMessage, DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import type { Part } from "#uikit";
import { mayCollect } from "./ParkingMap";

interface SharedPlace {
  playerId: number;
  pos: number;
}

/** A place of a yard for which somebody wants help. */
export function readPlace({ shareParams = [] }: ChatMessage): SharedPlace | undefined {
  const [playerId, pos] = shareParams;
  // A position of 0 counts as missing, just like an absent parameter.
  return playerId && pos ? { playerId, pos } : undefined;
}

export function drawPlace(row: Part<"Chat/com_parkingShareLeft">, place: SharedPlace) {
  row.ui.btn_item.addClickListener(() => lookAt(place));
}

function lookAt({ playerId, pos }: SharedPlace) {
  if (!ModuleUtil.moduleOpen(ModuleId.Parking.id)) return;
  const { ParkingModel, PlayerModel } = ModelManager;
  // Whether the player is tired stands in their own yard.
  if (playerId !== PlayerModel.userid) ParkingModel.refreshMyParking();
  ParkingModel.reqYard(playerId, ({ miniPlayer: belongMiniPlayer, parking }) => {
    const data = parking[pos];
    // The place may have become empty since the message was sent.
    if (!data?.playerId) return RollTips.show(DynamicConfigData.Desc.Parking_tips13);
    if (mayCollect(data, belongMiniPlayer)) ViewManager.open("ParkingIncomeView", { belongMiniPlayer, data });
    else ViewManager.open("ParkingPosPreView", { belongMiniPlayer, data, isChat: true });
  });
}
