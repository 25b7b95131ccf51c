import { RollTipsView } from "#core";

/** The game's passing message as it looks before the game is there. */
export class LoginRollTipsView extends RollTipsView {
  override init(args: this["_args"]) {
    super.init(args);
    this._packName = "LoginPackage";
  }
}
