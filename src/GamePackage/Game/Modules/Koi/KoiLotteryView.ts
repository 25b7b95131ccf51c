/*
 * Shows the lamp pond and plays each draw as a timed sequence. A tap asks the model to draw, and
 * the reply event fills `queue` with steps for lamps, lines and finally the prizes. Until the last
 * step the screen lags behind the model: `lines` counts just the lines already animated, and
 * general updates are ignored. `showRound` brings the screen level with the model again. Leaving
 * the window drops the remaining steps but still shows the prizes.
 */
import { LayerDepth, SoundManager, StringUtil, ViewManager } from "#core";
import {
  addSkeleton,
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  playEffect,
  RedManager,
  type ResEntry,
  RollTips,
  WinnerTicker,
} from "#game";
import type { Part } from "#uikit";
import { KoiEventQueue } from "./KoiEventQueue";
import { type DrawReply, type KoiModel, LineState } from "./KoiModel";

const EFFECT = "Spine/UI/haoyunjingli_texiao";
/** Line numbers, from 1. */
const DIAGONALS = [1, 7];
/** Seconds. */
const DELAYS = {
  hit: 0.15,
  afterHit: 0.1,
  line: 0.15,
  afterLine: 0.3,
  grid: 0.3,
  clear: 0.7,
  goldFish: 1.1,
  rewards: 0.3,
  lastRewards: 0.65,
};

type CountRow = ReturnType<KoiModel["getTimesRewardConfig"]>[number];

/** After a draw the lamps and lines light up one by one, then the prizes are shown. */
export class KoiLotteryView extends eventWindowOf("Koi/KoiLotteryView") {
  override _rootDepth = LayerDepth.Window;
  protected override backgroundPath = "UI/Koi/bg1.jpg";
  declare model: KoiModel;
  private readonly queue = new KoiEventQueue();
  /** The last draw is still being animated. */
  private isShowing = false;
  /** Complete lines that were already shown. */
  private lines = 0;
  /**
   * Prizes of the last draw, kept back until its animation ends or the window closes.
   */
  private pending?: readonly ResEntry[];

