/*
 * Lists the looks of one appearance type behind a default entry and previews the selected one on
 * the player's figure. Taps on rows and the arrow buttons dispatch select_Adorn, whose handler
 * calls select, the one place that moves the index and redraws. The use button only sends a
 * request; the preview and the state shown are refreshed when Appearance_UpdateView arrives.
 */
import { Dispatcher, LayerDepth } from "#core";
import {
  type AppearanceRow,
  AppearanceState,
  AppearanceType,
  appearanceIcon,
  appearanceRowsOf,
  appearanceStateOf,
  BindManager,
  DynamicConfigData,
  ModelManager,
  PathConfiger,
  PlayerFigure,
  RoleSpineCompleteTag,
  windowOf,
  wornAppearanceId,
} from "#game";

declare global {
  interface EventNames {
    select_Adorn: [look?: AppearanceRow];
  }
}

/** Of the body, mount, hidden weapon, back decoration and light effect. */
const SCALES = [0.8, 0.8, 0.8, 0.5, 0.8];
/** Scale of the whole figure. */
const FIT = { walking: 0.7, riding: 0.5 };

/** The player chooses a light effect here. */
export class MagicEquipAdornView extends windowOf("MagicEquip/MagicEquipAdornView") {
  declare _args: { appearanceType: AppearanceType };
  override _rootDepth = LayerDepth.Tips;
  /**
   * Index 0 holds undefined, the default entry, so an index into this array is also the index of
   * the row in the list.
   */
  private entries: (AppearanceRow | undefined)[] = [];
  private selectIndex = 0;

  override _initUI() {
    const { list_equip, btn_left, btn_right, btnUser } = this.ui;
    const { appearanceType } = this._args;
    this.entries = [undefined, ...appearanceRowsOf(appearanceType)];
    this.ui.stage.ui.scene.visible = false;
    list_equip.isAsyncInit = false;
    list_equip.fill(this.entries, (row, appearance) => {
      row.setPages({
        none: appearance ? "no" : "yes",
        lock: this.stateOf(appearance) === AppearanceState.Locked ? "yes" : "no",
      });
      row.addClickListener(() => Dispatcher.dispatchEvent("select_Adorn", appearance));
      // The default entry has no look to take an icon, frame or description from.
      if (!appearance) return;
      row.ui.iconLoader.url = appearanceIcon(appearance);
      row.ui.frameLoader.url = PathConfiger.getItemFrame(appearance.color, "");
      row.ui.txt_blong.text = appearance.obtainDesc;
    });
    btn_left.addClickListener(() => this.browse(-1));
    btn_right.addClickListener(() => this.browse(1));
    btnUser.addClickListener(() =>
      ModelManager.PlayerModel.reqWearAppearance(appearanceType, this.entries[this.selectIndex]?.id),
    );
    // The result is undefined for the default entry and also if the worn look isn't listed; select
    // shows the first row for both.
    this.select(this.entries.find((appearance) => appearance?.id === wornAppearanceId(appearanceType)));
  }

  select_Adorn(_event: string, appearance?: AppearanceRow) {
    this.select(appearance);
  }

  Appearance_UpdateView(_event: string, kind?: AppearanceType) {
    // Selecting the same entry again updates its state after a look was put on or removed.
    if (kind) this.select(this.entries[this.selectIndex]);
  }

  private browse(by: number) {
    // Wraps at both ends. With 7 entries, left from 0 gives at(-1), the last one, and right from 6
    // gives 7 % 7 = 0.
    Dispatcher.dispatchEvent("select_Adorn", this.entries.at((this.selectIndex + by) % this.entries.length));
  }

  private stateOf(appearance?: AppearanceRow) {
    return appearanceStateOf(this._args.appearanceType, appearance);
  }

  private select(appearance?: AppearanceRow) {
    const { list_equip, stage } = this.ui;
    // indexOf finds the default entry at 0 when given undefined. An unlisted look gives -1, which
    // is raised to 0.
    list_equip.selectedIndex = this.selectIndex = Math.max(0, this.entries.indexOf(appearance));
    this.setPages({ isEquip: this.stateOf(appearance) });
    this.ui.txt_equipName.text = appearance?.name ?? DynamicConfigData.Desc.Adorn_Tips1;
    BindManager.bindFigureStage(stage).setData({ quality: appearance?.color });
    this.updateRoleSpine(appearance);
  }

  private updateRoleSpine(appearance?: AppearanceRow) {
    const { holder } = BindManager.bindFigureStage(this.ui.stage);
    const type = AppearanceType.GodEquip1;
    // The previewed look is laid over a copy, so the player's own figure data stays unchanged
    // until the look is really worn.
    const worn = {
      ...ModelManager.PlayerModel.figure,
      ...(appearance && { [type]: { type, useId: appearance.id } }),
    };
    const parts = PlayerFigure.addSpines(holder, worn);
    const [body, mount] = parts;
    PlayerFigure.setScales(parts, SCALES, worn);
    holder.setScale(mount ? FIT.riding : FIT.walking);
    PlayerFigure.showWhenSettled(holder, body, this);
    // The back decoration is only attached once the body has loaded.
    PlayerFigure.addCompleteFun(body, RoleSpineCompleteTag.scaleParts, () =>
      PlayerFigure.setScales(parts, SCALES, worn),
    );
  }
}
