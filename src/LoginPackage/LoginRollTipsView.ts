import { RollTipsView, type ViewArgs } from "#core";

/** The game's passing message as it looks before the game is there. */
export class LoginRollTipsView extends RollTipsView {
  override init(args: ViewArgs) {
    super.init(args);
    this._packName = "LoginPackage";
  }
}
