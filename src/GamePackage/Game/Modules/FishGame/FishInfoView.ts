/*
 * Shows one fish with its weight, stars, bonus and price, either as a new catch or just to look
 * at. `isShow`, `newInfo` and `oldInfo` determine whether it is shown, the first of its kind, the
 * best or sold, and the pages, texts and buttons follow from that. Closing the window completes a
 * new catch: `_closeCallBack` announces it as sold or kept and lets automatic fishing continue.
 * While that is on, a countdown closes the window without the player.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  playEffect,
  windowOf,
} from "#game";
import { FishUtil } from "./FishUtil";
import { type FishRecord, KING_STARS } from "./FishWikiModel";
import { fishPicture, floorToHundredths, kilosOf } from "./fishDisplay";

interface InfoArgs {
  /** Undefined for a kind that the player hasn't caught. */
  newInfo?: FishRecord;
  /** The player's best fish of this kind before the new catch. */
  oldInfo?: FishRecord;
  /**
   * Only the first entry is displayed.
   */
  exReward?: Records["ResEntry"][];
  fishId?: number;
  /** Whether the player only looks at the fish. */
  isShow?: boolean;
  /** The player who has shared the fish in the chat. */
  fromName?: string;
  /** The page of the handbook from which the window was opened. */
  placeId?: number;
  depth?: LayerDepth;
}

/**
 * For a fish that is only looked at, and for a new catch that earns points. Any other catch keeps
 * the height from the layout.
 */
const VIEW_ONLY_HEIGHT = 632;
const HEIGHT_WITH_POINTS = 730;
/** Seconds. */
const TICK = 0.05;
const DEFAULT_DISPLAY_TIME = 4;

/**
 * A new catch, or a fish from the handbook or the chat. A catch is kept if it is the best of its kind, and otherwise
 * sold.
 */
