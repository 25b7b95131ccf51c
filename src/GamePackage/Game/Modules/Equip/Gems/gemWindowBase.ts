import { LayerDepth, ViewManager, withDesign } from "#core";
import { EquipType, ModelManager, type ShownPiece, Window } from "#game";
import type { DesignPath } from "#uikit";

const NO_WEAPON: ShownPiece = { id: 0, type: EquipType.Attack, level: 0 };

/**
 * Base of windows about the gems or attributes of an equipment slot. They usually open from the details of the worn
 * piece, and return there.
 */
export class GemSlotWindow extends Window {
  declare _args: ShownPiece;
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly model = ModelManager.EquipGemModel;

  protected get hole() {
    return this.model.getEquipHole(this._args.type);
  }

  /** Without a piece, as from `ModuleUtil.openModule`, the window shows the weapon's slot. */
  override init(args: Partial<ShownPiece>) {
    if (!args.type) this._args = ModelManager.EquipModel.getWearEquipByType(EquipType.Attack) ?? NO_WEAPON;
  }

  override closeView() {
    super.closeView();
    if (ViewManager.isLeavingAll || this._args === NO_WEAPON) return;
    const careerId = ModelManager.PlayerModel.getCareerId();
    ViewManager.open("EquipNewTipsView", { isMe: true, data: this._args, careerId });
  }
}

export const gemSlotWindowOf = <A extends DesignPath>(address: A) => withDesign(GemSlotWindow, address);
