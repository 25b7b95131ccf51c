/*
 * Combines summons, gifts and shops as tabs of one window. `init` chooses the first page, and
 * `_onUIShowAgain` passes later arguments on to the tab they ask for.
 */
import { Dispatcher } from "#core";
import {
  type ActivityType,
  ModuleId,
  ModuleUtil,
  RedManager,
  type SummonType,
  type TabArgs,
  tabbedWindowOf,
  ViewGroup,
} from "#game";
import { SDKUtil } from "#login";

/**
 * The order matters: `defaultPage` searches it from both ends, and the first entry is the only tab
 * during an iOS review.
 */
const TABS = [
  { page: "SummonView", mid: ModuleId.Summon.id, red: "AD_SUMMON", title: "SummonMain_title1" },
  { page: "GiftView", mid: ModuleId.Shop.id, red: "V_ACTIVITY_6", title: "SummonMain_title2" },
  { page: "LimitGiftView", mid: ModuleId.GiftWeek.id, red: "V_GIFT_WEEK", title: "SummonMain_title4" },
  { page: "ShopView", mid: ModuleId.Recharge.id, red: "", title: "SummonMain_title3" },
] as const;

const isOpen = ({ mid }: { mid: number }) => ModuleUtil.isOpen(mid);

/** The home screen's page with summons and shops. */
export class SummonMainView extends tabbedWindowOf("Summon/SummonMainView") {
  declare _args: TabArgs & { type?: SummonType | ActivityType };
  override _closeViewType = 1 as const;
  private readonly shownTabs = SDKUtil.isIosReview()
    ? [TABS[0]]
    : TABS.filter(({ page }) => ViewGroup.getClass(page));
  private wasOpenedWithPage = false;

  override init(args: this["_args"]) {
    args.viewData = this.shownTabs;
    this.wasOpenedWithPage = args.page !== undefined;
    args.page = this.shownTabs.find(({ page }) => page === args.page)?.page ?? this.defaultPage();
  }

  override _initFinish() {
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
  }

  override _onUIShowAgain(args: this["_args"]) {
    // Must be read before the call to `super`, which may change the tab.
    const shown = this.pageOf("viewCtrl");
    super._onUIShowAgain(args);
    if (args.page === undefined) this.openNorMal();
    // Pass the arguments on to a new tab, too: they say which kind of summon or shop it shows.
    const page = this.ctlView[args.page ?? ""] ?? this.incompleteView[args.page ?? ""];
    if (args.page !== shown) page?.whenBuilt(() => page._onUIShowAgain(args));
    this.module_open();
    Dispatcher.dispatchEvent("view_open", this);
  }

  override openPage({ page }: TabArgs) {
    if (this.shownTabs.some((tab) => tab.page === page)) super.openPage({ page });
  }

  override openNorMal() {
    // A window first opened for a certain page stays on its current tab when shown again without
    // one.
    if (!this.wasOpenedWithPage) this._setPage(this.defaultPage());
    return false;
  }

  private defaultPage() {
    const tabs = this.shownTabs;
    // Red dots are searched from the right: with dots on SummonView and GiftView, GiftView opens.
    // Without dots it is the first tab whose module is open, or else simply the first.
    return (tabs.findLast(({ red }) => RedManager.getTips(red)) ?? tabs.find(isOpen) ?? tabs[0]).page;
  }
}
