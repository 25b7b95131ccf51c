/*
 * Shows the letter that is passed in as an argument, with its sender as the title. It doesn't look
 * in the model, which has already dropped the letter when the page opens this window.
 */
import { LayerDepth } from "#core";
import { Window } from "../../FMVC/Core/Window";

/** One letter, to be read in peace. */
export class PigeonLetterView extends Window {
  declare ui: Screens["Pigeon/PigeonLetterView"];
  declare _args: { letter: Records["PigeonLetter"] };

  override init() {
    this._packName = "Pigeon";
    this._compName = "PigeonLetterView";
    this._rootDepth = LayerDepth.PopWindow;
  }

  override _initBg() {}

  override _initUI() {
    const { sender, text } = this._args.letter;
    this._frame.text = sender;
    this.ui.txt_text.text = text;
  }
}
