import { DynamicConfigData, ModuleId, ModuleUtil, RedManager, type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { title: "role_tab0", page: "CareerInfoView", mid: ModuleId.Career.id, red: "M_CAREER" },
  { title: "role_tab1", page: "SkillEquipView", mid: ModuleId.SkillEquip.id, red: "M_SKILL" },
  { title: "role_tab2", page: "ElixirView", mid: ModuleId.ElixirView.id, red: "M_ELIXIR" },
  { title: "role_tab3", page: "PullThroughView", mid: ModuleId.PullThrough.id, red: "M_PULLTHROUGH" },
] as const;

/** For a listener that runs after the window's own one, which may have changed the page. */
const AFTER_TURNING = Symbol("after turning");
/** Px by which the frame is higher up than in windows without the bottom bar. */
const FRAME_SHIFT = 30;

const isOpen = ({ mid }: { mid: number }) => ModuleUtil.isOpen(mid);

export class PlayerMainView extends tabbedWindowOf("PlayerRole/PlayerMainView") {
  declare _args: TabArgs & { moduleId?: number };
  override _tabBarName = "tabList1";

  override init(args: this["_args"]) {
    const open = TABS.filter(isOpen);
    args.viewData = TABS;
    args.page ??= (open.find(({ red }) => RedManager.getTips(red)) ?? open[0] ?? TABS[0]).page;
  }

  override _initUI() {
    this.ui.frame.ui.moneyComp.y += FRAME_SHIFT;
  }

  override onTabBarItemRenderer(index: number) {
    const tab = this.ui.tabList1.getItem(index);
    tab?.addClickListener(() => this.markTab(), AFTER_TURNING);
  }

  override _initFinish() {
    this.markTab();
  }

  override _setPage(page: string | number) {
    super._setPage(page);
    this.markTab();
  }

  /** Pages without a tab, such as `TalentView`, highlight the first tab. */
  private markTab() {
    const shown = this.pageOf("viewCtrl");
    this.ui.frame.text = DynamicConfigData.Desc[shown === "TalentView" ? "talent_title" : "role_title"];
    this.ui.tabList1.selectedIndex = Math.max(
      0,
      TABS.findIndex(({ page }) => page === shown),
    );
  }
}
