/*
 * Builds the window that holds the pets and the wiki as tabs; `init` hands it the tab list through
 * its arguments.
 */
import { ModuleId, type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { title: "pet_tab0", page: "PetMainView", mid: ModuleId.Pet.id, red: "M_Pet" },
  { title: "pet_tab1", page: "WikiView", mid: ModuleId.Wiki.id, red: "M_WIKI" },
] as const;

/** A page of the home screen's navigation bar. */
export class PetMainPageView extends tabbedWindowOf("PlayerRole/PetMainPageView") {
  override _tabBarName = "tabList1";

  override init(args: TabArgs) {
    args.viewData = TABS;
  }
}
