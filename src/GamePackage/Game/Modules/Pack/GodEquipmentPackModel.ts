import { ViewManager } from "#core";
import { type GodEquipHole, holeOf, type ItemBase, ModuleId, ModuleUtil, UpdateCode } from "#game";
import { PackBaseModel } from "./PackBaseModel";

const isDisposing = () => ViewManager.isShow("MagicEquipDisposeMainView");

/** Magic equipment that isn't worn. New pieces are compared with the worn one, one at a time. */
export class GodEquipmentPackModel extends PackBaseModel {
  /** Waiting to be compared, newest last. */
  private candidates: GodEquipHole[] = [];

  /** Better than the worn piece, and can be worn. Set by `MagicEquipModel`. */
  isAdvised = (_piece: GodEquipHole) => false;

  override increateItem(item: ItemBase, reason?: UpdateCode) {
    const change = super.increateItem(item, reason);
    const isTakenOff = reason === UpdateCode.GodEquip_Wear || reason === UpdateCode.GodEquip_UnWear;
    const isNews = !isTakenOff && !isDisposing();
    if (isNews && ModuleUtil.isOpen(ModuleId.GodEquip.id)) this.offer(holeOf(item), reason);
    return change;
  }

  /** Summons give many pieces, so of those only advised ones are offered. */
  private offer(candidate: GodEquipHole, reason?: UpdateCode) {
    const isSummoning = ViewManager.isShow("SummonMainView");
    const isResult = reason === UpdateCode.Summon_Summon || reason === UpdateCode.Summon_AdvertSummon;
    if (isResult || (isSummoning && ViewManager.isShow("MagicEquipComparisonView")))
      this.candidates.push(candidate);
    else if (!isSummoning || this.isAdvised(candidate))
      ViewManager.open("MagicEquipComparisonView", { equipTempData: candidate });
  }

  getItemlistByType(slot: number) {
    return [...this.getPackItems().values()].filter((item) => item.geteEfect() === slot);
  }

  offerNext() {
    const equipTempData = this.getTempIncreateHoleData();
    if (equipTempData) ViewManager.open("MagicEquipComparisonView", { equipTempData });
  }

  /** Removes the newest waiting piece that is still advised, and returns it. */
  getTempIncreateHoleData() {
    this.candidates = this.candidates.filter(
      (each) => this.getItemById(each.itemData.getItemId()) && this.isAdvised(each),
    );
    return this.candidates.pop();
  }
}
