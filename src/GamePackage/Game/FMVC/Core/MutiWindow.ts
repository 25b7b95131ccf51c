import { deepCopy, type Steps } from "#core";
import { runSafely } from "#engine";
import {
  KitEvent,
  type StepwiseScreenBuilder,
  type UIButton,
  UIComponent,
  type UIController,
  type UIList,
  type UIObject,
  UIPackage,
} from "#uikit";
import { textOf } from "../../../Configs/DynamicConfigData";
import type { RedKey } from "../../Consts/RedConst";
import { RedManager } from "../../Manager/RedManager";
import { ModuleUtil } from "../../Utils/ModuleUtil";
import { ViewGroup } from "./ViewGroup";
import { Window } from "./Window";

export interface Tab {
  /** By default the tab's own number. */
  page?: string | number;
  title?: keyof Texts;
  /** Id of the module that must be unlocked. */
  mid?: number;
  red?: RedKey | "";
  /** Texts and pictures for the tab's children, by child name. */
  btData?: Record<string, string>;
  /** If this is a picture file, the window doesn't show its usual background. */
  activeBg?: string;
  [setting: string]: unknown;
}

/** The window may also set them itself in `init`. Each page gets a copy. */
export interface TabArgs {
  viewData?: readonly Tab[];
  /** Shown first. */
  page?: string | number;
}

/** `ctrlViewChangeEnter` is called when the player returns to the page. */
type Page = Window & { ctrlViewChangeEnter?(): void; _refresh?(): void };

const TAB_CLICK = 88;
const isPicture = (text: string) => /^ui:\/\/|\.(png|jpg)$/.test(text);

/**
 * Each tab selects a page of the design's page controller. A page that has a view's name is a window of its own: it is
 * created at the first visit and kept until the tabbed window closes.
 */
export class MutiWindow extends Window {
  /** Windows with more arguments declare `TabArgs & { … }`. */
  declare _args: TabArgs;
  _tabBarName = "tabBar";
  viewCtrlName = "viewCtrl";
  _tabBar: UIList | null = null;
  viewCtrl: UIController | null = null;
  /** Parent of the pages. Set it in `_initUI` if it isn't the frame's "contentNode". */
  _pageNode: UIComponent | null = null;
  _tabBarData: readonly Tab[] = [];
  /** Pages created so far, by name. */
  ctlView: Record<string, Page> = {};
  _preIndex = 0;
  _prePage = "0";
  /** True until a page was shown. A window that chooses its first page itself declares this as false. */
  firstLoad = true;
  /** Pages that are still loading, by name. */
  incompleteView: Record<string, Page> = {};

  // For subclasses

  onTabBarItemRenderer(_index: number, _item: UIObject) {}
  _viewChangeCallBack(_index: number) {}
  _initFinish() {}

  // Building

