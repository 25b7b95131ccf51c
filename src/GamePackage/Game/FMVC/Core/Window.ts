import { animateIn, View, type ViewArgs, ViewManager } from "#core";
import { type Part, UIComponent, type UIObject, UIRoot } from "#uikit";
import type { ActivityType } from "../../../Configs/GameDefType/ActivityType";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { MoneyType } from "../../../Configs/GameDefType/MoneyType";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import type { MoneyBar, ShownMoney } from "../../UI/Global/MoneyBar";
import { BindManager } from "./BindManager";

const TALL_SCREEN_HEIGHT = 1440;
const MAX_POPUP_WIDTH = 660;
const HOME_MONEY_BAR_TOP = 4;

export interface EventPopupArgs {
  /** The pop-up closes when this activity ends. */
  eventType?: ActivityType;
}

/**
 * Handles what the designs of most windows share: the frame with its close button and currency bar, the dark background
 * that closes the window when tapped, and the background image.
 */
export class Window extends View {
  /** Shown in the currency bar. Set them before `_initUI`; later call `setMoneyType`. */
  showMoneyType: ShownMoney[] = [];
  readonly _commonMoneyType: ShownMoney[] = [
    { type: GameResType.Money, code: MoneyType.Gold },
    { type: GameResType.Money, code: MoneyType.Diamond },
  ];
  _bgClose = true;
  isSkipCostBar = false;
  /** On tall screens the background takes its second position, if its design has one (`posCtrl`). */
  isBgPos = true;
  _defaultBg = "Bg/common_bg.jpg";
  /** Until the player has read the message that the event is over. */
  staysOpenAfterEvent = false;
  /** Until the window is closed, all windows of its event stay open. */
  showsPrizes = false;
  /**
   * When the window is opened again about something else, such as another item. False if this would interrupt the
   * player, or if the window shows new content by itself.
   */
  protected isReplacedByNext = true;

  _frame!: UIComponent;
  _closeBtn: UIObject | null = null;
  blackBg: UIObject | null = null;
  moneyBar?: MoneyBar;
  private isCounted = false;

  override create(viewName: string, args?: ViewArgs, onCreated?: (view: this) => void) {
    ViewManager.addWindowCount();
    this.isCounted = true;
    super.create(viewName, args, onCreated);
  }

  override _showOpenView(args: this["_args"]) {
    // Windows with an `_onUIShowAgain` of their own show the new arguments themselves.
    const isReplaced = this.isReplacedByNext && this._onUIShowAgain === Window.prototype._onUIShowAgain;
    if (!isReplaced || !this.isAboutSomethingElse(args)) return;
    ViewManager.close(this._viewName, false, this, true);
    ViewManager.doOpen(this._viewName, args);
  }

  private isAboutSomethingElse(args: object) {
    const shown = new Map(Object.entries(this._args));
    return Object.entries(args).some(([name, value]) => shown.has(name) && shown.get(name) !== value);
  }

  protected override __toInit() {
    this.setUpFrame(this.view!);
    super.__toInit();
    this.__fitToScreen();
    this.playOpeningAnimation();
  }

  protected playOpeningAnimation() {
    const { view: root, _frame: frame, blackBg } = this;
    const isDimmed = blackBg instanceof UIComponent && blackBg.numChildren > 0;
    if (root && isDimmed && frame !== root && !this._parentWin)
      animateIn(root, blackBg, frame.width > MAX_POPUP_WIDTH ? "window" : "popup");
  }

  get eventType(): ActivityType | undefined {
    return (this._args as EventPopupArgs).eventType;
  }

  private setUpFrame(root: UIComponent) {
    this._frame = root.getChild<UIComponent>("frame") ?? root.getChild<UIComponent>("win.frame") ?? root;
    this._closeBtn = this._frame.getChild("closeButton");
    this._closeBtn?.addClickListener(() => this.closeView());
    this.blackBg = root.getChild("blackBg") ?? root.getChild("blackbg");
    this.blackBg?.addClickListener(() => {
      if (this._bgClose && !UIRoot.instance.hasEndedTyping) this.onBgCloseView();
    });
    this.bringBottomBarToFront(root);
    const money = this._frame.getChild<Part<"UIPublic/MoneyBar">>("moneyComp");
    if (!money || this.isSkipCostBar) return;
    this.moneyBar = BindManager.bindMoneyBar(money);
    this.moneyBar.setData(this.showMoneyType);
  }

  /**
   * The home screen's currency bar shows through the dark background, so the window's own is placed exactly over it.
   */
  override __fitToScreen() {
    super.__fitToScreen();
    const { view: root, moneyBar, blackBg } = this;
    if (root && moneyBar && blackBg?.packageItem?.name === "DarkBackground")
      moneyBar.view.y = HOME_MONEY_BAR_TOP - this._frame.localToObject({ x: 0, y: 0 }, root).y;
  }

  private bringBottomBarToFront(root: UIComponent) {
    const bottom = this._frame.getChild<UIComponent>("winBottom");
    if (!bottom || this._frame === root) return;
    const { x, y } = this._frame.localToObject({ x: bottom.x, y: bottom.y }, root);
    root.addChild(bottom).setPosition(x, y);
  }

  onBgCloseView() {
    this.closeView();
  }

  setMoneyType(currencies?: ShownMoney[]) {
    if (!currencies) return;
    this.showMoneyType = currencies;
    this.moneyBar?.setData(currencies);
  }

  override _initBg(_className: string) {
    if (this.backgroundPlace()) this.setBg(this._defaultBg, true);
  }

  /** `path`: within the folder "Bg", unless `isFullPath`. */
  setBg(path?: string, isFullPath = false) {
    const place = this.backgroundPlace();
    if (!place) return console.warn("child named fullScreen is not find in frame");
    if (!path) {
      place.icon = "";
      return;
    }
    this._defaultBg = isFullPath ? path : PathConfiger.getBg(path);
    place.icon = this._defaultBg;
    const position = (place as Partial<UIComponent>).getController?.("posCtrl");
    if (position) position.selectedIndex = this.isBgPos && this.view!.height > TALL_SCREEN_HEIGHT ? 1 : 0;
  }

  private backgroundPlace(): UIObject | null {
    const own = this.view?.getChild("frame.fullScreen") ?? this.view?.getChild("fullScreen") ?? null;
    const host = this._parentWin;
    const isTransparent = this.view?.getChild<UIComponent>("frame")?.getController("c1")?.selectedIndex === 1;
    if (!host?.view || host._compName === "BattlePrepareView" || !isTransparent) return own;
    return host.view.getChild("frame.fullScreen") ?? own;
  }

  protected override __onExit() {
    if (this.isCounted) ViewManager.subWindowCount();
    this.isCounted = false;
    super.__onExit();
  }
}

/** Add it to a window's arguments. */
export const KEEP_OPENER_VISIBLE = { noHideLast: true };
