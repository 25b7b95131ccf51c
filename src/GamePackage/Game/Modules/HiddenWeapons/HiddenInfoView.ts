/*
 * Finds the companion model that an item code belongs to and shows the matching senior companion.
 * The window takes its title, picture, row and attributes from that model, so it serves mounts,
 * hidden weapons and back decorations alike.
 */
import { LayerDepth } from "#core";
import type { MountBaseModel } from "#game";
import {
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  SeniorFacts,
  Stone,
  windowOf,
} from "#game";

export function companionModelOf(code: number): MountBaseModel | undefined {
  const { HiddenWeaponsModel, BackDecorationModel, MountModel } = ModelManager;
  // The first model with a truthy id for the code wins; an id of 0 counts as not found.
  return [HiddenWeaponsModel, BackDecorationModel, MountModel].find((model) => model.getId(code));
}

/** Details of an item that unlocks a senior mount, hidden weapon or back decoration. */
export class HiddenInfoView extends windowOf("HiddenWeapons/HiddenInfoView") {
  declare _args: { code: number };
  override _rootDepth = LayerDepth.AlertWindow;

  override _initUI() {
    const { frame, stone, txt_name, txt_story, facts } = this.ui;
    const model = companionModelOf(this._args.code);
    // Without a model there is no row to read below, so the window closes before it touches one.
    if (!model) return this.closeView();
    const row = model.getModelConfigs()[model.getId(this._args.code)];
    frame.text = model.getTitle() + DynamicConfigData.Desc.BackDecoration_txt4;
    frame.icon = `Bg/${model.place}_bg.png`;
    txt_name.text = row.name;
    txt_story.text = ItemConfiger.getInfoByCode(this._args.code)?.descStr ?? "";
    // The result of `setData` here is an input of the stone, so the facts have to be filled first.
    const star = BindManager.addBind(SeniorFacts, facts).setData(model, row.id, 0);
    BindManager.addBind(Stone, stone).setData(model, row, star);
  }
}
