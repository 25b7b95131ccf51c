import { animateIn, View, type ViewArgs, ViewManager } from "#core";
import { type Part, UIComponent, type UIObject } from "#uikit";
import type { ActivityType } from "../../../Configs/GameDefType/ActivityType";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { MoneyType } from "../../../Configs/GameDefType/MoneyType";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import type { MoneyBar, ShownMoney } from "../../UI/Global/MoneyBar";
import { BindManager } from "./BindManager";

/** Windows taller than this show the part of their background that is made for tall screens. */
const TALL = 1440;
const WIDEST_POPUP = 660;
/** So far below the screen's top. */
const HOME_MONEYS = 4;

/** Among the arguments of a pop-up that events use as well. */
export interface EventPopupArgs {
  /** The type of activity that it belongs to, if any: it closes with that. */
  eventType?: ActivityType;
}

/**
 * Base of the game's windows and pop-ups. It brings the furniture to life that their designs share: the frame
 * with its close button and money bar, the dark background that closes on a tap, the picture behind it all.
 */
export class Window extends View {
  /** What the money bar shows; set before `_initUI`, later through `setMoneyType`. */
  showMoneyType: ShownMoney[] = [];
  readonly _commonMoneyType: ShownMoney[] = [
    { type: GameResType.Money, code: MoneyType.Gold },
    { type: GameResType.Money, code: MoneyType.Diamond },
  ];
  /** A tap beside the window closes it. */
  _bgClose = true;
  isSkipCostBar = false;
  /** On tall screens the background shows its second position. */
  isBgPos = true;
  _defaultBg = "Bg/common_bg.jpg";
  /** When its event is over, it stays until the player has read so. */
  staysOpenAfterEvent = false;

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

  protected override __toInit() {
    this.furnish(this.view!);
    super.__toInit();
    this.__fitToScreen();
    this.arrive();
  }

  /** A frame before a dark background grows into its place. Pages, tips and full screens are simply there. */
  protected arrive() {
    const { view: root, _frame: frame, blackBg } = this;
    const isDimmed = blackBg instanceof UIComponent && blackBg.numChildren > 0;
    if (root && isDimmed && frame !== root && !this._parentWin)
      animateIn(root, blackBg, frame.width > WIDEST_POPUP ? "window" : "popup");
  }

  /** The type of activity that it belongs to, and closes with. */
  get eventType(): ActivityType | undefined {
    return (this._args as EventPopupArgs).eventType;
  }

  private furnish(root: UIComponent) {
    this._frame = root.getChild<UIComponent>("frame") ?? root.getChild<UIComponent>("win.frame") ?? root;
    this._closeBtn = this._frame.getChild("closeButton");
    this._closeBtn?.addClickListener(() => this.closeView());
    this.blackBg = root.getChild("blackBg") ?? root.getChild("blackbg");
    this.blackBg?.addClickListener(() => {
      if (this._bgClose) this.onBgCloseView();
    });
    this.liftBottom(root);
    const money = this._frame.getChild<Part<"UIPublic/MoneyBar">>("moneyComp");
    if (!money || this.isSkipCostBar) return;
    this.moneyBar = BindManager.bindMoneyBar(money);
    this.moneyBar.setData(this.showMoneyType);
  }

  /** The home screen's own moneys show through the dark, so the window's stand before them, however tall the screen. */
  override __fitToScreen() {
    super.__fitToScreen();
    const { view: root, moneyBar, blackBg } = this;
    if (root && moneyBar && blackBg?.packageItem?.name === "DarkBackground")
      moneyBar.view.y = HOME_MONEYS - this._frame.localToObject({ x: 0, y: 0 }, root).y;
  }

  /** The bar at the window's foot stands over everything else. */
  private liftBottom(root: UIComponent) {
    const bottom = this._frame.getChild<UIComponent>("winBottom");
    if (!bottom || this._frame === root) return;
    const { x, y } = this._frame.localToObject({ x: bottom.x, y: bottom.y }, root);
    root.addChild(bottom).setPosition(x, y);
  }

  /** The dark background was tapped. */
  onBgCloseView() {
    this.closeView();
  }

  setMoneyType(moneys?: ShownMoney[]) {
    if (!moneys) return;
    this.showMoneyType = moneys;
    this.moneyBar?.setData(moneys);
  }

  /** Only designs with a place for it have a background. */
  override _initBg(_className: string) {
    if (this.backgroundPlace()) this.setBg(this._defaultBg, true);
  }

  /** Shows a picture of the folder "Bg" behind the window, or one by its full path; none clears it. */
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
    if (position) position.selectedIndex = this.isBgPos && this.view!.height > TALL ? 1 : 0;
  }

  private backgroundPlace(): UIObject | null {
    const own = this.view?.getChild("frame.fullScreen") ?? this.view?.getChild("fullScreen") ?? null;
    const host = this._parentWin;
    // Some pages have no background of their own and paint their host's.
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

/** Among the arguments of a pop-up: the one that opens it stays in sight behind it. */
export const KEEP_OPENER_VISIBLE = { noHideLast: true };
