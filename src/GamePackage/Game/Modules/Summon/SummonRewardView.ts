/*
 * Shows the result of a summon as cards that fly to their cells one by one, and lets the player
 * summon again by hand or in a loop. Each result enters through `_onUIShowAgain`, which drops the
 * timers of the previous one, plans the times and hands over to `reveal`. `deal` then runs once
 * per reward, by timer or straight from `skip`, and keeps count in `dealt`. The loop in `run` may
 * take its next step as soon as enough cards are out.
 */
import { LayerDepth, Scheduler } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  mergeEntries,
  PrivilegeAddType,
  playCelebration,
  playEffect,
  RepeatUntilStopped,
  type ResEntry,
  RollTips,
  SummonTimesType,
  type SummonType,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import { dealCard, drawCard, LANDING } from "./resultCards";
import { nextBatchAt, planReveal, type RevealedReward } from "./rewardRevealTiming";
import { summonMoneys } from "./SummonView";
import { type BatchSize, backgroundOf, SummonTimesNeed } from "./summonKindsAndBatches";

const CELL = 124;
const MAX_ROWS = 6;
/** Around the cells, for effects and growing cards, in pixels. */
const MARGIN = 40;
/**
 * If there are more rewards than this beside the best one, it makes room for them, and their names get larger letters.
 */
const MANY = 20;
/**
 * The best reward isn't counted. For example, 12 others get four per row at scale 1.24, and 13 get
 * five per row at normal size.
 */
function gridOf(cells: number) {
  if (cells <= 6) return { perRow: 3, scale: 1.5 };
  if (cells <= 12) return { perRow: 4, scale: 1.24 };
  if (cells <= MANY) return { perRow: 5, scale: 1 };
  return { perRow: 6, scale: 0.84 };
}

/** Equal rewards are merged at the position of the first one. */
function mergeRewards(rewards: readonly ResEntry[]) {
  const sums = mergeEntries(rewards);
  const codes = new Set(rewards.map(({ code }) => code));
  return [...codes].flatMap((code) => sums.filter((entry) => entry.code === code));
}

/**
 * Ties in quality go to a first-time reward, then to the earlier one, as sorting is stable.
 * `toSorted` copies the array, so the order of appearance stays, and the element itself is
 * returned, so `indexOf` finds it.
 */
const bestOf = (all: readonly RevealedReward[]) =>
  all.toSorted((a, b) => b.quality - a.quality || Number(b.isFirst) - Number(a.isFirst))[0];

/** Seconds between closing the window and announcing a new level. */
const LEVEL_UP_WAIT = 0.1;

/** The best reward is shown separately above the others. */
export class SummonRewardView extends windowOf("Summon/SummonRewardView") {
  declare _args: { type: SummonType; rewards: readonly ResEntry[] };
  override _rootDepth = LayerDepth.PopWindow;
  readonly run = new RepeatUntilStopped({
    screen: this,
    // Spend money only if the player has disabled the confirmation for today.
    canContinue: () => ModelManager.SummonModel.checkItemEnouth(this.loopPrice, this._args.type),
    // A step ends through `failed`, called here or passed on to `doSummon`, or through
    // `stepSucceeded` when the window is shown with a new result.
    step: (failed) => {
      if (!ModelManager.PlayerModel.isCostEnough(this.loopPrice.costList)) return failed();
      ModelManager.SummonModel.doSummon(this._args.type, SummonTimesType.Two, failed);
    },
    onPause: (isWaiting) => void (this.panel.ui.txt_time.text = isWaiting ? "1" : "0"),
    onToggle: () => {
      this.panel.ui.txt_time.text = "";
      this.showPrices();
      this.guardTaps();
    },
  });
  private result: readonly RevealedReward[] = [];
  /**
   * Position in `result`. The list leaves this reward out, so with 2 here the rewards 0, 1, 3, 4
   * are in the cells 0, 1, 2, 3.
   */
  private bestIndex = 0;
  /** Rewards shown so far, and whether the last one hasn't reached its cell yet. */
  private dealt = 0;
  private isDealing = false;

