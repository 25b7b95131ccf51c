/*
 * Lets the player draw prizes from a board of 15 positions and shows what came out. A tap on a
 * draw button goes through mayDraw to the model, and the reply arrives in Show_Draw_Reward, which
 * either shows the reward at once or fills places and starts the light. From then on runToNext and
 * tick take turns: runToNext takes the next position, and tick moves the light until it arrives,
 * then schedules runToNext after a rest. When places is empty, runToNext clears isRolling and
 * calls showReward. New draws are refused until then, because drawn and places have room for one
 * draw.
 */
import { FileCacheManager, SoundManager, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  type EventWindowArgs,
  eventWindowOf,
  pauseBoxOpening,
  playEffect,
  prizeName,
  RedManager,
  RollTips,
  StageBar,
  showEventFigure,
  WinnerTicker,
} from "#game";
import { FileDataType } from "#login";
import type { ActTreasureModel, DrawReply } from "./ActTreasureModel";
import { RunningLight } from "./RunningLight";
import { BOARD_PRIZE_COUNT } from "./sharedWithServer";

/** Seconds between two updates of the light, and for which it rests: on a single prize, and on each of ten. */
const TICK = 0.03;
/**
 * In a draw of ten, the light needs 15 to 29 ticks for each prize, about 0.45 to 0.87 seconds, so
 * with the rests the whole run lasts some 7 to 11 seconds.
 */
const [REST, REST_OF_TEN] = [1, 0.25];
/** In `t_SoundSkill`. */
const STEP_SOUND = 1060;

/**
 * After a draw a light runs around the board to each prize, unless the player skips the animation or draws
 * automatically.
 */
