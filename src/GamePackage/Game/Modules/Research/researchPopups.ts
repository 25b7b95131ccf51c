/*
 * The popups around the research tree: spending speed-up items, buying them, researching
 * automatically and showing a finished level. They read their state from `ResearchModel` and send
 * requests through it, then close or redraw in the callback. The speed-up window recalculates its
 * limit every second as the remaining time shrinks, and the automatic one keeps its mode in the
 * model's `autoType`.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  BindManager,
  BuySeveralWindow,
  bindCountInput,
  bindPlusMinus,
  ColorUtil,
  clamp,
  DynamicConfigData,
  GameResType,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  MoneyType,
  playCelebration,
  RollTips,
  showItemName,
  TimeLib,
  windowOf,
} from "#game";
import { ResearAutoType } from "./ResearchModel";
import { MAX_SPEED_UPS_AT_ONCE } from "./sharedWithServer";
import { itemsFor, itemsHeld, SPEED_UP_ITEM, secondsOfOne } from "./speedUps";

const subjectIcon = (id: number, level: number) =>
  `UI/Research/research_iconB${ModelManager.ResearchModel.getAttrConfigById(id, level)?.icon}.png`;

/** How many speed-up items to use on the running research. */
export class ResearchSpeedView extends windowOf("Research/ResearchSpeedView") {
  override _rootDepth = LayerDepth.PopWindow;
  /** By default as many as are needed. */
  private wanted = Number.POSITIVE_INFINITY;

  override _initUI() {
    const { ui } = this;
    const { ResearchModel } = ModelManager;
    const { nowData } = ResearchModel;
    // The finished level plus one is the level now running.
    if (nowData) ui.loader_icon.url = subjectIcon(nowData.id, ResearchModel.getLevelById(nowData.id) + 1);
    BindManager.bindItemCell(ui.itemCell).setEntry({ ...SPEED_UP_ITEM, amount: "" });
    bindPlusMinus(ui, (by) => this.setCount(this.count + by));
    bindCountInput(ui, { read: () => this.count, write: (count) => this.setCount(count) });
    // Steps start from the limited `count`, not from `wanted`, which may be infinite and would
    // then never change.
    ui.btn_add10.addClickListener(() => this.setCount(this.count + 10));
    ui.btn_sub10.addClickListener(() => this.setCount(this.count - 10));
    ui.btn_buy.addClickListener(() => ViewManager.open("ResearchBuyView", KEEP_OPENER_VISIBLE));
    ui.btn_ok.addSingleTapListener(() => this.confirm());
    this.schedule(() => this.tick(), 1);
    this.tick();
  }

  /**
   * Buying more items in the window on top raises the limit here.
   */
  pack_item_change() {
    this.tick();
  }

  private tick() {
    // Passing the same wish again redraws the numbers against the new limit.
    if (ModelManager.ResearchModel.getTimeLeft() === 0) this.closeView();
    else this.setCount(this.wanted);
  }

  private get max() {
    // Needing 12 items and holding 5 gives 5. Holding none gives 1 instead of 0, so the count
    // stays valid and `confirm` fails at the cost check.
    return Math.min(itemsFor(ModelManager.ResearchModel.getTimeLeft()), itemsHeld()) || 1;
  }

  private get count() {
    // `wanted` itself stays unlimited: a wish for 8 with a limit of 5 counts as 5, and becomes 8
    // again once enough items are there.
    return clamp(this.wanted, 1, this.max);
  }

  private setCount(count: number) {
    this.wanted = count;
    this.ui.txt_num.text = `${this.count}/${this.max}`;
    this.ui.txt_timeSub.text = TimeLib.getTimeFormatOneDay3(this.count * secondsOfOne());
    this.ui.txt_countdwon.text = TimeLib.getTimeFormatOneDay3(ModelManager.ResearchModel.getTimeLeft());
  }

  private confirm() {
    if (!ModelManager.PlayerModel.isCostEnough([{ ...SPEED_UP_ITEM, amount: this.count }])) return;
    // Closes when the items are used up; otherwise `tick` closes the window if the research is
    // over, or redraws it.
    const onSpent = this.whileOpen(() => (itemsHeld() === 0 ? this.closeView() : this.tick()));
    ModelManager.ResearchModel.reqReduceTime({ type: GameResType.Item, amount: this.count }, onSpent);
  }
}

export class ResearchBuyView extends BuySeveralWindow {
  protected override readonly place = "UI/Research/library.png";

  protected get price() {
    return DynamicConfigData.t_ResearchConst[0].price[0];
  }

