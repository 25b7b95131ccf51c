/*
 * Reads a shared fish from a chat message and draws it as a row that opens the fish's details on a
 * tap.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import { BindManager, type ChatMessage, DynamicConfigData, ItemConfiger } from "#game";
import type { Part } from "#uikit";
import type { FishRecord } from "./FishWikiModel";
import { fishPicture, kilosOf } from "./fishDisplay";

/** Undefined if this client doesn't know the fish's kind. */
export function readFish({ exInfo = [] }: ChatMessage): FishRecord | undefined {
  // Without data the record is `{}`, whose missing `fishId` matches no row of the table, so the
  // result is undefined.
  const fish: FishRecord = JSON.parse(exInfo[0]?.data || "{}");
  // The table row is only a check; what is returned is the record from the message.
  return DynamicConfigData.t_Fish[fish.fishId]?.[fish.star] && fish;
}

export function drawFish(row: Part<"Chat/com_fishShareLeft">, fish: FishRecord, message: ChatMessage) {
  const { btn_item } = row.ui;
  btn_item.ui.itemCell.url = fishPicture(fish.fishId);
  btn_item.ui.txt_title.text = ItemConfiger.getItemNameByCode(fish.fishId);
  btn_item.ui.txt_desc.text = StringUtil.format(DynamicConfigData.Desc.FishWiki_Desc1, kilosOf(fish));
  BindManager.bindStarCom(btn_item.ui.list_star1).setData(fish.star);
  btn_item.addClickListener(() =>
    ViewManager.open("FishInfoView", {
      fishId: fish.fishId,
      newInfo: fish,
      isShow: true,
      fromName: message.fromPlayer?.name ?? "",
      depth: LayerDepth.AlertWindow,
    }),
  );
}
