/*
 * Lets the player pick spare pieces, previews the reward for them and asks the model to decompose
 * them. The map of chosen pieces is the shared state: taps and the select-all button change it,
 * and redraw derives the marks, the count, the page and the reward from it. Another menu entry or
 * a change of the bag empties the choice and draws everything again. The confirmation works on a
 * list taken from the map when the button is tapped.
 */
import { StringUtil } from "#core";
import {
  Alert,
  BagType,
  BindManager,
  DynamicConfigData,
  type GodEquipHole,
  ModelManager,
  RollTips,
  tabPageOf,
} from "#game";
import { KitEvent } from "#uikit";
import { fillEquipmentList } from "../fillEquipmentList";
import { pieceId, pieceQuality } from "../magicPieces";

const MAX_AT_ONCE = 100;
/** Quality from which breaking down needs a confirmation. */
const PRECIOUS = 7;
/** So many cells fill the list's area. */
const PLACES = 20;

/** Turns unworn pieces into dust for strengthening slots. */
export class MagicEquipDisposeBreakDownView extends tabPageOf("MagicEquip/MagicEquipDisposeBreakDownView") {
  private readonly model = ModelManager.MagicEquipModel;
  private readonly menu = Object.values(DynamicConfigData.t_GodEquipMenu);
  /** By item id. */
  private readonly chosen = new Map<number, GodEquipHole>();

  /**
   * Computed anew on each access, so callers that need it twice take it into a local first.
   */
  private get candidates() {
    return this.model.getConditionList(this.menu[this.ui.planBox.selectedIndex]?.level);
  }

  /**
   * Sorted by item id, so the order of taps doesn't matter: pieces tapped as 9, 4 are sent as 4,
   * 9.
   */
  private get chosenPieces() {
    return [...this.chosen.values()].sort((a, b) => pieceId(a) - pieceId(b));
  }

  override _initUI() {
    const { planBox, btn_all, list_icon, more, btn_help, btn_up } = this.ui;
    planBox.setItems(this.menu.map(({ show }) => show));
    planBox.addEventListener(KitEvent.StatusChanged, () => this.startOver());
    btn_all.addClickListener(() => this.chooseAll());
    btn_help.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.GodEquip_Help1, btn_help));
    btn_up.addSingleTapListener(() => this.askToBreakDown());
    list_icon.setArrow({ bottomArrowp: more });
    this.redraw();
  }

  /** Up to a hundred pieces may disappear at once, and each sends this event. */
  pack_GodEquip_change() {
    this.scheduleOnce(this.startOver);
  }

  /**
   * An arrow function in a field keeps `this` when scheduleOnce calls it later.
   */
  private readonly startOver = () => {
    this.ui.btn_all.selected = false;
    this.chosen.clear();
    this.redraw();
  };

  private redraw() {
    const { candidates, chosen, ui } = this;
    ui.noneTips.visible = candidates.length === 0;
    fillEquipmentList(ui.list_icon, candidates, {
      mark: (cell, piece) => {
        cell.setChosen(chosen.has(pieceId(piece)));
        cell.setUpGrade(this.model.checkEquipBetter(piece));
      },
      tap: (piece) => this.toggle(piece),
      places: PLACES,
    });
    this.setPages({ choice: chosen.size > 0 ? "some" : "none" });
    ui.txt_chosen.text = StringUtil.format(DynamicConfigData.Desc.GodEquip_chosen, chosen.size);
    BindManager.bindRewardRow(ui.list_reward).setData(this.model.getListDestroyReward([...chosen.keys()]));
  }

  private toggle(piece: GodEquipHole) {
    const { chosen } = this;
    // Dropping is tested before the limit, so with 100 chosen a piece can still be taken out,
    // while a 101st is refused with a message.
    if (chosen.has(pieceId(piece))) chosen.delete(pieceId(piece));
    else if (chosen.size < MAX_AT_ONCE) chosen.set(pieceId(piece), piece);
    else return RollTips.show(StringUtil.format(DynamicConfigData.Desc.WarriorSpirit_str16, MAX_AT_ONCE));
    this.redraw();
  }

  private chooseAll() {
    const { candidates, chosen } = this;
    if (!this.ui.btn_all.selected) return this.startOver();
    const others = candidates.filter((piece) => !chosen.has(pieceId(piece)));
    // Earlier choices stay and count towards the limit: with 1 chosen and 103 listed, the first 99
    // of the 102 others are added.
    for (const piece of others.slice(0, MAX_AT_ONCE - chosen.size)) chosen.set(pieceId(piece), piece);
    this.redraw();
  }

  /** Only the pieces chosen now are broken down, even if the choice changes before the answer. */
  private askToBreakDown() {
    const { Desc } = DynamicConfigData;
    const pieces = this.chosenPieces;
    if (pieces.length === 0) return RollTips.show(Desc.GodEquip_decompose1);
    const breakDown = () => this.model.reqDecompose(BagType.GodEquip, pieces.map(pieceId));
    const isPrecious = (piece: GodEquipHole) => pieceQuality(piece) >= PRECIOUS;
    // The first valuable piece by id also decides the wording of the question: one text for high
    // quality, another for a piece better than the worn one.
    const valuablePiece = pieces.find((piece) => isPrecious(piece) || this.model.checkEquipBetter(piece));
    if (!valuablePiece) return breakDown();
    const text = isPrecious(valuablePiece) ? Desc.GodEquip_decompose2 : Desc.GodEquip_decompose3;
    Alert.show({ text, type: "yes_no", onYes: breakDown });
  }
}
