/*
 * Holds the dialogs that use up a stack from the bag. Opening a dialog and both bag pushes lead to
 * the same step, which looks up the live stack and either passes it to the dialog's `show` or
 * closes the dialog. `show` can therefore run many times in one dialog, and it carries the number
 * and the option that the player has chosen over to the next run.
 */
import { LayerDepth, StringUtil, withDesign } from "#core";
import {
  BindManager,
  boxContents,
  CodeType,
  ColorUtil,
  choiceBoxOptions,
  DynamicConfigData,
  type ItemBase,
  ItemConfiger,
  type ItemData,
  ItemsUtil,
  ModelManager,
  showItemName,
  showProgress,
  Window,
} from "#game";
import { fragmentsNeeded } from "./fragmentsAndRedDots";
import { showOptions } from "./showOptions";

/**
 * An earlier request to use some of the stack may still be pending, so the dialog updates when the amount changes, and
 * closes when nothing is left.
 */
class StackDialog extends Window {
  /**
   * The data from the moment of opening. It serves to find the stack and gives the type for its
   * cell; amounts must come from the stack passed to `show`, as these may be out of date.
   */
  declare _args: ItemData;
  override _rootDepth = LayerDepth.PopWindow;

  /**
   * Draws the dialog for the current stack. Subclasses override it and must allow for repeated
   * calls.
   */
  protected show(_stack: ItemBase) {}

  override _initUI() {
    this.showStack();
  }

  /** Sends nothing, and stays open, while an earlier request is pending. */
  protected use(box: ItemBase, amount: number, ex?: number) {
    // A falsy result means that nothing was sent, and the player can try again.
    if (ModelManager.PackModel.reqUseItem(box, amount, ex)) this.closeView();
  }

  Bag_ItemOpers() {
    this.showStack();
  }

  Bag_PostFinish() {
    this.showStack();
  }

  /**
   * The category picks the bag and the item id picks the stack. A missing bag and a used-up stack
   * both close the dialog.
   */
  private showStack() {
    const shown = ItemsUtil.createItemData({ data: this._args });
    const bag = ModelManager.PackModel.getPackByType(shown.getCategory());
    const stack = bag?.getItemById(shown.getItemId());
    if (stack) this.show(stack);
    else this.closeView();
  }
}

/** Combines fragments into whole items. */
export class BagExchangeView extends withDesign(StackDialog, "bag/BagExchangeView") {
  /**
   * Combining has its own request, so this dialog doesn't go through `use`. It closes in the
   * callback of that request.
   */
  protected override show(fragment: ItemBase) {
    const { ui } = this;
    const { Desc } = DynamicConfigData;
    const [code, held, need] = [fragment.getItemCode(), fragment.getAmount(), fragmentsNeeded(fragment)];
    const whole = fragment.geteEfect() ?? 0;
    const [piece, result] = [code, whole].map((each) =>
      ItemConfiger.getItemColorNameByCode(each, CodeType.ITEM),
    );
    ui.txt_desc.text = StringUtil.format(Desc.bag_exchange_desc, piece, need, result);
    BindManager.bindItemCell(ui.itemCell1).setData(code, this._args.type, held);
    BindManager.bindItemCell(ui.itemCell2).setData(whole, CodeType.ITEM, 1);

    this.setPages({ enough: held < need ? "no" : "yes" });
    showProgress(ui.pieces, held, need);
    const chooser = BindManager.bindNumberComp(ui.numberComp);
    // Compares the stack with the need for the chosen number: with 25 held and 10 needed for one,
    // 2 wholes take 20 and the text is green. With 7 held, even 1 is short, so the text is red and
    // the button gray.
    chooser.onChange = (amount) => {
      const isShort = held < need * amount;
      ui.txt_num1.text = StringUtil.format(Desc.collection_owner, held, need * amount);
      ui.txt_num1.color = ColorUtil.textColor[isShort ? "red" : "green"];
      ui.btn_ok.grayed = isShort;
      ui.txt_num2.text = String(amount);
    };
    // The upper limit is the number of wholes that the stack allows: 25 held and 10 needed give 2.
    // It is at least 1, so that a short stack still shows what one whole takes; `|| 0` turns NaN
    // into 0 first. Passing the present amount keeps the player's number when the stack changes.
    chooser.setData(1, Math.max(1, Math.floor(held / need) || 0), chooser.amount);
    ui.btn_ok.addClickListener(() =>
      ModelManager.PackModel.reqComposeItem(
        fragment,
        chooser.amount,
        this.whileOpen(() => this.closeView()),
      ),
    );
  }
}

/** Opens several gift boxes at once. */
export class BagBatchView extends withDesign(StackDialog, "bag/BagBatchView") {
  protected override show(box: ItemBase) {
    const { ui } = this;
    BindManager.bindItemCell(ui.itemCell).setData(box.getItemCode(), this._args.type, "");
    showItemName(ui.txt_itemName, box.getItemInfo());

    const contents = BindManager.bindRewardRow(ui.contents);
    const chooser = BindManager.bindNumberComp(ui.numberComp);
    // Shows the contents of all chosen boxes together: an entry of 20 becomes 60 for 3 boxes. The
    // entries are copied, so the amounts for one box stay unchanged and the next change starts
    // from them.
    chooser.onChange = (boxes) =>
      contents.setData(
        boxContents(box.getItemInfo()).map((entry) => ({ ...entry, amount: entry.amount * boxes })),
      );
    chooser.setData(1, box.getAmount(), chooser.amount);
    ui.btn_ok.addClickListener(() => this.use(box, chooser.amount));
  }
}

/** Opens one or more choice boxes, all with the same option. */
export class BagChoseView extends withDesign(StackDialog, "bag/BagChoseView") {
  protected override isLarge = true;
  private options: ReturnType<typeof choiceBoxOptions> = [];
  /**
   * A place in `options`. It outlives a redraw, so a change in the stack doesn't undo the player's
   * choice.
   */
  private chosen = 0;
  /** A second tap on an option opens its description. */
  private lastTapped?: number;

  protected override show(box: ItemBase) {
    const { ui } = this;
    BindManager.bindItemCell(ui.itemCell).setData(box.getItemCode(), this._args.type, box.getAmount());
    showItemName(ui.txt_name, box.getItemInfo());
    ui.txt_desc.text = box.getItemInfo().descStr ?? "";
    this.options = choiceBoxOptions(box.geteEfect());
    this.showOptions();

    const chooser = BindManager.bindNumberComp(ui.numberComp);
    chooser.setData(1, box.getAmount(), chooser.amount);
    // The request takes the option's own `index`, not its place in the list; all boxes opened
    // together share it.
    ui.btn_use.addClickListener(() => this.use(box, chooser.amount, this.options[this.chosen]?.index));
  }

  /**
   * Inside the method, the bare `showOptions` is the imported function, while `this.showOptions`
   * redraws the list with the new mark.
   */
  private showOptions() {
    const entries = this.options.map(({ entry }) => entry);
    const entry = entries.at(this.chosen);
    this.ui.txt_chosen.text = entry ? ItemConfiger.getItemColorNameByCode(entry.code, entry.type) : "";
    showOptions(this.ui.list_icon, entries, this.chosen, (place, cell) => {
      // Only two taps in a row on the same option open its description. `lastTapped` starts
      // undefined, so the first tap on the option marked at the start just selects it, and tapping
      // options 0, 1 and 0 selects three times.
      if (place === this.lastTapped) return cell.onClickCell();
      this.chosen = this.lastTapped = place;
      this.showOptions();
    });
  }
}