  override _initUI() {
    const row = DynamicConfigData.t_item[SPEED_UP_ITEM.code];
    BindManager.bindItemCell(this.ui.itemCell).setEntry({ ...SPEED_UP_ITEM, amount: "" });
    showItemName(this.ui.txt_name, row);
    this.ui.txt_desc.text = row.descStr;
    // The limit is the smaller of what the player can pay for and what one request may contain.
    this.setUpControls(() => Math.min(this.affordable, MAX_SPEED_UPS_AT_ONCE));
  }

  protected buy() {
    if (!ModelManager.PlayerModel.isCostEnough([this.total])) return;
    const close = this.whileOpen(() => this.closeView());
    ModelManager.ResearchModel.reqBuySpeedUps(this.count, close);
  }
}

const { k_Normal, k_down, k_downReward } = ResearAutoType;

/** Finishes one level after another with speed-up items and, if the player wants, diamonds. */
export class ResearchAutoView extends windowOf("Mine/MineAuto") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ResearchModel;

  override _initUI() {
    const { win } = this.ui;
    const { frame, btn_down, btn_down2, btn_downReward, btn_downReward2, btn_refreshOrGet } = win.ui;
    // Tapping the selected option again returns to `k_Normal`, in which the start button does
    // nothing.
    const toggle = (mode: ResearAutoType) => () =>
      this.setMode(this.model.autoType === mode ? k_Normal : mode);
    win.setPages({ viewType: "research" });
    for (const option of [btn_down, btn_down2]) option.addSingleTapListener(toggle(k_down));
    for (const option of [btn_downReward, btn_downReward2]) option.addSingleTapListener(toggle(k_downReward));
    frame.ui.closeButton.addClickListener(() => this.closeView());
    btn_refreshOrGet.addClickListener(() => {
      if (this.model.autoType === k_down) this.run(k_down);
      else if (this.model.autoType === k_downReward) this.preview();
    });
    // Overwrites whatever mode the model kept from an earlier opening.
    this.setMode(k_down);
  }

  private setMode(mode: ResearAutoType) {
    this.model.autoType = mode;
    this.ui.win.ui.btn_down.selected = mode === k_down;
    this.ui.win.ui.btn_downReward.selected = mode === k_downReward;
  }

  private run(opType: ResearAutoType) {
    const close = this.whileOpen(() => this.closeView());
    this.model.reqAuto(opType, (spent) => {
      // An empty list means that nothing was spent, so the window stays open and a tip is shown.
      if (spent.length > 0) close();
      else RollTips.show(DynamicConfigData.Desc.research_tip3);
    });
  }

  /** If the price has changed since the player agreed to it (`agreed`), asks again. */
  private preview(agreed?: string) {
    // The first call has no `agreed`, so it asks. A yes leads to a second call with the amount
    // shown: if the server still says 120, the research starts; if it now says 150, the player is
    // asked about 150.
    const onPrice = this.whileOpen((price: readonly Records["ResEntry"][]) => {
      const { PlayerModel } = ModelManager;
      const lacking = { type: GameResType.Money, code: MoneyType.Crystal, amount: 1 };
      // No price at all is reported as a lack of crystals.
      if (price.length === 0) return PlayerModel.tipItem(lacking);
      const diamonds = price.findLast(({ code }) => code === MoneyType.Diamond);
      // Without diamonds in the price the amount is "0", and the player is still asked once.
      const amount = String(diamonds?.amount ?? 0);
      if (amount === agreed) return this.run(k_downReward);
      const color = ColorUtil.textColorStr[PlayerModel.canPay(diamonds && [diamonds]) ? "green" : "red"];
      Alert.show({
        text: StringUtil.format(DynamicConfigData.Desc.research_auto_tips2, color, amount),
        type: "yes_no",
        onYes: () => PlayerModel.checkCostEnough(diamonds) && this.preview(amount),
      });
    });
    this.model.reqAutoPrice(k_downReward, onPrice);
  }
}

/** A finished level's effect. */
export class ResearchEndView extends windowOf("Research/ResearchEndView") {
  /**
   * Filled by `ResearchView` from its `watched` record.
   */
  declare _args: { id: number; level: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ResearchModel: model } = ModelManager;
    const { id, level } = this._args;
    const { txt_name, loader_icon, txt_effect, effectLoader, btn_ok } = this.ui;
    txt_name.text = model.getConfigById(id).name;
    // This level is already finished, so it is used as it is, without adding one.
    loader_icon.url = subjectIcon(id, level);
    txt_effect.text = model.describe(id, level);
    playCelebration(effectLoader);
    btn_ok.addClickListener(() => this.closeView());
  }
}
