/*
 * Shows what a draw won and keeps a run of automatic draws going. With automatic draws on, every
 * result shown in the main popup schedules a callback that asks the model for the next step. The
 * model's answer then arrives either as an update event to the open popup or as arguments of a new
 * one. The run's state lives in the model, so it survives when a popup closes just to reopen; any
 * other closing ends the run. The grand-prize variant shares the list and the closing logic but
 * takes no part in scheduling.
 */
import { LayerDepth, ViewManager } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { windowOf } from "../FMVC/Core/viewBaseClasses";
import type { ResEntry } from "../Types/ResEntry";
import { playCelebration } from "../UI/effectsAndFigures";
import { Reveal } from "../UI/Rewards/Reveal";
import { entryName, entryQuality } from "../UI/Rewards/rewardEntries";
import { showRewardCell } from "../UI/Rewards/showRewardCell";
import { type DrawResult, pauseBoxOpening } from "./ActDrawModel";

/** Seconds until the next automatic draw, by default. */
const PAUSE = 0.4;
/**
 * Prizes are revealed one by one. From the quality `RARE` on, each is held back for as long as `SUSPENSE` ordinary ones
 * take.
 */
const [RARE, SUSPENSE] = [6, 4];

/**
 * Up to three prizes are shown at 1.5 times the size; from the fourth on, all have normal size.
 */
const [MAX_LARGE_PRIZES, LARGE_SCALE] = [3, 1.5];

/** The prizes of a draw. The player can start and stop automatic draws here; the event's model makes them. */
export class ActPrayLotteryRewardView extends windowOf("ActTreasure/ActTreasureRewardView") {
  declare _args: DrawResult;
  override _rootDepth = LayerDepth.PopWindow;
  override showsPrizes = true;
  protected override isReplacedByNext = false;
  /** 0: all prizes of a draw. 1: only its grand prizes. */
  protected rewardType = 0;
  private reveal?: Reveal;
  /** The window closes only to open again with the next result. */
  private reopens = false;

  override _initUI() {
    const { effectLoader, win } = this.ui;
    const { petalLoader, btn_close, btn_take, btn_leave, btn_auto, btn_stop } = win.ui;
    this.loadBg();
    playCelebration(effectLoader, petalLoader);
    for (const button of [btn_close, btn_take, btn_leave]) button.addClickListener(() => this.closeView());
    btn_auto.addClickListener(() => this.startAuto());
    btn_stop.addClickListener(() => this._args.model?.run.stop());
    win.setPages({ rewardTypeCtrl: this.rewardType });
    win.play(this.rewardType ? "grand" : "t0");
    // The grand-prize window stops here: going through `refreshUi` would schedule a second
    // continuation of the same run.
    if (this.rewardType) return this.refreshReward();
    this.refreshUi();
    this.setAutoTitleType();
    this.setAutoTitle();
  }

  ActPrayLotteryRewardView_update(_event: string, result: DrawResult) {
    // The update carries all prizes of the draw, which must not replace the grand prizes in the
    // other window.
    if (this.rewardType) return;
    this._args = result;
    this.refreshUi();
  }

  override get eventType() {
    return this.getData().model?.activityType;
  }

  ActEggView_refreshBtnAuto(_event: string, type?: number) {
    if (type === this.eventType) this.refreshAuto();
  }

  getData() {
    return this._args;
  }

  loadBg() {
    this.ui.win.ui.loader_bg.url = "UI/ActTreasure/rewardBg.png";
  }

  setAutoTitle() {
    this.ui.win.ui.btn_auto.text = this.getData().autoDes ?? DynamicConfigData.Desc.ActFestival_egg_txt3;
  }

  setAutoTitleType() {
    this.ui.win.ui.btn_auto.setPages({ titleType: this.getData().titleType ?? 0 });
  }

  getAutoTime() {
    // `||` makes a delay of 0 fall back to the default as well.
    return this.getData().delaytime || PAUSE;
  }

  checkCost() {
    return ModelManager.PlayerModel.canPay(this.getData().cost);
  }

