/*
 * Runs the furnace as a small state machine: Idle, Requesting, Working, Showing and back to Idle.
 * A tap requests one piece through `produce`, while a batch from the automatic mode enters through
 * `Stove_Show_Sell` and skips the request. Both go on to `forge`, whose animation calls `popOut`,
 * and a timer then runs `settle`, which sells, offers or starts on a batch that came in meanwhile.
 * `sellInfo` marks the batch case; the batch itself stays in the model's `equipAutoStoveInfo`, so
 * it outlives a rebuilt figure.
 */
import { LayerDepth, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  BigNumUtil,
  binderOf,
  ConstConfiger,
  DynamicConfigData,
  finestPiece,
  HomeDot,
  isPlayerFree,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  PrivilegeCardType,
  qualityOfPiece,
  RedManager,
  RollTips,
  type ShownPiece,
  withHomeDotLimit,
} from "#game";
import { SDKUtil } from "#login";
import type { UIComponent } from "#uikit";
import type { BatchSplit } from "../../Equip/EquipModel";
import { FurnaceFigure } from "./FurnaceFigure";

declare global {
  interface Binders {
    EquipMakeItem: EquipMakeItem;
  }
}

/**
 * Changed through `enterState`. Requesting and Showing are entered with a timer, but Working has
 * none: it lasts until the pot's animation reports the piece to `popOut`, or until another method
 * resets the furnace.
 */
enum FurnaceState {
  Idle,
  Requesting,
  Working,
  /** The new piece floats above the furnace, and is then offered or sold. */
  Showing,
}

const SHOW_SECONDS = 0.7;
const REPLY_TIMEOUT_SECONDS = 1;
const PARKED_X = -5000;

/** The furnace. Batches made automatically are shown and sold here, too. */
export class EquipMakeItem extends binderOf("MainUI/EquipMakeItem") {
  /** Of the furnace's appearance. */
  spineId = "";
  private state = FurnaceState.Idle;
  /** Ends the current `state`. */
  private timer?: ScheduleHandle;
  /** The piece that stands for an automatically made batch. */
  private sellInfo?: ShownPiece;
  private figure?: FurnaceFigure;
  private cardPlace?: { x: number; y: number };
  /**
   * Where the view belongs while `onHide` has it parked; undefined while it is in its place.
   */
  private home?: { parent: UIComponent; index: number };

  private get model() {
    return ModelManager.EquipModel;
  }

  override _initUI() {
    const { ui } = this;
    const appearance = this.model.figure;
    // Must run before the new figure is built. The old figure may still hold the level button
    // inside its pot, and its `destroy` puts the button back at the place which the new figure
    // then records as the original one.
    this.dismantle();
    this.spineId = `${appearance.id}`;
    // The page is the position of the id among the table's keys. An id that isn't in the table
    // gives -1, which becomes page 0.
    this.setPages({ stoveBgCtrl: Math.max(0, Object.keys(DynamicConfigData.t_Figue).indexOf(this.spineId)) });
    this.figure = new FurnaceFigure(ui.makeEffect, appearance, ui.equipMakeLevelBtn, () => this.popOut());
    RedManager.register("M_StoveUp", withHomeDotLimit(ui.equipMakeLevelBtn.ui.red_image, HomeDot.Growth));
    RedManager.register("v_autoNum_change", withHomeDotLimit(ui.btnAutoStove.ui.img_red, HomeDot.Growth));
    this.spin(ModelManager.StoveModel.isAutoRunning);
    this.module_open();
    // Before the game is entered there is nothing to fill in yet, and the event of this name does
    // it later. After a rebuild that event may be long over, so its handler is called directly.
    if (ModelManager.LoginModel.hadEnterGame) this.Login_PlayerDataFinished();
    // If the furnace was rebuilt with another appearance, it continues with its batch.
    this.Stove_Show_Sell();
  }

  override _initEvent() {
    const { ui } = this;
    ui.equipMakeBtn.addClickListener(() => this.tapped());
    ui.btnAutoStove.addClickListener(() => this.openSettings());
    ui.equipWaitLookBtn.addClickListener(() => this.produce());
    ui.equipMakeLevelBtn.addClickListener(() => ViewManager.open("StoveUpgradeView"));
    ui.btnChange.addClickListener(() => ViewManager.open("StoveChangeView"));
    ui.btn_cardMonth.addClickListener(() => ModuleUtil.openModule(ModuleId.Privilege_Month.id));
  }

  override _exit() {
    this.dismantle();
  }

