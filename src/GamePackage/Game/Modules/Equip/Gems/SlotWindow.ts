import { LayerDepth, ViewManager, withDesign } from "#core";
import { ModelManager, type ShownPiece, Window } from "#game";
import type { Address } from "#uikit";

/** A pop-up about the slot of a worn piece. It comes from the piece's tips, and leads back to them. */
export class SlotWindow extends Window {
  declare _args: ShownPiece;
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly model = ModelManager.EquipGemModel;

  protected get hole() {
    return this.model.getEquipHole(this._args.type);
  }

  /** Only the player's own closing leads back: when all screens are cleared away, none opens. */
  override closeView() {
    super.closeView();
    const careerId = ModelManager.PlayerModel.getCareerId();
    ViewManager.open("EquipNewTipsView", { isMe: true, data: this._args, careerId });
  }
}

export const slotWindowOf = <A extends Address>(address: A) => withDesign(SlotWindow, address);