export class FishInfoView extends windowOf("FishWiki/FishInfoView") {
  declare _args: InfoArgs;
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * A privilege value of 0 counts as none, so the default applies.
   */
  private readonly time =
    ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.AutoFishing) || DEFAULT_DISPLAY_TIME;
  private elapsed = 0;

  override init({ depth = LayerDepth.PopWindow, isShow }: InfoArgs) {
    this._rootDepth = depth;
    this._bgClose = !!isShow;
  }

  override _initUI() {
    // `fishId` is 0 if the arguments name no fish. Without a config row the methods below would
    // fail, so the window closes before they run.
    if (!DynamicConfigData.t_Fish[this.fishId]) {
      console.log("unknown fish", this._args);
      return this.closeViewNextFrame();
    }
    this.showFish();
    this.showAttribute();
    this.showAuto();
    this.bindButtons();
    if (!this._args.isShow) this.ui.win.play("landed");
  }

  override _closeCallBack() {
    // Reported after a mere look as well, because a new catch may be waiting for this window to
    // close.
    ModelManager.FishWikiModel.onInfoViewClosed();
    if (this._args.isShow) return;
    // The fishing screen updates the rod's progress on either event, and only then is the next
    // automatic cast requested.
    Dispatcher.dispatchEvent(this.isSold ? "Fish_Sold" : "Fish_Kept");
    if (ModelManager.FishAutoModel.auto) Dispatcher.dispatchEvent("FishInfoView_AutoContinue");
  }

  private get fishId() {
    return this._args.newInfo?.fishId ?? this._args.fishId ?? 0;
  }

  private get star() {
    // A kind that wasn't caught has no stars, but the config tables need a row, so the first one
    // is used.
    return this._args.newInfo?.star ?? 1;
  }

  private get isBest() {
    // The first fish of a kind is the best one, and an equal value is not an improvement: after a
    // fish with 50, another with 50 is sold and one with 51 is kept.
    const { newInfo, oldInfo } = this._args;
    return !oldInfo || (newInfo?.attVal ?? 0) > oldInfo.attVal;
  }

  private get isSold() {
    return !this._args.isShow && !this.isBest;
  }

  private get mayShare() {
    // Fish from the chat belong to someone else, and a kind missing from the player's handbook
    // can't be shared either.
    const isOwn = !this._args.fromName && ModelManager.FishWikiModel.getFishInfoById(this.fishId);
    return !!isOwn && ModuleUtil.isOpen(ModuleId.Chat.id);
  }

  private showFish() {
    const { newInfo, oldInfo, isShow, fromName, exReward } = this._args;
    const { Desc, t_FishIndex, t_FishPoint, t_Fish, t_item } = DynamicConfigData;
    const { fishId, star, isBest } = this;
    const { win } = this.ui;
    const { ui } = win;
    // A fish from the chat is shown openly even if the player has never caught its kind. From the
    // handbook, such a kind only gets the `_unknown` picture.
    const isKnown = !!fromName || !!ModelManager.FishWikiModel.getFishInfoById(fishId);
    // Only the kinds in `t_FishIndex` earn points, and the number depends on the stars.
    const points = t_FishIndex[fishId] ? (t_FishPoint[star]?.point ?? 0) : 0;
    // The order matters: `isBest` is also true without an old fish, so "first" must be tested
    // before "best".
    const occasion = isShow ? "shown" : !oldInfo ? "first" : isBest ? "best" : "sold";
    win.setPages({
      activityCtrl: points > 0 ? "points" : "none",
      getCtrl: isKnown ? "yes" : "no",
      kingCtrl: star === KING_STARS ? "yes" : "no",
      statusCtrl: occasion === "first" ? "first" : star === KING_STARS ? "king" : "plain",
      typeCtrl: isShow ? "shown" : isBest ? "best" : "sold",
      rewardType: exReward?.length ? "yes" : "no",
    });
    if (isShow) win.height = VIEW_ONLY_HEIGHT;
    else if (points > 0) win.height = HEIGHT_WITH_POINTS;
    ui.title.text = Desc[`fishInfo_${occasion}`];
    ui.itemCell.url = fishPicture(fishId, isKnown ? "" : "_unknown");
    ui.txt_name.text = ItemConfiger.getItemNameByCode(fishId);
    ui.txt_weight.text = newInfo ? StringUtil.format(Desc.FishWiki_Desc1, kilosOf(newInfo)) : "";
    ui.txt_fromName.text = fromName ?? "";
    const score = points > 0 ? StringUtil.format(Desc.FishWiki_Desc2, points) : "";
    ui.txt_score.text = isShow ? t_item[fishId].descStr : score;
    // Uses 0 for an uncaught kind, and not `star`, which would be 1.
    BindManager.bindStarCom(ui.list_star1).setData(newInfo?.star ?? 0);
    const [{ type, code, amount }] = t_Fish[fishId][star].sellReward;
    BindManager.bindCostItem(ui.costItem).setData(type, code, amount, true, false, true);
    if (exReward?.length) BindManager.bindItemCell(ui.cell_reward).setEntry(exReward[0]);
    if (!isShow)
      playEffect(ui.light, "Spine/UI/neigong_texiao_2", `lv${ItemConfiger.getQualityByCode(fishId)}`, true);
  }

  /** The fish's bonus, compared with the previous best or with the highest possible one. */
  private showAttribute() {
    const { newInfo, oldInfo } = this._args;
    const { list_attr, txt_attr } = this.ui.win.ui;
    const stars = DynamicConfigData.t_Fish[this.fishId];
    const [attribute] = stars[this.star].attMax;
    const [, , maxValue] = stars[KING_STARS].attMax;
    const valueText = (value: number) => AttrbuteConfiger.getAttrShowStr(attribute, value);
    const name = AttrbuteConfiger.getAttrName(attribute);
    // One row or none. A row needs a previous fish and a better new one, so a first catch and a
    // sold fish get the single line of text below instead.
    const improvement =
      newInfo && oldInfo && this.isBest ? [{ from: oldInfo.attVal, to: newInfo.attVal }] : [];
    list_attr.fill(improvement, (row, { from, to }) => {
      row.ui.txt_attrName1.text = row.ui.txt_attrName2.text = name;
      row.ui.txt_attr1.text = valueText(from);
      row.ui.txt_attr2.text = valueText(to);
    });
    list_attr.visible = improvement.length > 0;
    // Never visible together with the comparison. For an uncaught kind both are hidden, as there
    // is no value to show.
    txt_attr.visible = !!newInfo && improvement.length === 0;
    // The share of the highest value is rounded down, so that a fish just short of it doesn't
    // claim 100%: 99.996 becomes 99.99.
    if (newInfo)
      txt_attr.text = StringUtil.format(
        DynamicConfigData.Desc.FishWiki_Desc3,
        name,
        valueText(newInfo.attVal),
        `${floorToHundredths(Number(BigNumUtil.getPercent(newInfo.attVal, maxValue)))}%`,
      );
  }

  private bindButtons() {
    const { ui } = this.ui.win;
    // All three only close the window. Whether the fish is sold or kept was settled by `isBest`
    // and doesn't depend on the button.
    for (const button of [ui.btn_collect, ui.btn_sell, ui.btn_auto])
      button.addClickListener(() => this.closeView());
    ui.btn_go.addClickListener(() => this.goThere());
    ui.btn_share.addClickListener(() => this.share());
    ui.btn_stop.addClickListener(() => {
      ModelManager.FishModel.changeAuto(false);
      // Stopping leaves the window open: the countdown ends, and the buttons for a catch by hand
      // appear.
      this.showAuto();
    });
  }

  /** The player selects the channel in the chat. */
  private share() {
    ModelManager.ChatModel.setCurinputTextStr(DynamicConfigData.Desc.skill_share_desc10);
    ModuleUtil.openModule(ModuleId.Chat, true, { shareFish: this._args.newInfo });
    if (ViewManager.isOpenView("FishWikiView")) ViewManager.close("FishWikiView");
    // If the shared fish is a new catch, this also completes it through `_closeCallBack`.
    this.closeView();
  }

  private showAuto() {
    const isAuto = !this._args.isShow && ModelManager.FishAutoModel.auto;
    const { win } = this.ui;
    const { btn_collect, btn_sell, btn_go, btn_share } = win.ui;
    win.setPages({ isAutoCtrl: isAuto ? "yes" : "no" });
    btn_go.visible = !!this._args.isShow;
    // A new catch gets either this button or `btn_collect`, and neither of them while the
    // countdown runs.
    btn_sell.visible = this.isSold && !isAuto;
    btn_collect.visible = !btn_go.visible && !this.isSold && !isAuto;
    btn_share.visible = this.mayShare && !isAuto;
    // Removed first, so that the call from `btn_stop` ends the countdown.
    this.unschedule(this.countDown);
    if (!isAuto) return;
    this.schedule(this.countDown, TICK);
    // Fills in the text and the bar at once instead of after the first tick.
    this.countDown(0);
  }

  private readonly countDown = (seconds: number) => {
    const { autoBattle, btn_auto } = this.ui.win.ui;
    // The window closes one second before the displayed time is up. With the default of 4, the
    // text starts at 4, and after 3 seconds the bar reaches 100 and the window closes.
    const last = this.time - 1;
    this.elapsed += seconds;
    btn_auto.ui.title.text = StringUtil.format(
      DynamicConfigData.Desc.Fish_Desc19,
      Math.floor(this.time - this.elapsed),
    );
    autoBattle.value = (100 * this.elapsed) / last;
    if (this.elapsed >= last) this.closeView();
  };

  /**
   * If the fish's place is locked, a toast says so; for a fish from the chat, the fishing screen opens at the current
   * place instead.
   */
  private goThere() {
    const placeId = this.placeToGo();
    // For a locked place the handbook stays open, and only this window closes.
    if (ModelManager.FishModel.checkIsCanGotoPlace(placeId) && ViewManager.isOpenView("FishWikiView"))
      ViewManager.close("FishWikiView");
    if (placeId) Dispatcher.dispatchEvent("Fish_GotoPlace", { placeId });
    else ModuleUtil.openModule(ModuleId.FishGame, true);
    this.closeView();
  }

  /**
   * Tries the page of the handbook, then the home of the fish, and then the open place with the
   * highest id, since `Object.values` lists integer keys in ascending order. The result 0 means
   * that no place is chosen.
   */
  private placeToGo() {
    const { fromName, placeId = 0 } = this._args;
    const isOpen = (id: number) => ModelManager.FishModel.checkIsCanGotoPlace(id);
    const homePlaceId = FishUtil.getWeightConfig(this.fishId)?.placeId;
    // Not checked for being open, so that a locked page leads to the toast.
    if (!fromName && FishUtil.getPlaceConfig(placeId)) return placeId;
    // A locked home gives 0, with which `goThere` opens the fishing screen where the player last
    // was.
    if (homePlaceId) return isOpen(homePlaceId) ? homePlaceId : 0;
    // The fish of the fishing contest bite at every place.
    return Object.values(DynamicConfigData.t_FishPlace).findLast(({ id }) => isOpen(id))?.id ?? 0;
  }
}