  private get panel() {
    return this.ui.resultPanel;
  }

  override _initUI() {
    const { ui } = this.panel;
    BindManager.bindMoneyBar(ui.moneyComp).setData(summonMoneys());
    for (const button of [ui.btn_close, ui.btn_close1]) button.addClickListener(() => this.closeView());
    ui.btn_skip.addClickListener(() => this.skip());
    ui.btn_summon1.addClickListener(() => this.summon(SummonTimesNeed.One));
    ui.btn_summon2.addClickListener(() => this.summon(SummonTimesNeed.Two));
    ui.btn_auto.addClickListener(() => this.startLoop());
    ui.btn_stop.addClickListener(this.run.stop);
    playCelebration(ui.board.ui.scene.ui.effectLoader);
    playEffect(ui.autoBar.ui.barEffLoader, "Spine/UI/zdzh_texiao", "animation", true);
    this._onUIShowAgain(this._args);
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.panel.ui.board.ui.scene.ui.bgLoader.url = backgroundOf(args.type);
    // Must come before `reveal`: cards of the previous result that are still due would otherwise
    // be dealt into the new list.
    this.unscheduleAllCallbacks();
    this.run.stepSucceeded();
    this.showPrices();
    this.reveal(planReveal(mergeRewards(args.rewards)));
  }

  override _exit() {
    const { type } = this._args;
    const { SummonModel } = ModelManager;
    Scheduler.scheduleOnce(LEVEL_UP_WAIT, () => SummonModel.checkShowLevelUpWin(type));
  }

  summon_change() {
    this.showPrices();
  }

  money_change() {
    this.showPrices();
  }

  pack_item_change() {
    this.showPrices();
  }

  private summon(size: BatchSize) {
    ModelManager.SummonModel.buy(this._args.type, size);
  }

  // Rewards

  private reveal(all: RevealedReward[]) {
    const { list_reward: list, best } = this.panel.ui;
    this.bestIndex = all.indexOf(bestOf(all));
    const others = all.filter((_, index) => index !== this.bestIndex);
    const { perRow, scale } = gridOf(others.length);
    const isMany = others.length > MANY;
    const kinds = isMany ? "many" : others.length > 0 ? "several" : "one";
    this.panel.setPages({ kinds });
    this.panel.ui.board.ui.scene.setPages({ kinds });
    const rows = Math.min(MAX_ROWS, Math.ceil(others.length / perRow));
    // `dealt` must be reset before the list is filled, because the cells take their visibility
    // from it.
    this.result = all;
    this.dealt = 0;
    drawCard(best.ui.card, all[this.bestIndex]);
    best.visible = false;
    list.setSize(CELL * perRow + 2 * MARGIN, CELL * rows + 2 * MARGIN);
    list.setPermanentScale(scale);
    list.fill(others, (cell, one, index) => {
      drawCard(cell.ui.card, one);
      cell.ui.card.setPages({ crowd: isMany ? "yes" : "no" });
      // A cell filled after its reward was dealt has to be visible at once. With the best one at 2
      // and three dealt, cells 0 and 1 show, while cell 2 holds reward 3 and stays hidden.
      cell.visible = (index < this.bestIndex ? index : index + 1) < this.dealt;
    });
    list.scrollPane?.scrollTop();
    const begin = () => {
      if (!this.run.isOn && ModelManager.SettingModel.data.blink) this.panel.ui.flash.play("open");
      for (const [index, one] of all.entries()) this.scheduleOnce(() => this.deal(index, one), one.at);
      // This can come before the last card: of 35 rewards, none of them new, it waits just for the
      // one at index 20.
      this.scheduleOnce(() => this.run.scheduleNextStep(), nextBatchAt(all));
      this.awaitLanding(all.at(-1)?.at);
    };
    // Begin only when the list has built its cells, which takes several frames.
    if (others.length === 0 || list.isAsyncInitComplete) begin();
    else list.asyncInitComplete = begin;
  }

