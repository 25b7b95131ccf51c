import { ViewManager } from "#core";
import {
  type GodEquipHole,
  holeOf,
  type ItemBase,
  ModelManager,
  ModuleId,
  ModuleUtil,
  UpdateCode,
} from "#game";
import { PackBaseModel } from "./PackBaseModel";

const isDisposing = () => ViewManager.isShow("MagicEquipDisposeMainView");
const isAdvised = (candidate: GodEquipHole) => ModelManager.MagicEquipModel.isAdvised(candidate);

/** The magic equipment that isn't worn. What arrives is held against the worn piece, one at a time. */
export class GodEquipmentPackModel extends PackBaseModel {
  /** Pieces that came with a summon or while another was being compared, the newest last. */
  private candidates: GodEquipHole[] = [];

  override redCheck() {
    const model = ModelManager.MagicEquipModel;
    if (!model.firstRedCheck && !isDisposing()) model.redCheck();
  }

  override increateItem(item: ItemBase, reason?: UpdateCode) {
    const change = super.increateItem(item, reason);
    // What the player has just replaced is no news.
    const isNews = reason !== UpdateCode.GodEquip_Wear && !isDisposing();
    if (isNews && ModuleUtil.moduleOpen(ModuleId.GodEquip.id, false)) this.offer(holeOf(item), reason);
    return change;
  }

  /** Summons bring many pieces, so there only the better ones that can be worn are worth a look. */
  private offer(candidate: GodEquipHole, reason?: UpdateCode) {
    const isSummoning = ViewManager.isShow("SummonMainView");
    const isResult = reason === UpdateCode.Summon_Summon || reason === UpdateCode.Summon_AdvertSummon;
    if (isResult || (isSummoning && ViewManager.isShow("MagicEquipComparisonView")))
      this.candidates.push(candidate);
    else if (!isSummoning || isAdvised(candidate))
      ViewManager.open("MagicEquipComparisonView", { equipTempData: candidate });
  }

  getItemlistByType(slot: number) {
    return [...this.getPackItems().values()].filter((item) => item.geteEfect() === slot);
  }

  offerNext() {
    const equipTempData = this.getTempIncreateHoleData();
    if (equipTempData) ViewManager.open("MagicEquipComparisonView", { equipTempData });
  }

  /** Takes the newest waiting piece that is still there, beats the worn one, and can be worn. */
  getTempIncreateHoleData() {
    this.candidates = this.candidates.filter(
      (each) => this.getItemById(each.itemData.getItemId()) && isAdvised(each),
    );
    return this.candidates.pop();
  }
}
