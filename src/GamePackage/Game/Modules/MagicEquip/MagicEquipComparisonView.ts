/*
 * Compares a received piece with the one worn in its slot and lets the player wear it or break it
 * down. Everything drawn comes from the piece in the arguments, which are replaced when the window
 * is shown again for another piece. A successful change is noticed through the update event, which
 * closes the window, and closing in turn asks the bag for the next offer.
 */
import { ViewManager } from "#core";
import {
  Alert,
  BagType,
  BindManager,
  DynamicConfigData,
  type GodEquipHole,
  MathUtil,
  ModelManager,
  PathConfiger,
  resizeToFitPart,
  startGuideOnce,
} from "#game";
import type { Part } from "#uikit";
import { type PieceStats, playArrival, showStats } from "../Equip/pieceCard";
import { choiceWindowOf } from "./ChoiceWindow";
import { conditionsOf, mayWear, pieceId, pieceQuality, pieceRow, pieceValues } from "./magicPieces";
import { showSkill } from "./showSkill";

const MAX_SPECIAL = 3;

export class MagicEquipComparisonView extends choiceWindowOf("ItemTips/MagicEquipComparisonView") {
  declare _args: { equipTempData: GodEquipHole };
  protected override isLarge = true;

  override _initUI() {
    const { btnReplace, btnReplace2, btnSell } = this.ui;
    // Pass the piece that is shown now: when the player confirms, the window may already show the next one.
    btnReplace.addClickListener(() => this.askToWear(this._args.equipTempData));
    // Sends the request at once, without the question that askToWear may put first.
    btnReplace2.addClickListener(() => this.model.reqWear(pieceId(this._args.equipTempData)));
    btnSell.addClickListener(() => this.askToBreakDown(this._args.equipTempData));
    this.redraw();
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.redraw();
  }

  Event_GodEquip_UpdateInfo() {
    if (this._isActive) this.closeView();
  }

  /** Another better piece may wait to be compared. */
  override closeView() {
    super.closeView();
    // While all windows are being left, an offer would open a new one in the middle of that.
    if (!ViewManager.isLeavingAll) ModelManager.PackModel.getGodEquipBag().offerNext();
  }

  private redraw() {
    const { win, btnReplace, btnReplace2, btnSell, conditionTips } = this.ui;
    const { EquipComponent1: wornCard, EquipComponent2: card, emptySlot } = win.ui;
    const piece = this._args.equipTempData;
    const worn = this.model.getWearEquipByType(piece.type);
    this.setPages({ c1: worn ? "compared" : "alone", conditions: mayWear(piece) ? "met" : "unmet" });
    wornCard.visible = Boolean(worn);
    emptySlot.visible = !worn;
    emptySlot.ui.default.url = PathConfiger.getMagicEquipItemDefIcon(piece.type);
    // Each card gets the other piece as its rival. The window follows the taller card: 420 and 500
    // give 500, and an empty slot counts as 0.
    const heights = [
      this.fillCard(card, "new", piece, worn),
      worn ? this.fillCard(wornCard, "worn", worn, piece) : 0,
    ];
    resizeToFitPart(win, card, Math.max(...heights));
    playArrival(card.ui.facts, pieceQuality(piece));
    conditionTips.text = conditionsOf(piece) || DynamicConfigData.Desc.GodEquip_keepsLevel;

    const advised = this.model.isAdvised(piece) ? "yes" : "no";
    for (const button of [btnReplace, btnReplace2]) button.setPages({ advised });
    btnSell.setPages({ advised: "no" });
    if (worn) startGuideOnce("firstSellEquip");
  }

  /** Returns the height that the card needs. */
  private fillCard(
    { ui }: Part<"ItemTips/MagicEquipComponent">,
    role: "new" | "worn",
    piece: GodEquipHole,
    rival?: GodEquipHole,
  ) {
    BindManager.bindMagicEquipItemCell(ui.equipCellSmall).setWearData(piece);
    // The card has its own cell for the piece, so the one inside the facts would show it twice.
    ui.facts.ui.equipCellSmall.visible = false;
    ui.skillContent.y = showStats(
      ui.facts,
      role,
      this.statsOf(piece),
      rival && this.statsOf(rival),
      MAX_SPECIAL,
    );
    ui.facts.ui.txtCombat.text = MathUtil.toMoneyStr(this.model.getEquipFightPoint(piece));
    // The skill part starts where showStats says the facts end. If that is 300 and the skill needs
    // 120, the card needs 420.
    return ui.skillContent.y + showSkill(ui.skillContent, piece);
  }

  private statsOf(piece: GodEquipHole): PieceStats {
    const power = this.model.getEquipFightPoint(piece);
    return { ...pieceValues(piece), name: pieceRow(piece)?.name ?? "", quality: pieceQuality(piece), power };
  }

  /**
   * A better piece is put on at once; any other needs a confirmation, which keeps the piece it was
   * opened for.
   */
  private askToWear(piece: GodEquipHole) {
    const wear = () => this.model.reqWear(pieceId(piece));
    if (this.model.checkEquipBetter(piece)) wear();
    else Alert.show({ text: DynamicConfigData.Desc.sell_equip_tips2, type: "yes_no", onYes: wear });
  }

  private askToBreakDown(piece: GodEquipHole) {
    // Compares by identity: if the window has moved on to another piece by the time of the answer,
    // it stays open for that one.
    const closeIfShown = this.whileOpen(() => this._args.equipTempData === piece && this.closeView());
    const breakDown = () => {
      this.model.reqDecompose(BagType.GodEquip, [pieceId(piece)]);
      closeIfShown();
    };
    // For a better piece, checkEquipBetter receives breakDown and the decision is left to it.
    // Running it here as well would break the piece down without waiting for the player.
    if (!this.model.checkEquipBetter(piece, breakDown)) breakDown();
  }
}
