/*
 * Fills a reward's cell at once, but leaves its animation to the returned function, so that the
 * caller decides when the cell pops up.
 */
import type { Part } from "#uikit";
import { BindManager } from "../../FMVC/Core/BindManager";
import { magicPieceOf } from "../../Types/GodEquipHole";
import { ColorUtil } from "../../Utils/ColorUtil";
import { flashQuality, playEffect } from "../effectsAndFigures";
import { entryName, entryQuality, keptAmount, type RewardEntry } from "./rewardEntries";

/** Returns a function that makes the cell pop up. */
export function showRewardCell(cell: Part<"UIPublic_Window/AwardShowCell">, entry: RewardEntry) {
  const { itemCell, magicCell, txt_name, effectLoaderUp, effectLoaderDown } = cell.ui;
  const quality = entryQuality(entry);
  const kept = keptAmount(entry);
  // A kept amount is not usable yet, so it neither shines nor flashes, however high its quality.
  const shines = !kept && quality >= ColorUtil.Item_StartEffect;
  const piece = magicPieceOf(entry);
  itemCell.visible = !piece;
  magicCell.visible = Boolean(piece);
  const item = piece ? BindManager.bindMagicEquipItemCell(magicCell) : BindManager.bindItemCell(itemCell);
  item.setColorEffectShow(false);
  // With `amount` 0 and `amountEx` 30, the cell gets a copy with amount 30 and is greyed below.
  // The caller's entry stays unchanged.
  if ("setEntry" in item) item.setEntry(kept ? { ...entry, amount: kept } : entry);
  else item.setWearData(piece);
  itemCell.grayed = kept > 0;
  txt_name.text = entryName(entry);
  cell.setPages({ colorCtrl: shines ? "shining" : "plain" });
  // The quality selects the animation: 5 plays "k5".
  if (shines) playEffect(effectLoaderDown, "Spine/UI/shouchong_texiao", `k${quality}`, true);
  effectLoaderUp.visible = false;
  return () => {
    cell.play("t0");
    if (!kept) flashQuality(effectLoaderUp, quality);
  };
}
