import { RollTipsView } from "#core";

/** In its own design, because the game's is not loaded yet. */
export class LoginRollTipsView extends RollTipsView {
  override init(args: this["_args"]) {
    super.init(args);
    this._packName = "LoginPackage";
  }
}
