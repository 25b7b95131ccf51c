/*
 * A window with tabs for treasures and the wiki that can choose its opening page by their red
 * dots.
 */
import { ModuleId, RedManager, type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { title: "collection_tab0", page: "CollectionView", mid: ModuleId.Collection.id, red: "M_Collection" },
  { title: "collection_tab1", page: "WikiView", mid: ModuleId.Wiki.id, red: "M_WIKI" },
] as const;

export class CollectionMainView extends tabbedWindowOf("Collection/CollectionMainView") {
  override init(args: TabArgs) {
    args.viewData = TABS;
    // With dots on both, the treasures keep precedence.
    if (RedManager.getTips("M_WIKI") && !RedManager.getTips("M_Collection")) args.page = "WikiView";
  }
}
