import { DynamicConfigData, ModuleId, ModuleUtil, type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { title: "pet_tab0", page: "PetMainView", mid: ModuleId.Pet.id, red: "M_Pet" },
  { title: "pet_tab1", page: "WikiView", mid: ModuleId.Wiki.id, red: "M_WIKI" },
] as const;

/** The second page of the bar: the pets, and the handbook beside them. */
export class PetMainPageView extends tabbedWindowOf("PlayerRole/PetMainPageView") {
  override _tabBarName = "tabList1";

  override init(args: TabArgs) {
    args.viewData = TABS.map(({ title, ...tab }) => ({
      ...tab,
      btData: { title: DynamicConfigData.Desc[title] },
    }));
  }

  override _initFinish() {
    this.module_open();
  }

  module_open() {
    for (const [index, { mid }] of TABS.entries())
      this.ui.tabList1.getItem(index)?.turn({ lock: ModuleUtil.moduleOpen(mid, false) ? "open" : "locked" });
  }
}
