import { LayerDepth, Scheduler, StringUtil, type View, ViewManager } from "#core";
import { SDKUtil } from "#login";
import type { Part } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { ActivityMap } from "../../FMVC/Core/ActivityMap";
import { BindManager } from "../../FMVC/Core/BindManager";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import { Window } from "../../FMVC/Core/Window";
import { CodeType } from "../../Types/CodeType";
import type { ResEntry } from "../../Types/ResEntry";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { ItemsUtil } from "../../Utils/ItemsUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { ModuleUtil } from "../../Utils/ModuleUtil";
import { playCelebration } from "../effectsAndFigures";
import { heightOfRows, resizeToFitPart } from "../fitHeightToContent";
import { RollTips } from "../RollTips";

type Source = Tables["t_itemSource"];

/** Null if the source is unlocked. */
const whatIsMissing = ({ module }: Source) => (module ? ModuleUtil.getModuleOpenTips(module) : null);

const MAX_ROWS = 3;
const GAP = 16;

/** Says whether the player has too little of an item, and where to get it. */
export class ItemNotEnoughView extends windowOf("UIPublic_Window/ItemNotEnoughView") {
  /** `callFunc` is called one frame after the player has opened a source. */
  declare _args: Pick<ResEntry, "code"> &
    Partial<Pick<ResEntry, "type">> & { amount?: BigNumLike; callFunc?(): void };
  override _rootDepth = LayerDepth.TipsLow;

  /** Above pop-ups on the tips layer, such as a pet's description, which may have opened this window. */
  override init() {
    if (ViewManager.getLayerTopWindow(LayerDepth.Tips)) this._rootDepth = LayerDepth.Tips;
  }

  override _initUI() {
    const { effectLoader, list_source, more } = this.ui.win.ui;
    playCelebration(effectLoader);
    this.showItem();
    list_source.setArrow({ bottomArrowp: more });
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.showItem();
  }

  /** A source may have been unlocked. */
  module_open() {
    this.showItem();
  }

  money_change() {
    this.showHeadline();
  }

  pack_item_change() {
    this.showHeadline();
  }

  /** When a purchase with coupons asks for confirmation, the question would open below this window. */
  view_open(_event: string, view: View) {
    if (view._viewName.startsWith("OnSale")) this.closeView();
  }

  /** 0 if the player only asks where to get the item. Undefined counts as 1. */
  protected get needed() {
    return this._args.amount;
  }

  private headline(hasSources: boolean) {
    const { code, type = CodeType.ITEM } = this._args;
    const { common_itemNotEnough, common_notEnough, common_itemSources } = DynamicConfigData.Desc;
    const isShort = MathUtil.isBigger(this.needed ?? 1, ItemsUtil.ownedAmount({ type, code }));
    if (isShort) return hasSources ? common_itemNotEnough : common_notEnough;
    return hasSources ? common_itemSources : "%s";
  }

  private showHeadline() {
    const { txt_headline, list_source } = this.ui.win.ui;
    txt_headline.text = StringUtil.format(
      this.headline(list_source.numItems > 0),
      ItemConfiger.getItemColorNameByCode(this._args.code),
    );
  }

  private showItem() {
    const { code } = this._args;
    const { t_itemSource } = DynamicConfigData;
    const { win } = this.ui;
    const { icon, txt_desc, list_source } = win.ui;
    const item = ItemConfiger.getInfoByCode(code);
    icon.url = PathConfiger.getItemIcon(code);
    const ids = SDKUtil.isVerifyApp() ? [] : Object.values(item?.source ?? []);
    const sources = ids
      .flatMap((id) => t_itemSource[id] ?? [])
      .toSorted((one, other) => Number(!!whatIsMissing(one)) - Number(!!whatIsMissing(other)));
    txt_desc.text = item?.descStr ?? "";
    win.setPages({ sources: sources.length > 0 ? "some" : "none" });
    list_source.isAsyncInit = false;
    list_source.fill(sources, (row, source) => this.showSource(row, source));
    this.showHeadline();
    resizeToFitPart(win, list_source, heightOfRows(list_source, 1, MAX_ROWS));
    const showGifts = () => this.showGifts(ItemConfiger.getInfoByCode(this._args.code)?.giftSource ?? []);
    if (this.inited) showGifts();
    // Add the gift packs two frames later: building them takes long, and the window is first drawn in its second frame.
    else this.scheduleOnce(() => this.scheduleOnce(showGifts));
  }

  /** Packs that contain the item, below the window's frame. Both are centred together. */
  private showGifts(ids: readonly number[]) {
    const { win, giftPanel, blackBg } = this.ui;
    const panel = BindManager.bindLimitGiftPanel(giftPanel);
    panel.setShowIds(ids);
    win.y = (blackBg.height - (panel.isEmpty ? 0 : GAP + giftPanel.height)) / 2;
    giftPanel.y = win.y + win.height / 2 + GAP;
  }

  private showSource(row: Part<"UIPublic_Window/ItemSourceRow">, source: Source) {
    const missing = whatIsMissing(source);
    row.setPages({ state: missing ? "locked" : "open" });
    row.ui.icon.url = `Icon/module/${source.icon}.png`;
    row.ui.txt_name.text = source.name;
    row.ui.txt_desc.text = source.decription;
    row.ui.txt_lock.text = missing ?? "";
    row.ui.btn_go.addClickListener(() => this.goTo(source));
  }

  private goTo({ module, args, beside = {} }: Source) {
    if (!module) return RollTips.show(DynamicConfigData.Desc.Item_Source_None);
    const { callFunc } = this._args;
    // Other pop-ups on the tips layer would cover the window that opens now.
    for (const other of ViewManager.viewsOf(Window))
      if (other !== this && other._rootDepth === LayerDepth.Tips) other.closeView();
    const running = Object.keys(beside)
      .map(Number)
      .find((type) => ModelManager.ActivityModel.hasActivity(type));
    if (running)
      ViewManager.openByName(beside[running], { activityConfig: ActivityMap.actConfigByActType[running] });
    else ModuleUtil.openModule(module, true, args);
    if (callFunc) Scheduler.scheduleNextFrame(() => callFunc());
    this.closeView();
  }
}

/** Describes an item that has sources. For others, `ItemTipsView` opens. */
export class NewItemTipsView extends ItemNotEnoughView {
  protected override get needed() {
    return 0;
  }
}
