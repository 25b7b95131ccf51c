import { Dispatcher, Scheduler, SoundManager, UISoundType, type View, ViewManager } from "#core";
import {
  BindManager,
  binderOf,
  HomeDot,
  IconFlyUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type RedKey,
} from "#game";
import { SDKUtil } from "#login";
import type { Part, UIComponent } from "#uikit";
import type { MainUIChat } from "./MainUIChat";

declare global {
  interface EventNames {
    /**
     * "copy" opens the dungeon page. Any other value, or none: the player is back on the home screen, which shows the
     * magic equipment if the value is "magicEquip".
     */
    MainUIView_TypeChange: [page?: string];
  }
  interface Binders {
    MainUIBottom: MainUIBottom;
  }
}

interface Page {
  viewName: string;
  /** Id of the module that unlocks the page. */
  mid: number;
  redType: RedKey | "";
  adType?: RedKey;
  /** Other windows that belong to the page: its button is selected while they are open. */
  childView?: string[];
  showsChat?: boolean;
}

const HOME = "MainUIView";

/** In the order of the buttons. The last one is the main screen, which has no button. */
const mainBtnData: Page[] = [
  { viewName: "PlayerMainView", mid: ModuleId.MainPlayer.id, redType: "M_MainPlayer" },
  { viewName: "PetMainPageView", mid: ModuleId.Pet.id, redType: "M_PetPage" },
  {
    viewName: "MainUICopyView",
    mid: ModuleId.Copy.id,
    redType: "M_COPY_MAP",
    adType: "AD_COPY",
    showsChat: true,
  },
  { viewName: "TerritoryView", mid: ModuleId.Territory.id, redType: "M_Territory", showsChat: true },
  {
    viewName: "GuildMainView",
    mid: ModuleId.Guild.id,
    redType: "M_GUILD",
    childView: ["GuildListView"],
    showsChat: true,
  },
  { viewName: "SummonMainView", mid: ModuleId.Shop.id, redType: "M_SHOPMALL" },
  { viewName: HOME, mid: 0, redType: "", showsChat: true },
];
const [COPY, GUILD, MAIN] = [2, 4, 6];
/** Width of the chat strip next to the main task, and if it has the row for itself. */
const STRIP = { beside: 328, alone: 696 };
/** When a button is drawn again, the new tap listener replaces the one with this tag. */
const TAP = 10;

/** There is only one bar: it moves into the page that is in front. */
export class MainUIBottom extends binderOf("MainUI/MainUIBottom") {
  /** Counted from 1; 0 or 7 on the home screen. */
  selectedIndex = 0;
  /** The current page, and the screen that contains the bar. */
  curViewName = "";
  curParentViewName = "";
  uiChat?: MainUIChat;
  private parentLayerNum = 0;

  override _initUI() {
    this.uiChat = BindManager.bindMainUIChat(this.ui.MainUIChat);
    this.ui.list_mainBtns.isAsyncInit = false;
    this.updateButtons();
    this.switchToPage(MAIN);
  }

  updateButtons() {
    this.ui.list_mainBtns.fill(mainBtnData.slice(0, MAIN), (button, page, index) =>
      this.draw(button, page, index),
    );
    this.updateBtnSize();
  }

  private draw(button: Part<"MainUI/PageButton">, { redType, adType, mid }: Page, index: number) {
    BindManager.bindDoubleRed(button.ui.img_red).limitOnHome(HomeDot.Page).setData(redType, adType, mid);
    button.setPages({ view: index, lock: ModuleUtil.isOpen(mid) ? "open" : "locked" });
    if (index === 0) IconFlyUtil.roleBtn = button;
    button.addClickListener(() => this.tap(index), TAP);
  }

  updateBtnSize() {
    for (const [index, button] of this.ui.list_mainBtns.getRows().entries())
      button.setPages({ chooseCtrl: index + 1 === this.selectedIndex ? "yes" : "no" });
    const { showsChat = false } = mainBtnData[this.selectedIndex - 1] ?? mainBtnData[MAIN];
    this.setPages({ chatCtrl: showsChat && !SDKUtil.isVerifyApp() ? "shown" : "hidden" });
  }