  private deal(index: number, one: RevealedReward) {
    const { list_reward: list, best } = this.panel.ui;
    const isBest = index === this.bestIndex;
    const cell = isBest ? best : list.getItem(index < this.bestIndex ? index : index - 1);
    // Counted even if the list has no cell for it now, so that the cell is visible when it gets
    // filled.
    this.dealt = index + 1;
    if (!cell) return;
    cell.visible = true;
    // The centre of the list as seen from the cell. In a list 576 wide, a cell at x 226 gets 0 and
    // one at 40 gets 186. The best card starts where it belongs.
    const middle = isBest
      ? { x: 0, y: 0 }
      : { x: (list.width - CELL) / 2 - cell.x, y: (list.height - CELL) / 2 - cell.y };
    dealCard(cell.ui.card, one, middle, isBest ? best.scaleX : list.scaleX);
    if (one.isRare) this.flash(one.quality);
  }

  private flash(quality: number) {
    if (!ModelManager.SettingModel.data.blink) return;
    const { flash } = this.panel.ui;
    flash.ui.light.color = DynamicConfigData.t_Color[quality].color;
    flash.play("burst");
    this.panel.play("t0");
    SDKUtil.playShakeToPhone("heavy");
  }

  private skip() {
    if (this.dealt === this.result.length) return;
    // This also drops the pending next step and the end of the landing, so both are set up again
    // below.
    this.unscheduleAllCallbacks();
    // The copies are marked as common, which spares the flashes, the shaking and the longer rare
    // animation. `result` keeps its own values.
    for (const [index, one] of this.result.entries())
      if (index >= this.dealt) this.deal(index, { ...one, isRare: false });
    this.awaitLanding();
    this.run.scheduleNextStep();
  }

  private awaitLanding(lastDealtAt = 0) {
    const { summon_skip, summon_leave } = DynamicConfigData.Desc;
    const show = (isDealing: boolean) => {
      this.isDealing = isDealing;
      // With the last card at 1.0 the text for skipping stays until 1.46. If the last card is
      // dealt within 0.46 seconds, the text for leaving shows from the start, though taps are
      // still held back until the landing.
      this.panel.ui.txt_leave.text = isDealing && lastDealtAt > LANDING ? summon_skip : summon_leave;
      this.guardTaps();
    };
    show(true);
    this.scheduleOnce(() => show(false), lastDealtAt + LANDING);
  }

  /** An invisible button takes the taps that would close the window. */
  private guardTaps() {
    this.panel.ui.btn_skip.visible = this.isDealing || this.run.isOn;
  }

  // Automatic summoning

  private startLoop() {
    const { SummonModel, PrivilegeModel } = ModelManager;
    if (PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoSummon)) {
      const begin = this.whileOpen(() => this.run.start());
      return SummonModel.buy(this._args.type, SummonTimesNeed.Two, begin);
    }
    RollTips.show(DynamicConfigData.Desc.summon_str3);
    ModuleUtil.openModule(ModuleId.Privilege_Forever.id);
  }

  /**
   * Computed on each read, so every step of the loop checks the current price.
   */
  private get loopPrice() {
    return ModelManager.SummonModel.getCostList(this._args.type, SummonTimesNeed.Two);
  }

  private showPrices() {
    const { SummonModel } = ModelManager;
    const { type } = this._args;
    const { btn_summon1, btn_summon2, btn_auto, moneyItem1, moneyItem2 } = this.panel.ui;
    SummonModel.updateBtnCost(btn_summon1, type, SummonTimesNeed.One);
    SummonModel.updateBtnCost(btn_summon2, type, SummonTimesNeed.Two);
    btn_auto.text = btn_summon2.text;
    const { list, isShowTwo } = SummonModel.getTypeCostInfo(type, SummonTimesNeed.Two);
    for (const [index, entry] of list.entries())
      BindManager.bindMoneyItem(index ? moneyItem2 : moneyItem1).setData(entry.code, entry.type);
    this.panel.setPages({
      typeCtrl: this.run.isOn ? "automatic" : "manual",
      costItemCtr: this.run.isOn && isShowTwo ? "two" : "one",
    });
  }
}
