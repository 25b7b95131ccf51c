/*
 * Hosts three pages as tabs of one pop-up window. Closing it passes its arguments on to
 * returnToTips, so a player who came from a piece's details can get back there.
 */
import { LayerDepth } from "#core";
import { ModelManager, type TabArgs, tabbedWindowOf } from "#game";
import { type FromTips, returnToTips } from "../MagicEquipNewTipsView";

const TABS = [
  { page: "MagicEquipDisposeBreakDownView", title: "GodEquip_Title1" },
  { page: "MagicEquipDisposeStrengthenView", title: "GodEquip_Title2" },
  { page: "MagicEquipDisposeAdvancedView", title: "GodEquip_Title3" },
] as const;

export class MagicEquipDisposeMainView extends tabbedWindowOf("MagicEquip/MagicEquipDisposeMainView") {
  declare _args: TabArgs & FromTips;
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: this["_args"]) {
    // Writes the tabs into the caller's own object, so an args object has to be passed.
    args.viewData = TABS;
  }

  override closeView() {
    super.closeView();
    returnToTips(this._args);
  }

  /** While this window is open, the red dots may miss changes of the bag. */
  override _exit() {
    ModelManager.MagicEquipModel.redCheck();
  }
}