  private tap(index: number) {
    if (this.selectedIndex === index + 1 && isLoading(mainBtnData[index])) return;
    for (const view of [ModuleId.Chat.view, mainBtnData[COPY].viewName])
      if (ViewManager.isOpenView(view)) ViewManager.close(view);
    if (this.selectedIndex === index + 1) {
      this.goHome();
      Dispatcher.dispatchEvent("MainUIView_TypeChange", "attr");
      SoundManager.playUISound(UISoundType.Close_View_1);
      return;
    }
    const isOpen = ModuleUtil.moduleOpen(mainBtnData[index].mid);
    if (index === COPY && !isOpen) return;
    if (index === COPY) this.openCopies();
    else if (isOpen) this.switchToPage(index);
    SoundManager.playUISound(UISoundType.Open_View_1);
  }

  /** The dungeon page lies on a layer below the other pages, so those that would cover it are closed first. */
  private openCopies() {
    if (this.curViewName !== HOME)
      for (const view of [this.curViewName, mainBtnData[GUILD].viewName]) ViewManager.close(view);
    this.switchToPage(COPY);
    if (ModelManager.OfferRewardBossModel.hasChangeState()) Dispatcher.dispatchEvent("copy_copyInfoChange");
  }

  private goHome() {
    this.choose(HOME, 0);
    ViewManager.showMainView();
  }

  private choose(viewName: string, selectedIndex: number) {
    this.curViewName = viewName;
    this.selectedIndex = selectedIndex;
    this.updateBtnSize();
  }

  switchToPage(index: number) {
    const before = this.curViewName;
    const { viewName, mid } = mainBtnData[index];
    this.choose(viewName, index + 1);
    if (viewName === before || !mid) return;
    const last = ViewManager.getView(before);
    if (last && !last.inited) ViewManager.close(before);
    // Keep the old page open until the new one has loaded, so that the home screen doesn't appear in between.
    const onOpened = this.whileOpen(() => {
      if (isOf(mainBtnData[index], this.curViewName)) closePagesBut(viewName);
    });
    ModuleUtil.openModule(mid, true, null, onOpened);
  }

  addToWin(screen: UIComponent, layerNum?: number) {
    if (layerNum !== undefined && layerNum < this.parentLayerNum) return;
    const { name } = screen;
    if (!mainBtnData.some((page) => isOf(page, name))) return;
    const place =
      screen.getChild<UIComponent>("bottomBtnBar") ?? screen.getChild<UIComponent>("frame.bottomBtnBar");
    if (!place) return;
    this.curParentViewName = name;
    this.parentLayerNum = layerNum ?? 0;
    // Moving a button while it is touched would lose the tap.
    if (this.view.parent !== place) place.addChild(this.view).setPosition(0, 0);
    this.MainTask_update();
    if (name === HOME) Dispatcher.dispatchEvent("MainUIView_ClickBottom");
  }

  MainTask_update() {
    const isAlone = this.curParentViewName !== HOME || ModelManager.MainTaskModel.isAtTheEnd;
    this.ui.MainUIChat.width = isAlone ? STRIP.alone : STRIP.beside;
  }

  // Pages opened or closed without the buttons

  view_open(_event: string, view: View) {
    if (view._viewName !== HOME) this.selectPageOf(view._viewName);
  }

  view_restore(_event: string, name: string) {
    this.selectPageOf(name);
  }

  private selectPageOf(name: string) {
    const index = mainBtnData.findIndex((page) => isOf(page, name));
    if (index >= 0 && name !== this.curViewName) this.choose(name, index === MAIN ? 0 : index + 1);
  }

  view_close(_event: string, name: string) {
    if (name !== this.curViewName) return;
    Scheduler.scheduleNextFrame(
      this.whileOpen(() => {
        if (name === this.curViewName) this.goHome();
      }),
    );
  }

  MainUIView_TypeChange(_event: string, type?: string) {
    this.switchToPage(type === "copy" ? COPY : MAIN);
  }

  module_open(_event: string, id: number) {
    if (mainBtnData.some(({ mid }) => mid === id)) this.updateButtons();
  }

  MainUIView_delay() {
    this.updateButtons();
  }

  ModuleOpen_CheckFinish() {
    this.updateButtons();
  }

  view_show_action() {
    this.play("t0");
  }
}

const isOf = ({ viewName, childView = [] }: Page, name: string) => [viewName, ...childView].includes(name);

const isLoading = ({ viewName, childView = [] }: Page) =>
  [viewName, ...childView].some((name) => {
    const view = ViewManager.getView(name);
    return view && !view.inited;
  });

function closePagesBut(kept: string) {
  for (const page of mainBtnData.slice(0, MAIN))
    for (const name of [page.viewName, ...(page.childView ?? [])])
      if (!isOf(page, kept) && ViewManager.isOpenView(name)) ViewManager.close(name);
}
