/*
 * Shows everything about one piece: its head, attributes, gems and rerolled lines, stacked into a
 * window as tall as its contents. `_initUI` fills what stays the same for the piece, then calls
 * the two event handlers for what can change while the window is open. Gems and rerolled lines
 * come from the player's slot if the piece is the player's own, and otherwise from the piece
 * itself. Each filling of them ends with `stack`, since the number of rows decides the height.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  AppearanceType,
  AttrbuteConfiger,
  BindManager,
  ColorUtil,
  DynamicConfigData,
  EquipType,
  ItemConfiger,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PathConfiger,
  RedManager,
  type ShownPiece,
  stackParts,
  textOf,
  windowOf,
} from "#game";
import {
  careerTypeOf,
  listedAttributes,
  showAppearanceInUse,
  showPieceHead,
  showSpecialLine,
} from "../pieceDisplay";

/** Gems and rerollable attributes that fit into the window. */
const SHOWN = { gems: 4, washs: 5 };
/** Heights in px. */
const ROW = { line: 44, gems: 140, seals: 112 };
/**
 * `GAP` is handed to `stackParts` for the space between parts, and `FOOT` is added once below the
 * last of them.
 */
const GAP = 6;
const FOOT = 32;

/** All details of one piece. For the player's own, buttons open gems and rerolling, and a weapon's appearances. */
export class EquipNewTipsView extends windowOf("ItemTips/EquipNewTipsView") {
  /** `jump`: set when the window is opened as a module, without a piece. */
  declare _args: { isMe?: boolean; data?: ShownPiece; careerId?: number; jump?: boolean };
  override _rootDepth = LayerDepth.Tips;
  protected override isLarge = true;

  /**
   * Looked up at every use. When opened as a module, it is whatever weapon is worn at that moment,
   * or undefined if there is none.
   */
  private get piece() {
    const { jump, data } = this._args;
    return jump ? ModelManager.EquipModel.getWearEquipByType(EquipType.Attack) : data;
  }

  override _initUI() {
    const { piece } = this;
    // With no piece there is nothing to fill. The window lives on until the next frame, so
    // `equiphole_change` has its own check for a missing piece.
    if (!piece) return this.closeViewNextFrame();
    const { head, txt_job, tipsEmbellishBtn, buttons } = this.ui.win.ui;
    const { isMe = false, jump } = this._args;
    // A career id of 0 counts as unknown, just like a missing one, and both reach the helpers as
    // undefined.
    const careerId = jump ? undefined : this._args.careerId || undefined;
    const row = ModelManager.EquipModel.getEquipConfigById(piece.id);
    const isWeapon = row?.part === EquipType.Attack;
    showPieceHead(head, piece, careerId);
    // The career is written only for weapons that are bound to one; a `Career` of 0 hides the
    // text.
    txt_job.visible = isWeapon && row.Career > 0;
    txt_job.text = textOf(`Career_Equip_Type_Name${careerTypeOf(careerId)}`);
    tipsEmbellishBtn.visible = isMe && isWeapon;
    tipsEmbellishBtn.addClickListener(() =>
      ViewManager.open("EquipAdornView", { appearanceType: AppearanceType.Weapon }),
    );
    buttons.ui.btn_gem.addClickListener(() => this.leaveFor("EquipGemView", piece));
    buttons.ui.btn_refresh.addClickListener(() => this.leaveFor("EquipRefreshView", piece));
    // The dots are registered per slot type, so the buttons light up for this slot and not for
    // gems or rerolls in another.
    RedManager.register(`V_Gem${piece.type}`, buttons.ui.btn_gem.ui.img_red);
    RedManager.register(`V_Wash${piece.type}`, buttons.ui.btn_refresh.ui.img_red);
    this.showAttributes(piece);
    this.Appearance_UpdateView();
    this.equiphole_change();
  }

  Appearance_UpdateView() {
    showAppearanceInUse(this.ui.win.ui.tipsEmbellishBtn, AppearanceType.Weapon);
  }

