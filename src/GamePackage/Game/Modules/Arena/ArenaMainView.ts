/*
 * Hosts the arena pages as tabs and decides which one is shown. `init` chooses the page for a new
 * window and `_onUIShowAgain` for one that is shown again; both translate a module id into a page
 * through `TABS`.
 */
import { ModuleId, type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { page: "SingleArenaView", mid: ModuleId.SingleArena.id, red: "V_SingleArena", title: "arena_tab0" },
  {
    page: "CrossQualifyingView",
    mid: ModuleId.CrossQualifying.id,
    red: "V_CrossQualify",
    title: "arena_tab1",
  },
] as const;

/**
 * Gives undefined for an unknown or missing id, so that callers can fall back with `??`.
 */
const pageOf = (moduleId?: number) => TABS.find(({ mid }) => mid === moduleId)?.page;

/** Two tabs: the arena of the player's own server, and the contest between servers. */
export class ArenaMainView extends tabbedWindowOf("Arena/ArenaMainView") {
  declare _args: TabArgs & { actData?: { showContent?: { moduleOpen?: number } }; moduleId?: number };
  override _tabBarName = "tabList1";

  override init(args: this["_args"]) {
    args.viewData = TABS;
    // The activity's module wins over the requested page; the first tab is the last resort.
    args.page = pageOf(args.actData?.showContent?.moduleOpen) ?? args.page ?? TABS[0].page;
  }

  override _initUI() {
    this.ui.btn_close.addClickListener(() => this.closeView());
  }

  override _onUIShowAgain(args: this["_args"]) {
    super._onUIShowAgain({ ...args, page: pageOf(args.moduleId) ?? args.page });
  }
}
