/*
 * Lets the player pick a piece of magic equipment and enough identical ones to raise it to the
 * next rank. The first tap in the list sets `equipData`, later taps add to or take from
 * `materials`, and `redraw` rebuilds the whole page from these two. Switching the category or a
 * change in the equipment data clears both. `advance` checks the selection, plays the animation
 * and has the model send the request.
 */
import { StringUtil } from "#core";
import {
  BagType,
  BindManager,
  DynamicConfigData,
  type GodEquipHole,
  MagicEquipType,
  ModelManager,
  padToLength,
  playEffect,
  RollTips,
  tabPageOf,
} from "#game";
import { KitEvent, UIComponent } from "#uikit";
import { fillEquipmentList } from "../fillEquipmentList";
import { bySlotOrder, countLike, lackForNext, pieceCode, pieceId, pieceRow } from "../magicPieces";

/** Cells in `list_needed` while the player hasn't chosen a piece. */
const PLAIN_RECIPE = 2;
/** So many cells fill the list's area. */
const PLACES = 10;

/**
 * Gives the materials a fixed order in the recipe, whatever the order of the taps.
 */
const byId = (a: GodEquipHole, b: GodEquipHole) => pieceId(a) - pieceId(b);
/**
 * Compares the item inside, so two `GodEquipHole` objects around the same item count as one piece.
 */
const isSame = (a: GodEquipHole, b: GodEquipHole) => a.itemData === b.itemData;

/** Turns identical pieces into one piece of the next rank. */
export class MagicEquipDisposeAdvancedView extends tabPageOf("MagicEquip/MagicEquipDisposeAdvancedView") {
  private readonly model = ModelManager.MagicEquipModel;
  private selectType = MagicEquipType.Attack;
  /** The piece to be advanced. */
  private equipData?: GodEquipHole;
  private materials: GodEquipHole[] = [];

  /**
   * Includes the main piece: an `upLevelNum` of 3 means the main piece and 2 materials.
   */
  private get recipeSize() {
    return (this.equipData && pieceRow(this.equipData)?.upLevelNum) ?? PLAIN_RECIPE;
  }

  /**
   * The 1 taken off is the main piece, which isn't in `materials`.
   */
  private get isComplete() {
    return this.materials.length >= this.recipeSize - 1;
  }

