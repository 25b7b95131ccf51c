import { LayerDepth } from "#core";
import { ModelManager, type TabArgs, tabbedWindowOf } from "#game";
import { type FromTips, returnToTips } from "../MagicEquipNewTipsView";

const TABS = [
  { page: "MagicEquipDisposeBreakDownView", title: "GodEquip_Title1" },
  { page: "MagicEquipDisposeStrengthenView", title: "GodEquip_Title2" },
  { page: "MagicEquipDisposeAdvancedView", title: "GodEquip_Title3" },
] as const;

/** Window with tabs to break down, strengthen and advance magic equipment. */
export class MagicEquipDisposeMainView extends tabbedWindowOf("MagicEquip/MagicEquipDisposeMainView") {
  declare _args: TabArgs & FromTips;
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: this["_args"]) {
    args.viewData = TABS;
  }

  override closeView() {
    super.closeView();
    returnToTips(this._args);
  }

  /**
   * Updates the red dots for magic equipment when this window closes, because they don't follow changes of the bag
   * while the window is open.
   */
  override _exit() {
    ModelManager.MagicEquipModel.redCheck();
  }
}
