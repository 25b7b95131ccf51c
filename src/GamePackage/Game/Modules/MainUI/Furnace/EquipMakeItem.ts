import { Dispatcher, LayerDepth, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  ActivityType,
  BigNumUtil,
  binderOf,
  ConstConfiger,
  DynamicConfigData,
  finestPiece,
  HomeDot,
  homeDot,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  PrivilegeCardType,
  qualityOfPiece,
  RedManager,
  RollTips,
  type ShownPiece,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import type { UIComponent } from "#uikit";
import { FurnaceFigure } from "./FurnaceFigure";

declare global {
  interface Binders {
    EquipMakeItem: EquipMakeItem;
  }
}

/** Seconds for which a new piece floats before anything is done with it, and for which a tap waits for the server. */
const ADMIRING = 0.7;
const PATIENCE = 1;
/** With the main screen's height added, this moves a toast onto the page bar, clear of the windows and their buttons. */
const TOAST_AT_FOOT = -442;
/** Where it works on while a window covers the main screen. */
const PARKED_X = -5000;

/** The furnace of the main screen: a tap makes a piece, and automatic batches are shown and sold here. */
export class EquipMakeItem extends binderOf("MainUI/EquipMakeItem") {
  /** The look that it was built for. */
  spineId = "";
  /** From a tap until its window opens, and while a batch is in the fire. */
  private inAnim = false;
  /** Waits for the server; to open a single piece's window; to deal with a batch. */
  private replyTimer?: ScheduleHandle;
  private timerId?: ScheduleHandle;
  private sellAnimScheId?: ScheduleHandle;
  /** The piece that stands for the batch in the fire. */
  private sellInfo?: ShownPiece;
  private figure?: FurnaceFigure;
  private cardPlace?: { x: number; y: number };
  private home?: { parent: UIComponent; index: number };

  private get model() {
    return ModelManager.EquipModel;
  }

  override _initUI() {
    const { ui } = this;
    const look = this.model.figure;
    this.dismantle();
    this.spineId = `${look.id}`;
    this.turn({ stoveBgCtrl: Math.max(0, Object.keys(DynamicConfigData.t_Figue).indexOf(this.spineId)) });
    this.figure = new FurnaceFigure(ui.makeEffect, look, ui.equipMakeLevelBtn, () => this.popOut());
    RedManager.register("M_StoveUp", homeDot(ui.equipMakeLevelBtn.ui.red_image, HomeDot.Growth));
    RedManager.register("v_autoNum_change", homeDot(ui.btnAutoStove.ui.img_red, HomeDot.Growth));
    this.spin(ModelManager.StoveModel.isAutoRunning);
    this.module_open();
    if (ModelManager.LoginModel.hadEnterGame) this.Login_PlayerDataFinished();
    // A batch that was in the old pot's fire goes into the new one's.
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
    for (const timer of ["replyTimer", "timerId", "sellAnimScheId"] as const) this.cancel(timer);
    this.figure?.destroy();
    this.figure = this.sellInfo = undefined;
    this.inAnim = false;
  }

  /** Hidden things stand still, so it leaves the covered main screen for a place out of sight. */
  onHide() {
    const { view } = this;
    if (this.home || !view.parent) return;
    this.home = { parent: view.parent, index: view.parent.getChildIndex(view) };
    ViewManager.getParentLayer(LayerDepth.Zero).addChild(view).x = PARKED_X;
  }

  onShow() {
    if (!this.home) return;
    this.home.parent.addChildAt(this.view, this.home.index).x = 0;
    this.home = undefined;
  }

  // What it shows

  Login_PlayerDataFinished() {
    this.Furnace_Info_Change();
    this.money_change();
    this.equip_change();
  }

  Furnace_Info_Change() {
    this.ui.equipMakeLevelBtn.ui.txt_level.text = `${this.model.getFurnaceInfo().level ?? 1}`;
  }

  money_change() {
    const hasNum = ModelManager.PlayerModel.getMoneyByType(ModelManager.StoveModel.cost.code);
    this.ui.equipMakePanel.ui.txt_consume.text = BigNumUtil.bigStrToChinese(`${hasNum}`);
  }

  update_careerInfo() {
    this.figure?.redrawPiece();
  }

  equip_change() {
    if (!this.model.hasEquipTemp()) this.ui.equipWaitLookBtn.visible = false;
    if (this.inAnim || ModelManager.StoveModel.isAutoRunning) return;
    this.cancel("sellAnimScheId");
    this.showWaiting();
  }

  private showWaiting() {
    const piece = finestPiece(this.model.getEquipTempList());
    if (piece) this.figure?.showPiece(piece);
    else this.figure?.hidePiece();
  }

  // One piece

  private tapped() {
    const { StoveModel } = ModelManager;
    const wasShowingBatch = Boolean(this.sellAnimScheId);
    this.play("pressed");
    StoveModel.noteTap();
    if (StoveModel.isLimitAuto()) {
      this.model.setCheckAutoRestart(false);
      StoveModel.isAutoRunning = false;
    } else Dispatcher.dispatchEvent("Stove_Begin_Stop");
    if (this.inAnim || this.timerId) return;
    StoveModel.endRun();
    this.equip_change();
    if (wasShowingBatch) this.openWaiting();
    else this.produce();
  }

  /** Nothing new is made while pieces wait. */
  private produce() {
    const { StoveModel } = ModelManager;
    if (this.openWaiting() || !StoveModel.canPay(StoveModel.cost)) return;
    const giveUp = this.whileOpen(() => {
      this.cancel("replyTimer");
      this.inAnim = false;
      this.figure?.giveUp();
    });
    const forge = this.whileOpen(() => {
      this.cancel("replyTimer");
      const [first] = this.model.getEquipTempList();
      if (first) this.forge(first);
      else giveUp();
    });
    this.sellInfo = undefined;
    this.inAnim = true;
    this.figure?.expect();
    this.replyTimer = Scheduler.scheduleOnce(PATIENCE, giveUp);
    const take = ({ equipData }: Requests["Furnace_GetEquip"]["reply"]) => {
      ModelManager.EquipModel.setLoginEquipData({ addEquipData: equipData });
      forge();
    };
    RPCReq.send("Furnace_GetEquip", {}, take, giveUp, giveUp);
  }

  private forge(piece: ShownPiece) {
    this.inAnim = true;
    const haste = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.FurnaceSpeedUp);
    this.figure?.produce(qualityOfPiece(piece), 1 + haste / 10_000);
  }

  private popOut() {
    const { sellInfo } = this;
    this.cancel("sellAnimScheId");
    this.cancel("timerId");
    if (sellInfo) return this.popOutBatch(sellInfo);
    this.showWaiting();
    if (!this.model.hasEquipTemp()) {
      this.inAnim = false;
      return this.spin(ModelManager.StoveModel.isAutoRunning);
    }
    this.timerId = Scheduler.scheduleOnce(ADMIRING, () => {
      this.timerId = undefined;
      this.inAnim = false;
      if (!this.openWaiting()) this.showWaiting();
    });
  }

  /** The answer is whether any wait. */
  private openWaiting() {
    const count = this.model.getFirstBatch().length;
    this.spin(false);
    this.ui.equipWaitLookBtn.visible = false;
    if (count > 0) this.offer(count);
    return count > 0;
  }

  /** It never interrupts another window: a button then waits for the player's return. */
  private offer(count: number) {
    if (!ViewManager.isInMainUIView()) this.ui.equipWaitLookBtn.visible = true;
    else if (count > 1) ViewManager.open("EquipHasView");
    else ViewManager.open("EquipComparisonView", {});
  }

  // Automatic refining

  private openSettings() {
    const { StoveModel } = ModelManager;
    if (!StoveModel.mayRefine(true)) return;
    this.cancel("sellAnimScheId");
    this.inAnim = false;
    if (!this.timerId && !this.openWaiting()) ViewManager.open("StoveAutoEquipView");
    StoveModel.endRun();
    this.equip_change();
  }

  Stove_Begin_Auto() {
    this.spin(ModelManager.StoveModel.isAutoRunning);
  }

  Stove_Begin_Stop() {
    this.sellInfo = this.model.equipAutoStoveInfo = undefined;
    if (!this.inAnim && !this.timerId) this.spin(false);
  }

  Stove_Show_Sell() {
    const { passList = [], sellList = [] } = this.model.equipAutoStoveInfo ?? {};
    const piece = finestPiece(passList) ?? finestPiece(sellList);
    if (this.inAnim || !piece) return;
    this.spin(true);
    this.cancel("sellAnimScheId");
    this.sellInfo = piece;
    this.forge(piece);
  }

  private popOutBatch(piece: ShownPiece) {
    this.figure?.showPiece(piece);
    this.sellInfo = undefined;
    this.inAnim = false;
    this.sellAnimScheId = Scheduler.scheduleOnce(ADMIRING, () => {
      this.sellAnimScheId = undefined;
      this.settleBatch();
    });
  }

  /** Sells what failed the filters, offers what passed them, and goes on. */
  private settleBatch() {
    const { StoveModel } = ModelManager;
    const batch = this.model.equipAutoStoveInfo;
    if (!batch) return this.showWaiting();
    const uuids = batch.sellList.flatMap((piece) => (this.model.isWaiting(piece) && piece.uuid) || []);
    const isDeciding =
      ViewManager.isOpenView("EquipHasView") || ViewManager.isOpenView("EquipComparisonView");
    if (uuids.length === 0) this.showSell();
    else if (isDeciding) this.spin(false);
    else
      this.model.reqSell(
        uuids,
        this.whileOpen(() => this.showSell()),
      );

    if (!StoveModel.isAutoRunning) this.showWaiting();
    else if (StoveModel.checkConsume()) Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    else {
      RollTips.show(DynamicConfigData.Desc.stove_ticketId_tips4);
      StoveModel.endRun();
    }
    if (batch.passList.length === 0) this.figure?.hidePiece();
  }

  private showSell() {
    const passed = this.model.equipAutoStoveInfo?.passList.length;
    this.model.equipAutoStoveInfo = undefined;
    this.spin(ModelManager.StoveModel.isAutoRunning);
    if (!passed) return;
    // Where toasts stand, the window that comes up has its title and the pieces, and another one what it celebrates.
    const { view: home } = ViewManager.getView("MainUIView") || {};
    const lower = home ? home.height + TOAST_AT_FOOT : 0;
    RollTips.show(DynamicConfigData.Desc.stove_equip_tips, 1, undefined, lower);
    this.offer(passed);
  }

  /** The wheel of the automatic button turns while it works. */
  private spin(isTurning: boolean) {
    const turning = this.ui.btnAutoStove.getTransition("t3");
    if (turning?.playing === isTurning) return;
    if (isTurning) turning?.play();
    else turning?.stop(false);
    this.ui.btnAutoStove.ui.light.visible = isTurning;
  }

  private cancel(timer: "replyTimer" | "timerId" | "sellAnimScheId") {
    Scheduler.unschedule(this[timer]);
    this[timer] = undefined;
  }

  // Doors that come and go

  module_open() {
    const isReviewed = SDKUtil.isIosReview();
    this.ui.btnChange.visible = !isReviewed && ModuleUtil.moduleOpen(ModuleId.StoveChange.id, false);
    this.ui.btnAutoStove.turn({ lock: ModelManager.StoveModel.mayRefine() ? "open" : "locked" });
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
    const { x, y } = (this.cardPlace ??= { x: button.x, y: button.y });
    const lastDay = ConstConfiger.getValueByKey("MonthOpenDayLimit");
    ModelManager.PrivilegeModel.btnCardTypeVisible(button, PrivilegeCardType.k_Monthly, lastDay);
    button.setPosition(x + right, y + down);
  }
}