  override _initUI() {
    const { planBox, itemCellMain, list_consume, more, btn_help, btn_up } = this.ui;
    const { category } = this.model;
    BindManager.bindMagicEquipItemCell(itemCellMain).isItemPreview = true;
    planBox.setItems(category.map(({ show }) => show));
    planBox.itemRenderer = (index, item) => {
      if (item instanceof UIComponent)
        item.getChild("img_red")?.setVisible(this.model.getRed_AdcancedByType(category[index].id));
    };
    // The chosen pieces belong to the old category, so they are dropped; `clearSelect` also
    // redraws the list for the new one.
    planBox.addEventListener(KitEvent.StatusChanged, () => {
      this.selectType = category[planBox.selectedIndex].id;
      this.clearSelect();
    });
    btn_help.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.GodEquip_Help3, btn_help));
    btn_up.addClickListener(() => this.advance());
    list_consume.setArrow({ bottomArrowp: more });
    this.redraw();
  }

  pack_GodEquip_change() {
    this.clearSelect();
  }

  /** `pack_GodEquip_change` comes earlier, when the slots are still the old ones. */
  Event_GodEquip_UpdateInfo() {
    this.clearSelect();
  }

  private clearSelect() {
    this.equipData = undefined;
    this.materials = [];
    this.redraw();
  }

  private redraw() {
    const { equipData: main, ui } = this;
    const result = BindManager.bindMagicEquipItemCell(ui.itemCellMain);
    // The main piece stays in front and only the materials are sorted. `sort` changes
    // `this.materials` itself, which does no harm to the selection.
    const recipe = main ? [main, ...this.materials.sort(byId)] : [];
    this.setPages({
      dataCtrl: main ? "chosen" : "none",
      recipe: main && this.isComplete ? "complete" : "open",
    });
    result.setWearData(main, undefined, true);
    result.setClickable(Boolean(main));
    // Read from the cell and not from `main`, so `setWearData` must have run before.
    ui.txt_name.text = (result.equipData && pieceRow(result.equipData)?.name) ?? "";
    ui.planBox.ui.img_red.visible = this.model.getRed_AdcancedByType(this.selectType);
    // Open places are padded and show a plus. With a size of 3 and one material chosen, one plus
    // remains.
    ui.list_needed.fill(padToLength(recipe, this.recipeSize), (row, piece) => {
      const cell = BindManager.bindMagicEquipItemCell(row.ui.equipCellSmall);
      cell.isCantOperate = true;
      cell.setWearData(piece);
      row.ui.plus.visible = !piece;
    });
    const candidates = this.candidates();
    ui.noneTips.visible = candidates.length === 0;
    fillEquipmentList(ui.list_consume, candidates, {
      mark(cell, piece) {
        cell.setChosen(recipe.some((each) => isSame(each, piece)));
        cell.setShowEquipedTxt(Boolean(piece.wearItemId));
      },
      tap: (piece) => this.choose(piece),
      places: PLACES,
    });
  }

  /**
   * Pieces without a next rank are left out. Those with no identical partner go to the end, as
   * they can't complete a recipe: A, B, A is listed as A, A, B. Within both groups the slot order
   * decides.
   */
  private candidates() {
    const pieces = this.model
      .getAllGodEquipListByType(this.selectType)
      .filter((piece) => pieceRow(piece)?.nextId);
    const isAlone = (piece: GodEquipHole) => Number(countLike(piece, pieces) === 1);
    return pieces.toSorted((a, b) => isAlone(a) - isAlone(b) || bySlotOrder(a, b));
  }

  /**
   * The order of the checks matters. Tapping the main piece clears everything, and tapping a
   * material removes it; both come before the test for a full recipe, so a complete selection can
   * still be changed. Further taps on a full recipe are ignored. A worn piece may be the main
   * piece but not a material, and materials must have the main piece's code.
   */
  private choose(piece: GodEquipHole) {
    const { equipData: main, materials } = this;
    const { Desc } = DynamicConfigData;
    if (!main) this.equipData = piece;
    else if (isSame(piece, main)) return this.clearSelect();
    else if (materials.some((each) => isSame(each, piece)))
      this.materials = materials.filter((each) => !isSame(each, piece));
    else if (this.isComplete) return;
    else if (piece.wearItemId) return RollTips.show(Desc.GodEquip_decompose8);
    else if (pieceCode(piece) !== pieceCode(main)) return RollTips.show(Desc.GodEquip_decompose10);
    else materials.push(piece);
    this.redraw();
  }

  /** The request is sent at the peak of the animation, with the pieces chosen when the button was tapped. */
  private advance() {
    const main = this.equipData;
    if (!main || !this.isComplete) return RollTips.show(DynamicConfigData.Desc.GodEquip_decompose6);
    // Checked only for a worn piece; one in the bag goes straight on.
    const lack = main.wearItemId && lackForNext(main);
    if (lack) return RollTips.show(StringUtil.format(DynamicConfigData.Desc.GodEquip_advancesLater, lack));
    // Tells the model whether the main piece is worn or lies in the bag.
    const bag = main.wearItemId ? BagType.GodEquipEquiped : BagType.GodEquip;
    // Collected now, because an equipment event during the animation may empty the selection
    // through `clearSelect`.
    const materialIds = this.materials.map(pieceId);
    playEffect(this.ui.effect, "Spine/UI/tujian_texiao", "animation2").setEventListener(() =>
      this.model.reqUpLevel(bag, pieceId(main), materialIds),
    );
  }
}
