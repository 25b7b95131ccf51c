import { Dispatcher, LayerDepth, type SpineObj } from "#core";
import {
  AppearanceState,
  AppearanceType,
  appearanceRowsOf,
  appearanceStateOf,
  BindManager,
  DynamicConfigData,
  type Look,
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
  private body?: SpineObj;
  /** The appearance that the player has selected in this window; undefined for the default. */
  private chosen?: Look;

  private get kind() {
    return this._args.appearanceType;
  }

  override _initUI() {
    const { show, list_equip, more, btnUser } = this.ui;
    this.body = PlayerFigure.addOwnBody(show.ui.roleModel);
    btnUser.addClickListener(() => ModelManager.PlayerModel.reqWearLook(this.kind, this.chosen?.id));
    list_equip.setArrow({ bottomArrowp: more });
    this.choose(appearanceRowsOf(this.kind).find(({ id }) => id === wornAppearanceId(this.kind)));
  }

  select_Adorn(_event: string, look?: Look) {
    this.choose(look);
  }

  Appearance_UpdateView() {
    this.choose(this.chosen);
  }

  private choose(look?: Look) {
    const { show, list_equip } = this.ui;
    const { Adorn_Tips1: defaultName } = DynamicConfigData.Desc;
    this.chosen = look;
    list_equip.fill([undefined, ...appearanceRowsOf(this.kind)], (row, each) => {
      showAppearanceCell(row.ui.cell, each, appearanceStateOf(this.kind, each), each === this.chosen);
      row.ui.txt_blong.text = each?.obtainDesc ?? defaultName;
      row.addClickListener(() => Dispatcher.dispatchEvent("select_Adorn", each));
    });
    BindManager.bindFigureStage(show.ui.stage).setData({
      name: look?.name ?? defaultName,
      quality: look?.color,
    });
    showAppearanceCell(show.ui.selectCell, look, AppearanceState.Owned);
    this.setPages({ isEquip: appearanceStateOf(this.kind, look) });
    // Don't change the weapon of a figure that wears an outfit: outfits include their own weapon.
    if (this.body && this.kind === AppearanceType.Weapon && !wornAppearanceId(AppearanceType.Fashion))
      SpineUtil.changeWeapon(this.body, ModelManager.PlayerModel.getCareerId(), { useId: look?.id });
  }
}
