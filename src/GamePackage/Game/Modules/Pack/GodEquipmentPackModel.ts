import { ViewManager } from "#core";
import { type ItemBase, ModuleId, ModuleUtil, type UpdateCode } from "#game";
import { PackBaseModel } from "./PackBaseModel";

/** A piece that has arrived, as if it were in its slot. */
export interface GodEquipCandidate {
  /** The slot. */
  type: number;
  strengthenLv?: number;
  wearItemId?: number;
  itemData: ItemBase;
}

const isDisposing = () => ViewManager.isShow("MagicEquipDisposeMainView");

/** The magic equipment that isn't worn. What arrives is held against the worn piece, one at a time. */
export class GodEquipmentPackModel extends PackBaseModel {
  /** Pieces that came while another was being compared, the newest last. */
  private candidates: GodEquipCandidate[] = [];

  override redCheck() {
    // AWAITS MagicEquipModel: its redCheck() goes here, unless its firstRedCheck is set or isDisposing()
  }

  override increateItem(item: ItemBase, reason?: UpdateCode) {
    const change = super.increateItem(item, reason);
    if (!isDisposing() && ModuleUtil.moduleOpen(ModuleId.GodEquip.id, false))
      this.offer({ type: item.geteEfect() ?? 0, itemData: item });
    return change;
  }

  /** Summons bring many pieces, so there only the better ones are worth a look. */
  private offer(candidate: GodEquipCandidate) {
    const isSummoning = ViewManager.isShow("SummonMainView");
    if (isSummoning && ViewManager.isShow("MagicEquipComparisonView")) this.candidates.push(candidate);
    else if (!isSummoning || isBetter(candidate))
      ViewManager.open("MagicEquipComparisonView", { equipTempData: candidate });
  }

  getItemlistByType(slot: number) {
    return [...this.getPackItems().values()].filter((item) => item.geteEfect() === slot);
  }

  /** Takes the newest waiting piece that still beats the worn one. */
  getTempIncreateHoleData() {
    this.candidates = this.candidates.filter(isBetter);
    return this.candidates.pop();
  }
}

function isBetter(_candidate: GodEquipCandidate) {
  // AWAITS MagicEquipModel: its checkEquipBetter(candidate) answers here
  return true;
}