  /** Reveals rare prizes last, but all at once during automatic draws. */
  refreshReward() {
    const rewards = this.getData().rewards ?? [];
    // Sorts a copy, so the cells keep the order of `rewards` and only their turns follow quality.
    const order = rewards.toSorted((a, b) => entryQuality(a) - entryQuality(b));
    const common = order.filter((entry) => entryQuality(entry) < RARE).length;
    const turnOf = (entry: ResEntry) => {
      const turn = order.indexOf(entry);
      // With qualities 3, 7, 4, 6 there are two common prizes, and the sorted order is 3, 4, 6, 7.
      // Their turns are 0, 1, 2 + 4 = 6 and 3 + 8 = 11, so the delay adds up with each rare prize.
      return turn + SUSPENSE * Math.max(0, turn + 1 - common);
    };
    const { list_reward } = this.ui.win.ui;
    if (!this.rewardType) list_reward.setPermanentScale(rewards.length > MAX_LARGE_PRIZES ? 1 : LARGE_SCALE);
    const reveal = (this.reveal ??= new Reveal(list_reward));
    const fill = () =>
      list_reward.fill(rewards, (cell, entry, index) =>
        reveal.cell(cell, index, showRewardCell(cell, entry), turnOf(entry)),
      );
    if (this.getData().model?.auto) fill();
    else reveal.start(rewards.length, fill);
  }

  refreshUi() {
    const { model, cost, canStartAuto } = this.getData();
    this.refreshReward();
    if (canStartAuto || model?.auto) this.refreshAuto();
    if (!model?.auto) return;
    this.showMoney(cost?.[0]);
    this.scheduleOnce(this.continueAuto, this.getAutoTime());
  }

  private readonly continueAuto = () => {
    const { model, alwaysClose } = this.getData();
    // Must come before `auto` is read: if the run has ended by then, the window stays open with
    // the last results.
    model?.run.scheduleNextStep();
    if (model?.auto && alwaysClose) this.closeForNext();
  };

  private closeForNext() {
    // Set before closing because `_exit` reads it to leave the run and the box pause untouched.
    this.reopens = true;
    this.closeView();
  }

  refreshAuto() {
    // A run in progress takes precedence over the cost, so the stop state stays available even
    // when the next draw can't be paid.
    const page = this.getData().model?.auto ? "running" : this.checkCost() ? "ready" : "short";
    this.ui.win.setPages({ typeCtrl: page });
  }

  private startAuto() {
    const { model, alwaysClose } = this.getData();
    if (!model || !this.checkCost()) return;
    model.run.start();
    if (alwaysClose) this.closeForNext();
  }

  private showMoney(entry?: { type: number; code: number }) {
    const money = BindManager.bindMoneyBar(this.ui.moneyComp);
    money.setData(entry ? [{ type: entry.type, code: entry.code }] : []);
  }

  override _exit() {
    this.reveal?.stop();
    if (this.reopens) return;
    if (this._args.model) this._args.model.auto = false;
    // Boxes stay paused while another of these windows is still open; the last one to close
    // releases them.
    const others = ViewManager.viewsOf(ActPrayLotteryRewardView).filter((view) => view !== this);
    if (others.length === 0) pauseBoxOpening(false);
  }
}

/** For grand prizes, in addition to the popup with all prizes. */
export class ActPrayLotteryBigRewardView extends ActPrayLotteryRewardView {
  protected override rewardType = 1;

  override refreshReward() {
    // Has to run first, since it fills the rows whose names are hidden below in favour of the
    // joined nameplate.
    super.refreshReward();
    const { list_reward, nameplate } = this.ui.win.ui;
    nameplate.text = (this.getData().rewards ?? []).map(entryName).join("、");
    for (const { ui } of list_reward.getRows()) ui.txt_name.visible = false;
  }

  /** Another grand prize was won before this window was closed. */
  override _onUIShowAgain(result: DrawResult) {
    this._args = result;
    this.refreshReward();
  }
}