  override _initUI() {
    const { btn_auto_ten, btn_close, btn_gift, btn_hint, btn_one, btn_open_new_round, btn_rank } = this.ui;
    const { btn_rate, btn_task, btn_ten, icon_title, loader_bg, moneyItem, txt_time } = this.ui;
    const { model } = this;
    const [{ type, code }] = model.getCostList();
    loader_bg.url = this.backgroundPath;
    icon_title.text = this.eventName;
    BindManager.bindMoneyItem(moneyItem).setData(code, type);
    BindManager.bindCostButton(btn_one).setData(model.getCostList()[0]);
    BindManager.bindCostButton(btn_ten).setData(model.getCostList(true)[0]);
    btn_one.addSingleTapListener(() => this.onDraw(false));
    btn_ten.addSingleTapListener(() => this.onDraw(true));
    btn_auto_ten.addSingleTapListener(() => this.onAutoTen());
    btn_open_new_round.addClickListener(() => model.openNewRound());
    btn_close.addClickListener(() => this.closeView());
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.Koi_Desc1, btn_hint));
    for (const [button, view] of [
      [btn_gift, "ActTreasureGiftView_koi"],
      [btn_task, "ActTreasureTaskView_koi"],
      [btn_rate, "KoiLotteryOddsView"],
      [btn_rank, "KoiRankView"],
    ] as const)
      button.addClickListener(() => ViewManager.open(view, { activityConfig: this.activityConfig }));
    RedManager.register(`V_ACTIVITY_${this.activityType ?? 0}_GIFT`, btn_gift.ui.img_red);
    RedManager.register(`V_ACTIVITY_${this.activityType ?? 0}_TASK`, btn_task.ui.img_red);
    this.showRemaining(txt_time);
    this.showRound();
    this.Koi_Auto_Changed();
    model.requestWinners();
  }

  // Current round

  private showRound() {
    // Takes over the model's count at once, so this must not run while lines are still being
    // animated.
    this.lines = this.model.totalLineCnt;
    this.ui.list_grid.isAsyncInit = false;
    this.ui.list_grid.fill(this.model.lamps, (lamp, { fakeId, result }) => {
      lamp.ui.txt_num.text = String(fakeId);
      lamp.setPages({ isGot: result ? "lit" : "dark" });
    });
    // The table is counted from 0 and lines from 1, hence `i + 1`.
    for (const [i, { reward }] of this.model.getLigatrueConfig().entries()) {
      const gift = this.lineRewardCell(i + 1);
      BindManager.bindItemCell(gift.ui.itemCell).setEntry(reward[0]);
      gift.setPages({ isGotCtrl: this.model.isLineComplete(i + 1) ? "got" : "open" });
    }
    this.showLines();
    this.showAllClear();
  }

  private lineRewardCell(line: number) {
    return this.ui[`reward${line - 1}` as "reward0"];
  }

  private showAllClear() {
    this.setPages({ isAllClear: this.model.allClear ? "yes" : "no" });
  }

  /** The grand prize is at the top. */
  private showLines() {
    const { list_line_cnt, txt_line_cnt } = this.ui;
    txt_line_cnt.text = StringUtil.format(DynamicConfigData.Desc.koi_lines, this.lines);
    const rows = this.model.getTimesRewardConfig();
    list_line_cnt.isAsyncInit = false;
    // The last row comes first, so the row before it in the table is at `length - 2 - i`. With
    // times 3, 6 and 9, the cell for 9 gets 6, and the cell for 3 finds no row and gets 0.
    list_line_cnt.fill(rows.toReversed(), (cell, row, i) =>
      this.drawCount(cell, row, rows[rows.length - 2 - i]?.time ?? 0),
    );
  }

  private drawCount(cell: Part<"Koi/KoiCount">, { number, reward, time }: CountRow, before: number) {
    const { bigRewardIndex, timesRewardMap } = this.model;
    // More than one reward marks the row of the grand prize, from which the player chooses.
    const isBig = reward.length > 1;
    // The choice is counted from 1. With 0, nothing is chosen, the index becomes -1 and there is
    // no prize.
    const prize: ResEntry | undefined = reward[isBig ? bigRewardIndex - 1 : 0];
    const status = timesRewardMap[number]?.status ?? 0;
    // The model may know of a line before it has been animated, so the count on the screen has to
    // reach the goal too.
    const isReached = status === LineState.Reached && this.lines >= time;
    cell.ui.txt_times.text = StringUtil.format(DynamicConfigData.Desc.Koi_Desc5, time);
    cell.ui.img_red.visible = isReached;
    // The bar covers just the stretch since the previous goal. For goals 3 and 6 with 5 lines
    // shown, it stands at 2 of 3; the limits keep it from going below 0 or past the end.
    cell.ui.bar.max = time - before;
    cell.ui.bar.value = Math.max(0, Math.min(this.lines, time) - before);
    const item = BindManager.bindItemCell(cell.ui.itemCell);
    if (prize) item.setEntry(prize);
    cell.setPages({
      stateCtrl: !isBig ? "plain" : prize ? "chosen" : "none",
      isGotCtrl: status === LineState.Claimed ? "got" : isReached ? "ready" : "open",
    });
    const choose = () => ViewManager.open("KoiBigRewardSelView", { activityConfig: this.activityConfig });
    // The grand prize can be changed only as long as its row is neither reached nor claimed.
    cell.ui.btn_refresh.visible = isBig && status === 0;
    cell.ui.btn_refresh.addClickListener(choose);
    // A tap claims if it can, otherwise explains the prize; without a chosen prize it opens the
    // choice.
    cell.ui.btn_tap.addClickListener(() => {
      if (isReached) this.model.claimLines(number);
      else if (prize) RollTips.showItemTips(prize);
      else choose();
    });
  }

  // Draws

  private hasChosen() {
    if (this.model.bigRewardIndex) return true;
    ViewManager.open("KoiBigRewardSelView", { activityConfig: this.activityConfig });
    RollTips.show(DynamicConfigData.Desc.Koi_Desc9);
    return false;
  }

  private get isBusy() {
    // Covers both phases of a draw: waiting for the server, then the animation.
    return this.isShowing || this.model.isDrawing;
  }

  private onDraw(isTen: boolean) {
    const { Koi_Desc10, Koi_Desc13 } = DynamicConfigData.Desc;
    // The choice comes before the other checks, as the server refuses a draw without a grand
    // prize.
    if (!this.hasChosen()) return;
    if (this.isBusy) RollTips.show(Koi_Desc10);
    else if (this.model.bAuto) RollTips.show(Koi_Desc13);
    else this.model.draw(isTen);
  }

  private onAutoTen() {
    const { model } = this;
    if (!this.hasChosen()) return;
    // Only switching on has to wait for the current draw. Switching off works at any moment.
    if (!model.bAuto && this.isBusy) return RollTips.show(DynamicConfigData.Desc.Koi_Desc10);
    model.bAuto = !model.bAuto;
  }

  Koi_Auto_Changed() {
    this.ui.btn_auto_ten.setPages({ isAutoCtrl: this.model.bAuto ? "running" : "off" });
  }

  /** Updates that arrived during the draw were held back. */
  Activity_KoiDraw_StartDrawFail() {
    this.showRound();
  }

  Activity_KoiDraw_StartDrawResp(_event: string, { drawIndex = [], reward }: DrawReply) {
    const { model, queue } = this;
    // Set before the first step, so that an update arriving meanwhile can't light the lamps ahead
    // of their animation.
    this.isShowing = true;
    this.pending = reward;
    // The empty step adds a pause after the hit. One lamp without a line takes 0.15 + 0.1, and the
    // prizes follow 0.3 later, at about 0.55.
    for (const place of drawIndex)
      queue.add(DELAYS.hit, () => this.playHit(place)).add(DELAYS.afterHit, () => {});
    for (const line of model.newLineInfo)
      queue.add(DELAYS.line, () => this.playLine(line)).add(DELAYS.afterLine, () => {});
    // A full pond gets three more steps between the last line and the prizes.
    if (model.allClear)
      queue
        .add(DELAYS.grid, () => this.playAll("h_5"))
        .add(DELAYS.clear, () => this.playAll("h_4"))
        .add(DELAYS.goldFish, () => {
          this.showAllClear();
          this.play("showGoldFish");
        });
    queue.add(model.allClear ? DELAYS.lastRewards : DELAYS.rewards, () => {
      // The prizes open while the window still counts as busy; draws are possible again right
      // after.
      this.showRewards();
      this.isShowing = false;
    });
    queue.start();
  }

  /**
   * Places are counted from 1 and rows from 0. A place without a row plays just the sound.
   */
  private playHit(place: number) {
    const lamp = this.ui.list_grid.getRows()[place - 1];
    lamp?.setPages({ isGot: "lit" });
    if (lamp) playEffect(lamp.ui.effectLoader, EFFECT, "h_1");
    playSound("1077jinlidianliang");
  }

  private playLine(line: number) {
    const holder = this.ui[`loader_line${line}` as "loader_line1"];
    const animation = DIAGONALS.includes(line) ? "h_3" : "h_2";
    const effect = addSkeleton(holder, EFFECT, { animation, loops: false });
    this.scheduleOnce(() => effect.destroy(), 1.1);
    this.lineRewardCell(line).setPages({ isGotCtrl: "got" });
    // Counted here and not read from the model, so the label and bars rise with each line as it
    // appears.
    this.lines++;
    this.showLines();
    playSound("1078jinlilianxian");
  }

  private playAll(animation: string) {
    playEffect(this.ui.loader_all_grid, EFFECT, animation);
    if (animation === "h_5") playSound("1079jinliwancheng");
  }

  private showRewards() {
    const rewards = this.pending;
    // Cleared before opening, so a later call, such as the one on leaving, doesn't show the same
    // prizes again.
    this.pending = undefined;
    if (rewards) ViewManager.open("KoiRewardView", { rewards, activityConfig: this.activityConfig });
  }

  // Events

  ActTreasureViwe_update() {
    // Redrawing during a draw would reveal its result early. The animation brings the lamps and
    // lines up to date by itself.
    if (!this.isBusy) this.showRound();
  }

  Activity_KoiDraw_OpenNewRoundResp() {
    this.showRound();
  }

  Activity_KoiDraw_SelectKoiBigRewardResp() {
    this.showLines();
  }

  Activity_KoiDraw_GetCumLigatureRewardResp() {
    this.showLines();
  }

  Activity_KoiDraw_GetRecordListResp(_event: string, winners: readonly Records["DrawRecord"][] | undefined) {
    BindManager.addBind(WinnerTicker, this.ui.list_record).setData(winners);
  }

  override _exit() {
    // Drops the steps that haven't run, including the one that shows the prizes, which is why
    // `showRewards` is called below.
    this.queue.stop();
    this.model.pauseBoxes(false);
    // Automatic draws don't go on without the window.
    this.model.bAuto = false;
    this.showRewards();
  }
}

const playSound = (name: string) => SoundManager.playSound(`Sound/skill/${name}.mp3`, 100);
