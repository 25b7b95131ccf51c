/*
 * Shows the figure, name, quality and level 1 attributes of the outfit that an item unlocks. The
 * item's code is traced back to the outfit through the cost of its first level.
 */
import { LayerDepth } from "#core";
import {
  AppearanceType,
  AttrRow,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  SpineUtil,
  windowOf,
} from "#game";

/** Details of an item that unlocks an outfit. */
export class SkinInfoView extends windowOf("HiddenWeapons/SkinInfoView") {
  declare _args: { code: number };
  override _rootDepth = LayerDepth.AlertWindow;

  override _initUI() {
    const { code } = this._args;
    const { Fashionable, AppearanceActive } = DynamicConfigData;
    // An outfit matches if the first cost of its level 1 is this item. For 45002, that is level 1
    // of outfit 2.
    const first = Object.values(Fashionable).find((levels) => levels[1]?.cost[0]?.code === code)?.[1];
    if (!first) {
      console.warn(`the item ${code} unlocks no outfit`);
      // Closing waits a frame, because the window is still being set up here.
      return this.closeViewNextFrame();
    }
    // The row may be missing, so the quality and the skeleton are optional below.
    const appearance = AppearanceActive[AppearanceType.Fashion][first.id];
    BindManager.bindFigureStage(this.ui.model).setData({
      name: ItemConfiger.getItemNameByCode(code),
      quality: appearance?.color,
      skeleton: appearance?.spine ? `${SpineUtil.roleDefaultPath}/${appearance.spine}` : undefined,
    });

    AttrRow.fill(this.ui.list_attr, first.attr);
  }
}