  equiphole_change() {
    const { piece } = this;
    if (!piece) return;
    const { buttons } = this.ui.win.ui;
    const { isMe = false } = this._args;
    // For another player's piece, the own slot of the same type would show the wrong gems, so the
    // piece has to bring its own.
    const { gems, washs } = (isMe ? ModelManager.EquipGemModel.getEquipHole(piece.type) : piece) ?? {};
    const hasGems = ModuleUtil.isOpen(ModuleId.EquipGem.id);
    const hasWashing = ModuleUtil.isOpen(ModuleId.EquipWash.id);
    this.showGems(hasGems, gems);
    this.showWashLines(hasWashing, washs);
    // An empty slot can't be changed. It may be empty if the piece belongs to another loadout.
    const isSlotTaken = isMe && ModelManager.EquipModel.getWearEquipByType(piece.type) !== undefined;
    buttons.visible = isSlotTaken && (hasGems || hasWashing);
    // With neither feature open this picks the page "wash", which nobody sees because the line
    // above hides the buttons.
    buttons.setPages({ shown: hasGems && hasWashing ? "both" : hasGems ? "gem" : "wash" });
    this.stack();
  }

  private leaveFor(screen: "EquipGemView" | "EquipRefreshView", piece: ShownPiece) {
    // This window goes first, since the gem and reroll windows lead back to the details when they
    // close. They get the piece along for that.
    this.closeView();
    ViewManager.open(screen, piece);
  }

  private showAttributes(piece: ShownPiece) {
    const { list_base, exline, list_special } = this.ui.win.ui;
    list_base.fill(listedAttributes(piece, "baseAttr"), (row, { id, value }) =>
      BindManager.bindAttrRow(row).setTexts(
        PathConfiger.getAttrIcon(id),
        AttrbuteConfiger.getAttrName(id),
        AttrbuteConfiger.getAttrShowStr2(id, value),
      ),
    );
    list_special.fill(listedAttributes(piece, "specialAttr"), showSpecialLine);
    exline.visible = list_special.numItems > 0;
  }

  private showGems(isOpen: boolean, gems: ShownPiece["gems"] = {}) {
    const { gemline, gemtip, list_gems } = this.ui.win.ui;
    const { t_item, t_EquipGemAtt, Desc } = DynamicConfigData;
    // Holes whose code is missing or 0 are dropped, so the hint for an empty slot also appears
    // when there are holes but no gems in them.
    const codes = isOpen ? Object.values(gems).flatMap(({ code }) => code || []) : [];
    gemline.visible = isOpen;
    gemtip.visible = isOpen && codes.length === 0;
    list_gems.fill(codes.slice(0, SHOWN.gems), ({ ui }, code) => {
      // There is room for one bonus per gem, so the first attribute in the table is the one shown.
      const [{ id, value }] = t_EquipGemAtt[code].att;
      ui.icon.url = ItemConfiger.getItemIconByCode(code);
      ui.gemName.text = `${t_item[code].effect}${Desc.common_level_1}${t_item[code].name}`;
      ui.gemAtt.text = AttrbuteConfiger.getAttrName(id);
      ui.gemValue.text = AttrbuteConfiger.getAttrShowStr(id, value);
    });
  }

  private showWashLines(isOpen: boolean, washs: ShownPiece["washs"] = {}) {
    const { washline, washtip, list_washs } = this.ui.win.ui;
    // A line without an attribute id hasn't been rolled yet and is left out.
    const lines = isOpen ? Object.values(washs).filter(({ id }) => id) : [];
    washline.visible = isOpen;
    washtip.visible = isOpen && lines.length === 0;
    list_washs.fill(lines.slice(0, SHOWN.washs), ({ ui }, { id = 0, value = 0, color }) => {
      ui.rname.text = AttrbuteConfiger.getAttrName(id);
      ui.rvalue.text = AttrbuteConfiger.getAttrShowStr(id, value);
      ui.icon.url = PathConfiger.getAttrIcon(id);
      ui.seal.color = ui.rvalue.color = ColorUtil.getItemColor(color);
    });
  }

  /**
   * Must run after the lists are filled and the parts shown or hidden. Attribute lists grow by
   * row, so three rows take 132 px, while gems and seals have a fixed height, or 0 when empty.
   */
  private stack() {
    const { win } = this.ui;
    const { ui } = win;
    for (const list of [ui.list_base, ui.list_special]) list.height = ROW.line * list.numItems;
    ui.list_gems.height = ui.list_gems.numItems > 0 ? ROW.gems : 0;
    ui.list_washs.height = ui.list_washs.numItems > 0 ? ROW.seals : 0;
    const parts = [
      ...[ui.list_base, ui.exline, ui.list_special],
      ...[ui.gemline, ui.gemtip, ui.list_gems],
      ...[ui.washline, ui.washtip, ui.list_washs, ui.buttons],
    ];
    win.height = stackParts(parts, GAP) + FOOT;
  }
}
