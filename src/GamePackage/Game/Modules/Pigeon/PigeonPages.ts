/*
 * Draws the two tabs of the pigeon window from one shared list. The base class asks the model for
 * the letters that match `withGift`; the subclasses supply that flag, the button's text and what
 * follows an opening. A tap goes to the model, which drops the letter and sends `pigeon_changed`
 * before `opened` is called.
 */
import { StringUtil, ViewManager } from "#core";
import type { UIComponent } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { TabPage } from "../../FMVC/Core/designed";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { RollTips } from "../../UI/RollTips";

type Letter = Records["PigeonLetter"];

/** A list of what the pigeons have brought, either letters or gifts. */
abstract class PigeonPage extends TabPage {
  declare ui: Screens["Pigeon/PigeonPage"];
  protected abstract readonly withGift: boolean;
  protected abstract readonly verb: string;

  override init() {
    this._packName = "Pigeon";
    this._compName = "PigeonPage";
  }

  override _initUI() {
    this.pigeon_changed();
  }

  /** The host's background shows through. */
  override _initBg() {}

  /**
   * Has the name of the model's event; `_initUI` also calls it for the first drawing.
   */
  pigeon_changed() {
    const letters = ModelManager.PigeonModel.waiting(this.withGift);
    const { list_letters } = this.ui;
    // The renderer holds on to this very `letters` array, so it is replaced together with the
    // number of items. Otherwise an index could point past the end of an older array.
    list_letters.setItemRenderer((index, row: UIComponent) => this.renderLetter(letters[index]!, row));
    list_letters.setNumItems(letters.length);
    this.view!.getController("state")!.selectedPage = letters.length > 0 ? "some" : "none";
  }

  private renderLetter(letter: Letter, row: UIComponent) {
    row.getChild("txt_sender")!.text = letter.sender;
    row.getChild("txt_text")!.text = letter.text;
    const button = row.getChild("btn_open")!;
    button.text = this.verb;
    // The model no longer has the letter when `opened` runs, so the row passes on its own
    // reference.
    button.addClickListener(() => ModelManager.PigeonModel.open(letter, () => this.opened(letter)));
  }

  protected abstract opened(letter: Letter): void;
}

export class PigeonLettersView extends PigeonPage {
  protected readonly withGift = false;
  protected readonly verb = DynamicConfigData.Desc.pigeon_read;

  protected opened(letter: Letter) {
    ViewManager.open("PigeonLetterView", { letter });
  }
}

export class PigeonGiftsView extends PigeonPage {
  protected readonly withGift = true;
  protected readonly verb = DynamicConfigData.Desc.pigeon_take;

  protected opened({ sender }: Letter) {
    RollTips.show(StringUtil.format(DynamicConfigData.Desc.pigeon_taken, sender));
  }
}
