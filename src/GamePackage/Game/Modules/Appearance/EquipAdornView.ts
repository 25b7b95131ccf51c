/*
 * Shows the appearances of one kind in a list, with a preview and a button that wears the chosen
 * one. Everything is drawn by `choose`: it runs when the window opens, when a cell dispatches
 * `select_Adorn`, and when `Appearance_UpdateView` reports a change. The state they share is
 * `chosen`, where undefined stands for the default look and is a valid choice, not a missing one.
 */
import { Dispatcher, LayerDepth, type SpineObj } from "#core";
import {
  type AppearanceRow,
  AppearanceState,
  AppearanceType,
  appearanceRowsOf,
  appearanceStateOf,
  BindManager,
  DynamicConfigData,
  ModelManager,
  PlayerFigure,
  SpineUtil,
  showAppearanceCell,
  windowOf,
  wornAppearanceId,
} from "#game";

/** Lets the player preview the appearances of one kind, such as weapons, and wear one. */
export class EquipAdornView extends windowOf("ItemTips/EquipAdornView") {
  declare _args: { appearanceType: AppearanceType };
  override _rootDepth = LayerDepth.Tips;
  protected override isLarge = true;
  private body?: SpineObj;
  /** Undefined for the default. */
  private chosen?: AppearanceRow;

  private get kind() {
    return this._args.appearanceType;
  }

  override _initUI() {
    const { show, list_equip, more, btnUser } = this.ui;
    this.body = PlayerFigure.addOwnBody(show.ui.roleModel);
    // `chosen` is read at the tap, so one listener serves each later choice. For the default, the
    // request carries no id.
    btnUser.addClickListener(() => ModelManager.PlayerModel.reqWearAppearance(this.kind, this.chosen?.id));
    list_equip.setArrow({ bottomArrowp: more });
    // When nothing of the kind is worn, `find` gives undefined, which selects the default.
    this.choose(appearanceRowsOf(this.kind).find(({ id }) => id === wornAppearanceId(this.kind)));
  }

  select_Adorn(_event: string, appearance?: AppearanceRow) {
    this.choose(appearance);
  }

  /**
   * Keeps the player's choice and draws it again with its new state.
   */
  Appearance_UpdateView() {
    this.choose(this.chosen);
  }

  private choose(appearance?: AppearanceRow) {
    const { show, list_equip } = this.ui;
    const { Adorn_Tips1: defaultName } = DynamicConfigData.Desc;
    // Set before the list is filled, because the cells compare themselves with it to show which
    // one is chosen.
    this.chosen = appearance;
    // The default takes cell 0, so the first appearance is in cell 1.
    list_equip.fill([undefined, ...appearanceRowsOf(this.kind)], (row, each) => {
      showAppearanceCell(row.ui.cell, each, appearanceStateOf(this.kind, each), each === this.chosen);
      row.ui.txt_blong.text = each?.obtainDesc ?? defaultName;
      row.addClickListener(() => Dispatcher.dispatchEvent("select_Adorn", each));
    });
    BindManager.bindFigureStage(show.ui.stage).setData({
      name: appearance?.name ?? defaultName,
      quality: appearance?.color,
    });
    // The preview cell is drawn as owned whatever the real state, which the page set below shows.
    showAppearanceCell(show.ui.selectCell, appearance, AppearanceState.Owned);
    this.setPages({ isEquip: appearanceStateOf(this.kind, appearance) });
    // Outfits include their own weapon.
    if (this.body && this.kind === AppearanceType.Weapon && !wornAppearanceId(AppearanceType.Fashion))
      SpineUtil.changeWeapon(this.body, ModelManager.PlayerModel.getCareerId(), { useId: appearance?.id });
  }
}