export class ActTreasureView extends eventWindowOf("ActTreasure/ActTreasureView") {
  override staysOpenAfterEvent = true;
  /**
   * Narrows the type only; without `declare`, a class field could be emitted that overwrites the
   * inherited value.
   */
  declare model: ActTreasureModel;
  private readonly light = new RunningLight(BOARD_PRIZE_COUNT);
  /**
   * Read when a reply arrives, so a change while the light is running counts from the next draw
   * on.
   */
  private jumpAnination = true;
  private isRolling = false;
  /** Positions of the prizes that the light still has to visit. */
  private places: number[] = [];
  private drawn: DrawReply = { rewards: [] };

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    this.backgroundPath = `UI/ActTreasure/mainBg${this.model.getPlace()}.jpg`;
  }

  override _initUI() {
    const { loader_bg, board, win } = this.ui;
    const { loader_bg1, loader_bg2, effectNode } = board.ui;
    const { btn_activity, btn_close, btn_gift, btn_hint, checkBox, icon_title, loaderRate, moneyItem } =
      win.ui;
    const { model } = this;
    const place = model.getPlace();
    loader_bg.url = this.backgroundPath;
    loader_bg1.url = "UI/ActTreasure/bg3.png";
    loader_bg2.url = `UI/ActTreasure/main_center${place}.png`;
    for (const cell of this.cells()) cell.setPages({ water: place ? "sea" : "lake" });
    playEffect(effectNode, "Spine/UI/gq_texiao", "animation", true);
    this.showOwnFigure(board.ui.figure);
    icon_title.text = this.eventName;
    const [{ type, code }] = model.getCostList(1);
    BindManager.bindMoneyItem(moneyItem).setData(code, type);
    this.showButtons();
    btn_close.addClickListener(() => this.closeView());
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.ActTreasure_desc, btn_hint));
    // `as const` keeps the view names as literal types, so that ViewManager.open can check them.
    for (const [button, view] of [
      [btn_activity, "ActTreasureTaskView"],
      [btn_gift, "ActTreasureGiftView"],
      [loaderRate, "ActTreasureRateView"],
    ] as const)
      button.addClickListener(() => ViewManager.open(view, { activityConfig: this.activityConfig }));
    RedManager.register(`V_ACTIVITY_${this.activityType ?? 0}_TASK`, btn_activity.ui.img_red);
    RedManager.register(`V_ACTIVITY_${this.activityType ?? 0}_GIFT`, btn_gift.ui.img_red);

    this.jumpAnination = FileCacheManager.getBoolForKey(this.skipKey, true);
    checkBox.selected = this.jumpAnination;
    checkBox.addClickListener(() => this.setSkipAnimation(!this.jumpAnination));
    model.GetRecordList();
    this.ActTreasureViwe_update();
    this.showLeft();
    this.pack_item_change();
    this.showRemaining(win.ui.lbl_time);
  }

  private get skipKey() {
    return `${FileDataType.DUNHUANG_JUMP_ANIMATION}${this.activityType}`;
  }

  private setSkipAnimation(isOn: boolean) {
    // Keeps the field, the check box and the stored value equal. The listener toggles the field,
    // not the state of the box.
    this.jumpAnination = this.ui.win.ui.checkBox.selected = isOn;
    FileCacheManager.setBoolForKey(this.skipKey, isOn);
  }

  // Draws

  private showButtons() {
    const { btn_auto, btn_one, btn_ten } = this.ui.win.ui;
    const { model } = this;
    BindManager.bindCostButton(btn_one).setData(model.getCostList(1)[0]);
    BindManager.bindCostButton(btn_ten).setData(model.getCostList(10)[0]);
    btn_one.addSingleTapListener(() => this.mayDraw(false) && model.drawReward(false));
    btn_ten.addSingleTapListener(() => this.mayDraw(true) && model.drawReward(true));
    btn_auto.addSingleTapListener(() => {
      // During a draw, automatic drawing is only requested for later. mayDraw then tests isBusy
      // again, so while that draw goes on it shows its tip and start isn't called.
      if (this.isBusy) model.run.startAfterManualStep();
      if (this.mayDraw(true)) model.run.start();
    });
  }

  private get isBusy() {
    return this.isRolling || this.model.isDrawing;
  }

  /**
   * Goes by the reply, not by the button that was tapped, so it is meaningful only once
   * Show_Draw_Reward has stored drawn.
   */
  private get isTen() {
    return this.drawn.rewards.length > 1;
  }

  private mayDraw(isTen: boolean) {
    if (this.isBusy) RollTips.show(DynamicConfigData.Desc.ActTreasure_desc4);
    // The cost isn't checked while a draw is going on, so the player gets one message at a time.
    return !this.isBusy && this.model.isCostEnough(isTen ? 10 : 1, true);
  }

  Show_Draw_Reward(_event: string, reply: DrawReply) {
    this.drawn = reply;
    if (this.jumpAnination || this.model.auto) return this.showReward();
    // A prize without a position on the board is dropped here, and the light passes over it.
    // showReward still shows it, because it reads drawn. If no position is left, runToNext goes
    // straight to showReward.
    this.places = reply.rewards.flatMap((prize) => this.model.getSortByReward(prize) ?? []);
    this.isRolling = true;
    this.runToNext();
  }

  /** A grand prize also gets its own popup. */
  private showReward() {
    const { model, drawn } = this;
    // A grand prize ends automatic drawing.
    if (drawn.big) model.auto = false;
    model.showNormalReward(drawn.rewards);
    this.showLeft();
    if (drawn.big) model.showNormalReward(drawn.rewards, true);
  }

  // The moving light

  private readonly runToNext = () => {
    const place = this.places.shift();
    // Positions count from 1, so a falsy value means that the list is used up.
    if (place) {
      this.light.moveTo(place, this.isTen);
      this.schedule(this.tick, TICK);
      return;
    }
    this.isRolling = false;
    this.showReward();
  };

  /**
   * An arrow function in a field, like runToNext: unschedule must get the same function object as
   * schedule, and `this` must stay bound when the scheduler calls it.
   */
  private readonly tick = (seconds: number) => {
    // At the start of a single draw the speed is 2000 and a position is 100 wide: one tick of 0.03
    // seconds covers 60, two cover 120, so the light moves at every second tick.
    const { hasMoved, isSoundDue } = this.light.tick(seconds);
    const step = DynamicConfigData.t_SoundSkill[STEP_SOUND];
    if (isSoundDue && step) SoundManager.playSound(`Sound/skill/${step.soundRes}.mp3`, step.volume);
    if (hasMoved) this.showLight();
    if (this.light.needMoveDis > 0) return;
    // Without this, each further tick during the rest would find needMoveDis at 0 and schedule
    // runToNext once more.
    this.unschedule(this.tick);
    this.scheduleOnce(this.runToNext, this.isTen ? REST_OF_TEN : REST);
  };

  private showLight() {
    for (const [i, cell] of this.cells().entries()) {
      // The array counts from 0, the light from 1.
      const isLit = i + 1 === this.light.curIndex;
      cell.setPages({ c2: isLit ? "lit" : "dark" });
      if (isLit) playEffect(cell.ui.chooseEffect, "Spine/UI/kuang_texiao", "k4", true);
    }
  }

  // Updates

  ActTreasureViwe_update() {
    const { model } = this;
    const { list_reward, txt_total } = this.ui.win.ui;
    txt_total.text = StringUtil.format(DynamicConfigData.Desc.treasure_total, model.totalTimes);
    BindManager.addBind(StageBar, list_reward).setData(model.getLimitReward(), model.totalTimes, () =>
      model.GetTimesReward(),
    );
    this.showBoard();
  }

  pack_item_change() {
    // Goes by the cost of ten draws, even if the player can afford a single one.
    this.ui.win.setPages({ typeCtrl: this.model.isCostEnough(10) ? "ready" : "short" });
  }

  ActTreasureViwe_records(_event: string, winners: readonly Records["DrawRecord"][] | undefined) {
    BindManager.addBind(WinnerTicker, this.ui.win.ui.list_record).setData(winners);
  }

  /** Call it after the light has stopped, or it gives the result away. */
  private showLeft() {
    this.ui.board.ui.txt_times.text = StringUtil.format(
      DynamicConfigData.Desc.ActPrayLottery_tip1,
      this.model.getLeft(),
    );
  }

  // Prizes on the board

  private cells() {
    const { ui } = this.ui.board;
    // The cast gives every cell the type of the first one, since the computed name is just a
    // string to the compiler.
    return Array.from({ length: BOARD_PRIZE_COUNT }, (_, i) => ui[`itemCell${i + 1}` as "itemCell1"]);
  }

  private showBoard() {
    const { model } = this;
    for (const [i, cell] of this.cells().entries()) {
      const place = model.getConfigByInde(i + 1);
      cell.visible = place !== undefined;
      if (!place) continue;
      const { max, reward } = place;
      // With a max of 5 and 2 already drawn, 3 are left. A position without a count has not been
      // drawn yet, and the result never falls below 0.
      const left = Math.max(0, max - (model.sortCount[i + 1]?.count ?? 0));
      BindManager.bindItemCell(cell.ui.itemCell).setEntry(reward[0]);
      // A max of 0 shows no number at all, rather than "0 left".
      cell.ui.txt_num.text = max > 0 ? StringUtil.format(DynamicConfigData.Desc.ActTreasure_desc3, left) : "";
      cell.setPages({ c1: i === 0 ? "grand" : "common" });
    }
    this.showGrand();
  }

  /** On the island in the middle of the board. */
  private showGrand() {
    const { model: holder, modelPic, sign } = this.ui.board.ui;
    const place = this.model.getConfigByInde(1);
    if (!place) return;
    // Takes the first entry of each list; an empty list in the configuration would throw here.
    const {
      reward: [prize],
      scaleAndPos: [{ p1: x, p2: y, size: scale }],
      animationAndSkin: [{ s1: animation, s2: skin }],
    } = place;
    sign.text = prizeName(prize);
    // The values after the spread replace fields of the same name in place.
    showEventFigure(holder, modelPic, { ...place, animation, skin, pos: { x, y }, scale });
  }

  override closeView() {
    this.model.auto = false;
    // Leaving early must not hide the prizes: runToNext won't get to show them, so they are shown
    // now. The flag has to be read before it is cleared below.
    if (this.isRolling) this.model.showNormalReward(this.drawn.rewards);
    this.isRolling = false;
    super.closeView();
  }

  override _exit() {
    if (this.isRolling) pauseBoxOpening(false);
  }
}