  private dismantle() {
    this.enterState(FurnaceState.Idle);
    this.figure?.destroy();
    this.figure = this.sellInfo = undefined;
  }

  /**
   * Cancels the timer of the previous state first, so that an old timeout or `settle` can't act on
   * a newer state. Without `after`, the new state has no time limit.
   */
  private enterState(state: FurnaceState, seconds = 0, after?: () => void) {
    Scheduler.unschedule(this.timer);
    this.state = state;
    this.timer = after && Scheduler.scheduleOnce(seconds, after);
  }

  /** If the furnace were hidden with the home screen, it would stop, because hidden components don't run. */
  onHide() {
    const { view } = this;
    // A second call while parked would record the parking layer as the home, and `onShow` could no
    // longer put the view back.
    if (this.home || !view.parent) return;
    this.home = { parent: view.parent, index: view.parent.getChildIndex(view) };
    // Far left of the screen, the view stays active, so timers and animations go on unseen.
    ViewManager.getParentLayer(LayerDepth.Zero).addChild(view).x = PARKED_X;
  }

  onShow() {
    if (!this.home) return;
    // The old index restores the drawing order among the siblings, and x = 0 undoes the parking
    // offset.
    this.home.parent.addChildAt(this.view, this.home.index).x = 0;
    this.home = undefined;
  }

  // Display

  Login_PlayerDataFinished() {
    this.Furnace_Info_Change();
    this.money_change();
    this.equip_change();
  }

  Furnace_Info_Change() {
    this.ui.equipMakeLevelBtn.ui.txt_level.text = `${this.model.getFurnaceInfo().level ?? 1}`;
  }

  money_change() {
    // Shows how much the player owns of the currency that a piece costs, not the price.
    const hasNum = ModelManager.PlayerModel.getMoneyByType(ModelManager.StoveModel.cost.code);
    this.ui.equipMakePanel.ui.txt_consume.text = BigNumUtil.bigStrToChinese(`${hasNum}`);
  }

  update_careerInfo() {
    this.figure?.redrawPiece();
  }

  /**
   * Can hide the button for waiting pieces but doesn't show it; that is left to `offer` and
   * `view_close`. The floating piece is left alone during work and in automatic mode, where it
   * belongs to the current production.
   */
  equip_change() {
    if (!this.model.hasEquipTemp()) this.ui.equipWaitLookBtn.visible = false;
    if (this.state === FurnaceState.Idle && !ModelManager.StoveModel.isAutoRunning) this.showWaiting();
  }

  private showWaiting() {
    const piece = finestPiece(this.model.getEquipTempList());
    if (piece) this.figure?.showPiece(piece);
    else this.figure?.hidePiece();
  }

  // Single pieces

  private tapped() {
    const { StoveModel } = ModelManager;
    // Read before `endRun`, because a `Stove_Begin_Stop` in between would clear `sellInfo` and
    // change the answer.
    const isShowingBatch = this.isShowingBatch;
    this.play("pressed");
    StoveModel.taps.addTap();
    StoveModel.endRun();
    // While a piece is requested, made or about to be offered, a tap just counts and ends the
    // automatic run. Tapping a batch on display goes further: it cancels the pending `settle`, so
    // the pieces aren't sold but opened for a decision.
    if (this.state !== FurnaceState.Idle && !isShowingBatch) return;
    this.returnToIdle();
    if (isShowingBatch) this.openWaiting();
    else this.produce();
  }

  /** If so, the new piece will be offered or sold by itself. */
  get isAtWork() {
    return this.state !== FurnaceState.Idle;
  }

  private get isShowingBatch() {
    return this.state === FurnaceState.Showing && this.sellInfo !== undefined;
  }

  private returnToIdle() {
    this.enterState(FurnaceState.Idle);
    this.showWaiting();
  }

  /** If earlier pieces still wait for the player's decision, opens these instead. */
  private produce() {
    const { StoveModel, PlayerModel } = ModelManager;
    // The order matters: waiting pieces are opened even if the player can't pay for a new one.
    if (this.openWaiting() || !PlayerModel.checkCostEnough(StoveModel.cost)) return;
    // Serves as the timeout, as the failure callback and for a reply that brought no piece. Once
    // `forge` has begun, the state is no longer Requesting and stays untouched.
    const giveUp = this.whileOpen(() => {
      if (this.state === FurnaceState.Requesting) this.enterState(FurnaceState.Idle);
      this.figure?.stopWaitAnimation();
    });
    const forge = this.whileOpen(() => {
      const [first] = this.model.getEquipTempList();
      if (first) this.forge(first);
      else giveUp();
    });
    this.figure?.startWaitAnimation();
    // Entered before the request is sent. If the answer came at once, entering Requesting
    // afterwards would overwrite Working, and `popOut` would then ignore the finished piece.
    this.enterState(FurnaceState.Requesting, REPLY_TIMEOUT_SECONDS, giveUp);
    StoveModel.reqPiece(forge, giveUp);
  }

