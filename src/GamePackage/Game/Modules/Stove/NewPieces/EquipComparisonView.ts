import { Scheduler } from "#core";
import { Clock } from "#engine";
import {
  Alert,
  DynamicConfigData,
  type EquipRecord,
  ModelManager,
  PathConfiger,
  qualityOfPiece,
  resizeToFitPart,
  startGuideOnce,
} from "#game";
import { fillCard, playArrival } from "../../Equip/pieceCard";
import { pendingEquipWindowOf } from "./PendingEquipWindow";

/** Compares a new piece of equipment with the one worn in the same slot. The player wears or sells it. */
export class EquipComparisonView extends pendingEquipWindowOf("ItemTips/EquipComparisonView") {
  /** Without `equipTempData`, the first piece that is waiting for a decision is shown. */
  declare _args: { equipTempData?: EquipRecord };
  protected override isLarge = true;
  protected override needsNoLazyPages = true;
  private curEquipTempData?: EquipRecord;
  /** `former`: worn until just now. */
  private pieceRole: "new" | "former" = "new";
  /** Worn when the comparison began. Cleared once a sale starts. */
  private wearEquipData?: EquipRecord;

  override _initUI() {
    const { btn_check1, btnReplace, btnReplace2, btnSell } = this.ui;
    btn_check1.selected = this.model.autoSell;
    btn_check1.addClickListener(() => this.model.setAutoSell(!this.model.autoSell));
    this.onDecision(btnReplace, () => this.askToWear());
    this.onDecision(btnReplace2, () => this.wear(this.curEquipTempData));
    this.onDecision(btnSell, () => this.askToSell());
    this.redraw();
  }

  override _onUIShowAgain(args: this["_args"]) {
    super._onUIShowAgain(args);
    this.redraw();
  }

  /** Not only after this window's requests, so check which of the two compared pieces is waiting for a decision now. */
  equip_change() {
    if (!this._isActive) return;
    const { wearEquipData: former, curEquipTempData: piece } = this;
    if (former && this.model.isWaiting(former)) {
      if (this.sellsFormer) this.sell(former);
      else {
        this.compare(former, "former");
        this.askedAt = Clock.now();
      }
    } else if (!piece || !this.model.isWaiting(piece)) this.closeView();
  }

  /** The estimated power depends on the player's attributes, which arrive after the equipment. */
  roleAttrs_change() {
    const piece = this.curEquipTempData;
    if (this._isActive && piece && this.model.isWaiting(piece)) this.draw(piece);
  }

  private redraw() {
    const piece = this._args.equipTempData ?? this.model.getEquipTempList().at(0);
    if (!piece) return this.closeViewNextFrame();
    const maySell = ModelManager.PlayerModel.level >= DynamicConfigData.t_FurnaceConst[0].autoSellLevel;
    const { isFilterLow } = ModelManager.StoveModel;
    this.setPages({ autoSell: maySell ? "yes" : "no", filter: isFilterLow ? "low" : "fine" });
    this.compare(piece, "new");
    // On a slow connection, the player may decide before the guide begins.
    if (this.wearEquipData) startGuideOnce("firstSellEquip", () => this.model.isSoldOrWorn(piece.uuid));
  }

  private compare(piece: EquipRecord, role: "new" | "former") {
    const { EquipComponent1: wornCard, EquipComponent2: card } = this.ui.win.ui;
    const worn = this.model.getWearEquipByType(piece.type);
    this.curEquipTempData = piece;
    this.wearEquipData = worn;
    this.pieceRole = role;
    this.draw(piece);
    const [shown, quality] =
      role === "former" && worn ? [wornCard, qualityOfPiece(worn)] : [card, qualityOfPiece(piece)];
    // The first frame is busy with drawing the window.
    Scheduler.scheduleNextFrame(this.whileOpen(() => playArrival(shown, quality)));
  }

  private draw(piece: EquipRecord) {
    const { pieceRole } = this;
    const { win, btnReplace, btnReplace2, btnSell } = this.ui;
    const { EquipComponent1: wornCard, EquipComponent2: card, emptySlot } = win.ui;
    const worn = this.model.getWearEquipByType(piece.type);
    this.setPages({ c1: worn ? "compared" : "alone", standing: pieceRole });
    wornCard.visible = Boolean(worn);
    emptySlot.visible = !worn;
    emptySlot.ui.default.url = PathConfiger.getEquipItemDefIcon(piece.type);
    const heights = [
      fillCard(card, pieceRole, piece, worn),
      worn ? fillCard(wornCard, "worn", worn, piece) : 0,
    ];
    resizeToFitPart(win, card, Math.max(...heights));

    const isBetter = this.model.isBetter(piece);
    for (const button of [btnReplace, btnReplace2]) button.setPages({ advised: isBetter ? "yes" : "no" });
    btnSell.setPages({ advised: isBetter ? "no" : "yes" });
  }

  private askToWear() {
    const piece = this.curEquipTempData;
    // A piece that was just put on stays visible until the replaced one is sold.
    if (!piece || this.model.isSoldOrWorn(piece.uuid)) return;
    const wear = () => this.wear(piece, Boolean(this._args.equipTempData));
    if (!this.model.autoSell || this.model.checkEquipBetter([piece.uuid])) wear();
    else Alert.show({ text: DynamicConfigData.Desc.sell_equip_tips2, type: "yes_no", onYes: wear });
  }

  /** The player's setting, if their level has unlocked it. */
  private get sellsFormer() {
    return this.pageOf("autoSell") === "yes" && this.model.autoSell;
  }

  private wear(piece?: EquipRecord, timeSync?: boolean) {
    const { wearEquipData: former, sellsFormer } = this;
    if (!piece) return;
    this.model.reqWear(piece, timeSync, () => {
      // Sell the piece that this request has replaced, not the window's current one: meanwhile the player may have
      // closed the window, or moved on to another piece.
      if (former && sellsFormer) this.model.reqSell([former.uuid]);
    });
  }

  private askToSell() {
    const piece = this.curEquipTempData;
    if (piece && !this.model.checkEquipBetter([piece.uuid], () => this.sell(piece))) this.sell(piece);
  }

  private sell({ uuid }: EquipRecord) {
    const shown = this.curEquipTempData;
    this.wearEquipData = undefined;
    // The player may have opened another piece meanwhile.
    this.model.reqSellOne(uuid, () => shown === this.curEquipTempData && this.closeView());
  }
}