  /** Also builds the page that will most likely be shown first. */
  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    const design = UIPackage.getItemByURL(`${this._packName}/${this._compName}`)?.data;
    const controllers = design?.type === "component" ? design.controllers : undefined;
    const { pages = [], selected = 0 } = controllers?.find(({ name }) => name === this.viewCtrlName) ?? {};
    const { page = selected } = this._args;
    const PageClass = ViewGroup.getClass(typeof page === "string" ? page : pages[page]);
    yield* parts.prepare(UIPackage.getItemByURL(PageClass?.design ?? ""));
  }

  protected override __toInit() {
    const root = this.view!;
    this._tabBar ??= root.getChild<UIList>(this._tabBarName);
    this.viewCtrl ??= root.getController(this.viewCtrlName);
    // A tap on a locked tab must not change the page, so the tab list isn't connected to the page controller.
    if (this._tabBar) this._tabBar.selectionController = "";
    this.viewCtrl?.on(KitEvent.StatusChanged, () => this.onViewControllerChanged());
    this.rememberPage();
    super.__toInit();
    this.setTabBarData(this._args.viewData);
    if (this._args.page !== undefined) this._setPage(this._args.page);
    if (this.firstLoad) {
      this.onViewControllerChanged();
      this.selectTab(this.viewCtrl?.selectedIndex ?? 0);
    }
    this._initFinish();
  }

  setTabBarData(tabs?: readonly Tab[]) {
    if (tabs) this._tabBarData = tabs;
    const bar = this._tabBar;
    if (!bar) return;
    bar.isAsyncInit = false;
    bar.setItemRenderer((index, item: UIButton) => this.renderTab(index, item));
    bar.numItems = tabs?.length || bar.numItems;
    this.module_open();
  }

  module_open() {
    for (const [index, { mid }] of this._tabBarData.entries()) {
      const tab = this._tabBar?.getItem(index);
      const lock = tab instanceof UIComponent && tab.getController("lock");
      if (mid && lock) lock.selectedPage = ModuleUtil.isOpen(mid) ? "open" : "locked";
    }
  }

  private renderTab(index: number, item: UIButton) {
    const tab = this._tabBarData[index];
    const redDot = item.getChild<UIObject>("img_red");
    if (redDot && tab?.red) RedManager.register(tab.red, redDot, tab.mid);
    if (tab?.title) item.text = textOf(tab.title);
    for (const [name, value] of Object.entries(tab?.btData ?? {})) showValue(item.getChild(name), value);
    item.addClickListener(() => this.tabClicked(index), TAB_CLICK);
    this.onTabBarItemRenderer(index, item);
  }

  // Selecting a page

  private tabClicked(index: number) {
    const { page = index, mid } = this._tabBarData[index] ?? {};
    if (mid && !ModuleUtil.moduleOpen(mid)) return this.selectTab(this._preIndex);
    this._preIndex = index;
    this.turnTo(page);
  }

  _setPage(page: string | number) {
    if (!this.view) return;
    this.turnTo(page);
    const tab = this.tabs.findIndex((tab) => typeof page === "string" && tab.page === page);
    this.selectTab(tab >= 0 ? tab : (this.viewCtrl?.selectedIndex ?? 0), tab >= 0);
  }

  override openPage(args: TabArgs) {
    if (args.page !== undefined) this._setPage(args.page);
  }

  /** Selects the first unlocked tab with a red dot, or else the first unlocked one. */
  openNorMal() {
    if (this._args.page !== undefined || this.tabs.length === 0) return false;
    const open = this.tabs.filter((tab) => tab.mid && ModuleUtil.isOpen(tab.mid));
    const tab = open.find(({ red }) => red && RedManager._tipsValue[red]) ?? open[0];
    if (tab) this._preIndex = this.tabs.indexOf(tab);
    this.turnTo(tab?.page ?? this._preIndex);
    this.selectTab(this._preIndex);
    return false;
  }

  onViewControllerChanged() {
    if (!this.view) return;
    this.currentPage?.setVisible(false);
    this.rememberPage();
    this.firstLoad = false;
    const page = this.currentPage;
    if (page) {
      page.setVisible(true);
      page._refreshNeedEffect();
      page.ctrlViewChangeEnter?.();
      this.showMoneyOf(page);
    }
    this._initBg(this.constructor.name);
    if (page) page._refresh?.();
    else if (/View|Window/.test(this._prePage)) this.createPage(this._prePage);
    this._viewChangeCallBack(this._preIndex);
  }

  /** Undefined if the page is a plain part of the design, or still loading. */
  private get currentPage(): Page | undefined {
    return this.ctlView[this._prePage];
  }

  private get tabs(): readonly Tab[] {
    return this._args.viewData ?? [];
  }

  private rememberPage() {
    if (!this.viewCtrl) return;
    this._preIndex = this.viewCtrl.selectedIndex;
    this._prePage = this.viewCtrl.selectedPage;
  }

  private turnTo(page: string | number) {
    if (!this.viewCtrl) return;
    if (typeof page === "string") this.viewCtrl.selectedPage = page;
    else this.viewCtrl.selectedIndex = page;
  }

  private selectTab(index: number, scrollIntoView = false) {
    if (!this._tabBar) return;
    this._tabBar.selectedIndex = index;
    if (scrollIntoView) this._tabBar.scrollToView(index);
  }

  // Creating pages

  private createPage(name: string) {
    const PageClass = ViewGroup.getClass(name);
    if (!PageClass) return console.error(`无法找到${name}界面的信息`);
    // A page that failed to load is closing, and may be created again.
    if (this.incompleteView[name]?._isClosing === false) return;
    const root = this.view!;
    const page = this.node.addComponent(PageClass) as Page;
    page._parentWin = this;
    // The design may already contain the page's component.
    const placed = root.getChild<UIComponent>(name) ?? root.getChild<UIComponent>(`$${name}`);
    if (placed?.resourceURL) page.view = placed;
    this.incompleteView[name] = page;
    const parent = this._pageNode ?? this._frame.getChild<UIComponent>("contentNode") ?? root;
    const args = { ...deepCopy(this._args), parent };
    runSafely(`the page ${name} could not be opened`, () =>
      page.create(name, args, () => this.pageCreated(name, page)),
    );
  }

  private pageCreated(name: string, page: Page) {
    delete this.incompleteView[name];
    this.ctlView[name] = page;
    if (name === this._prePage) this.showMoneyOf(page);
    else page.setVisible(false);
  }

  /** Some pages, such as `GameSettingView`, fill the whole screen. */
  override __fitToScreen() {
    super.__fitToScreen();
    for (const page of Object.values(this.ctlView)) page.__fitToScreen();
  }

  private showMoneyOf(page: Page) {
    this.moneyBar?.setData(page.showMoneyType ?? []);
  }

  // Background

  override _initBg(className: string) {
    const { activeBg = "" } = this.tabs[this._preIndex] ?? {};
    if (!/.\.(png|jpg)/.test(activeBg)) super._initBg(className);
  }

  override setBg(path?: string, isFullPath = false) {
    this.isBgPos = this.currentPage?.isBgPos ?? this.isBgPos;
    super.setBg(path, isFullPath);
  }

  // Showing, hiding and closing

  override _onUIShowAgain(args: TabArgs) {
    for (const page of Object.values(this.ctlView)) {
      page._isActive = true;
      page._isHiding = false;
    }
    this.currentPage?._onUIShowAgain(args);
    this.openPage(args);
  }

  override onHideByView() {
    for (const page of Object.values(this.ctlView)) {
      page._isActive = false;
      page._isHiding = true;
    }
    super.onHideByView();
  }

  protected override __onExit() {
    super.__onExit();
    for (const page of Object.values(this.incompleteView)) {
      page._exit = () => {}; // A page that was never built has nothing to clean up.
      endPage(page);
    }
    for (const page of Object.values(this.ctlView)) endPage(page);
    this.incompleteView = {};
    this.ctlView = {};
  }
}

function endPage(page: Page) {
  page.close();
  page.finishClosing();
}

function showValue(child: UIObject | null, value: string) {
  if (!child || value === undefined) return;
  if (isPicture(value)) child.icon = value;
  else child.text = value;
}