  private forge(piece: ShownPiece) {
    this.enterState(FurnaceState.Working);
    const speedUp = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.FurnaceSpeedUp);
    // The privilege value counts in ten-thousandths: 2500 gives 1 + 0.25, a speed of 1.25.
    this.figure?.produce(qualityOfPiece(piece), 1 + speedUp / 10_000);
  }

  private popOut() {
    // The animation can still reach its event after the furnace was reset, for example by
    // `openSettings`. Such a late call must not start another round of showing and settling.
    if (this.state !== FurnaceState.Working) return;
    // After `Stove_Begin_Stop` has cleared `sellInfo` during the work, the finest waiting piece is
    // shown in place of the batch's.
    const piece = this.sellInfo ?? finestPiece(this.model.getEquipTempList());
    if (piece) this.figure?.showPiece(piece);
    else this.figure?.hidePiece();
    // With nothing to show, there is no reason to wait, so `settle` follows without the 0.7
    // seconds.
    this.enterState(FurnaceState.Showing, piece ? SHOW_SECONDS : 0, () => this.settle());
  }

  private settle() {
    // Has to be taken before `sellInfo` is cleared. A batch in the model without `sellInfo` hasn't
    // been through the furnace yet, so it isn't settled here but shown first.
    const batch = this.sellInfo && this.model.equipAutoStoveInfo;
    this.sellInfo = undefined;
    this.enterState(FurnaceState.Idle);
    if (batch) this.settleBatch(batch);
    // An automatically made batch has arrived while a single piece was being made.
    else if (this.model.equipAutoStoveInfo) this.Stove_Show_Sell();
    else if (!this.openWaiting()) this.showWaiting();
  }

  /**
   * Returns whether pieces were waiting, even if `offer` merely showed the button for them.
   * Callers use this to decide whether they may go on. The wheel stops in either case.
   */
  private openWaiting() {
    const count = this.model.getFirstBatch().length;
    this.spin(false);
    this.ui.equipWaitLookBtn.visible = false;
    if (count > 0) this.offer(count);
    return count > 0;
  }

  /** If that would interrupt something, shows a button for later instead. */
  private offer(count: number) {
    if (!isPlayerFree() || ViewManager.isShow("MainUICopyView")) this.ui.equipWaitLookBtn.visible = true;
    else if (count > 1) ViewManager.open("EquipHasView");
    else ViewManager.open("EquipComparisonView", {});
  }

  private get isDeciding() {
    return ViewManager.isOpenView("EquipHasView") || ViewManager.isOpenView("EquipComparisonView");
  }

  /** Another screen may have closed the window that asks about the new equipment. */
  view_close() {
    // Limited to Idle, because during work `settle` will deal with the pieces itself, and to times
    // when neither decision window is open.
    if (this.model.refining === "onHold" && this.state === FurnaceState.Idle && !this.isDeciding)
      this.ui.equipWaitLookBtn.visible = this.model.hasEquipTemp();
  }

  // Automatic mode

  private openSettings() {
    const { StoveModel } = ModelManager;
    if (!StoveModel.mayAutoRefine()) return void ModuleUtil.moduleOpen(ModuleId.StoveAuto.id);
    // A single piece on display is offered within moments by `settle`. Going back to Idle here
    // would cancel that timer, so the settings don't open and the offer goes ahead.
    const isAboutToAsk = this.state === FurnaceState.Showing && !this.isShowingBatch;
    StoveModel.endRun();
    if (isAboutToAsk) return;
    this.returnToIdle();
    if (!this.openWaiting()) ViewManager.open("StoveAutoEquipView");
  }

  Stove_Begin_Auto() {
    this.spin(ModelManager.StoveModel.isAutoRunning);
  }

  /**
   * With `piecesArrived`, the new pieces are sold or offered as usual. Without it, the automatic mode ends, and all
   * pieces wait for the player.
   */
  Stove_Begin_Stop(_event: string, piecesArrived = false) {
    if (piecesArrived) return;
    // Work in progress isn't aborted. With both fields empty, `settle` finds no batch and opens
    // the waiting pieces instead of selling.
    this.sellInfo = this.model.equipAutoStoveInfo = undefined;
    // In the other states the wheel is stopped later, when `settle` reaches `openWaiting`.
    if (this.state === FurnaceState.Idle) this.spin(false);
  }

  Stove_Show_Sell() {
    const { passList = [], sellList = [] } = this.model.equipAutoStoveInfo ?? {};
    // Pieces that passed the filter take precedence as the one on display; a piece to be sold
    // stands for the batch if none passed.
    const piece = finestPiece(passList) ?? finestPiece(sellList);
    // A batch that arrives during a request or a single piece isn't lost: it stays in the model,
    // and `settle` calls this method again. A batch already on display gives way to the new one.
    if (!piece || (this.state !== FurnaceState.Idle && !this.isShowingBatch)) return;
    this.spin(true);
    this.sellInfo = piece;
    this.forge(piece);
  }

  /** While the player is deciding about other equipment, the pieces to be sold also wait for a decision. */
  private settleBatch({ sellList, passList }: BatchSplit) {
    const { StoveModel } = ModelManager;
    // Pieces that are no longer waiting, or have no uuid, turn into an empty array, which
    // `flatMap` drops.
    const uuids = sellList.flatMap((piece) => (this.model.isWaiting(piece) && piece.uuid) || []);
    const offerPassed = this.whileOpen(() => this.offerPassed(passList));
    // Cleared before anything is sold or offered, so that the same batch can't go through the
    // furnace twice.
    this.model.equipAutoStoveInfo = undefined;
    if (passList.length > 0) this.showWaiting();
    else this.figure?.hidePiece();
    // With nothing to sell, the passed pieces are offered at once. Otherwise they wait for the
    // sale to succeed, and if it fails, all waiting pieces are opened for a decision.
    if (uuids.length === 0) offerPassed();
    else if (this.isDeciding) this.spin(false);
    else
      this.model.reqSell(
        uuids,
        offerPassed,
        this.whileOpen(() => this.openWaiting()),
      );
    // Doesn't wait for the reply to the sale.
    if (StoveModel.isAutoRunning) StoveModel.continueRun();
  }

  private offerPassed(passList: readonly ShownPiece[]) {
    // Checked again, because this may run after the reply to the sale, when some pieces may
    // already have been dealt with.
    const passed = passList.filter((piece) => this.model.isWaiting(piece));
    this.spin(ModelManager.StoveModel.isAutoRunning);
    if (passed.length === 0) return;
    ModelManager.StoveModel.noteStop(passed.some((piece) => this.model.isBetter(piece)));
    RollTips.showAtFoot(DynamicConfigData.Desc.stove_equip_tips);
    this.offer(passed.length);
  }

  /** The wheel on the automatic button. */
  private spin(isTurning: boolean) {
    const turning = this.ui.btnAutoStove.getTransition("t3");
    // Repeated calls with the same value must not restart the turning wheel.
    if (turning?.playing === isTurning) return;
    if (isTurning) turning?.play();
    else turning?.stop(false);
    this.ui.btnAutoStove.ui.light.visible = isTurning;
  }

  // Buttons

  module_open() {
    const isReviewed = SDKUtil.isIosReview();
    this.ui.btnChange.visible = !isReviewed && ModuleUtil.isOpen(ModuleId.StoveChange.id);
    this.ui.btnAutoStove.setPages({ lock: ModelManager.StoveModel.mayAutoRefine() ? "open" : "locked" });
    this.placeCardButton();
  }

  ModuleOpen_CheckFinish() {
    this.module_open();
  }

  serverTime_crossDay() {
    this.placeCardButton();
  }

  furnace_Figue_Refresh() {
    this.placeCardButton();
  }

  gift_change(_event: string, type?: ActivityType) {
    if (type === ActivityType.Privilege) this.module_open();
  }

  private placeCardButton() {
    const { btn_cardMonth: button } = this.ui;
    const [right = 0, down = 0] = this.model.getSpineValue("coordinate");
    // The original place is remembered once and each offset is added to it, so repeated calls
    // don't add up. From (600, 300), an offset of (20, -10) gives (620, 290) however often this
    // runs.
    const { x, y } = (this.cardPlace ??= { x: button.x, y: button.y });
    const lastDay = ConstConfiger.getValueByKey("MonthOpenDayLimit");
    ModelManager.PrivilegeModel.btnCardTypeVisible(button, PrivilegeCardType.k_Monthly, lastDay);
    button.setPosition(x + right, y + down);
  }
}
