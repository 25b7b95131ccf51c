/*
 * Shows what is in a box and, in two of the windows, lets the player pick one option. Those two
 * keep the pick as a place in their list and redraw the list and the preview after each tap. One
 * of them sends the request to open the box itself, while the other hands the pick to a callback
 * from its opener. The third window only informs, and can change to another box while it is open.
 */
import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  AttrRow,
  BagType,
  BindManager,
  boxContents,
  choiceBoxOptions,
  DynamicConfigData,
  type EventPopupArgs,
  type ItemBase,
  ItemCell,
  ItemConfiger,
  ItemType,
  ModelManager,
  type ResEntry,
  showItemName,
  shrinkListToFit,
  windowOf,
  withSyncInit,
} from "#game";
import { type Option, showOptions } from "./showOptions";

/** For a choice box of gems or spirits. Shows the attributes that the selected option would add. */
export class BoxChoseView extends windowOf("UIPublic_Window/BoxChoseView") {
  declare _args: { title?: string; bagType: BagType; data: ItemBase };
  override _rootDepth = LayerDepth.PopWindow;
  private options: ReturnType<typeof choiceBoxOptions> = [];
  private chosen = 0;

  /**
   * The options must be set before `choose`, which reads them.
   */
  override _initUI() {
    const { title, data } = this._args;
    if (title) this.ui.frame.text = title;
    this.options = choiceBoxOptions(data.getItemCode());
    this.choose(0);
    this.ui.btn_up.addClickListener(() => this.open());
  }

  /**
   * Marks the option and previews it. The method passes itself on as the tap handler, so a tap
   * repeats the whole step with a new place. Without options the preview is left as it is.
   */
  private choose(place: number) {
    const { ui } = this;
    const entries = this.options.map(({ entry }) => entry);
    this.chosen = place;
    showOptions(ui.list_icon, entries, place, (tapped) => this.choose(tapped), showWithLevel);
    const entry = entries.at(place);
    if (!entry) return;
    showWithLevel(ui.iconUi, entry);
    showItemName(ui.txt_name, ItemConfiger.getInfoByCode(entry.code));
    // The rows are needed at once to set their heights, hence the synchronous fill.
    AttrRow.fill(withSyncInit(ui.listAttr), this.attributesOf(entry.code));
    // Spirits have three attributes, which must all fit.
    const rows = ui.listAttr.getRows();
    // Shares the height of the list but never stretches a row: in a list 90 high, three rows get
    // at most 30 each, while a single row 40 high keeps its 40.
    for (const row of rows) row.height = Math.min(row.sourceHeight, ui.listAttr.height / rows.length);
  }

  /**
   * Spirits are shown with their attributes at level 1. Bags other than those for spirits and gems
   * give an empty list.
   */
  private attributesOf(code: number) {
    if (this._args.bagType === BagType.WarriorSpirit)
      return ModelManager.WarriorSpiritModel.getLvAttrList(code, 1);
    return this._args.bagType === BagType.EquipGem ? DynamicConfigData.t_EquipGemAtt[code]?.att : [];
  }

  /**
   * Sends the option's own `index`, which need not be its place in the list. In the callback only
   * the closing goes through `whileOpen`; the event is dispatched outside it, so listeners hear of
   * the opened box in either case.
   */
  private open() {
    const ex = this.options[this.chosen]?.index;
    ModelManager.PackModel.reqUseItem(this._args.data, 1, ex, () => {
      this.whileOpen(() => this.closeView())();
      Dispatcher.dispatchEvent("bagUseItem_complete");
    });
  }
}

/**
 * The level comes from the item's `effect`; if that is 0 or missing, the text is cleared, so that
 * a reused row doesn't keep an old level.
 */
function showWithLevel({ ui }: Option, { code, type }: ResEntry) {
  BindManager.bindItemCell(ui.itemCell).setData(code, type, "");
  const level = ItemConfiger.getInfoByCode(code)?.effect;
  ui.txt_lv.text = level ? StringUtil.format(DynamicConfigData.Desc.summon_level2, level) : "";
}

/**
 * Lets the player pick one reward and sends nothing itself. `okFun` gets the place and the reward,
 * which is undefined if `rewards` is empty; the close button doesn't call it.
 */
export class BoxChoseGiftView extends windowOf("UIPublic_Window/BoxChoseGiftView") {
  declare _args: EventPopupArgs & {
    rewards: readonly ResEntry[];
    okFun(place: number, reward?: ResEntry): void;
    /** Selected when the window opens. */
    choseItemCode?: number;
    title?: string;
  };
  override _rootDepth = LayerDepth.PopWindow;
  private chosen = 0;

  override _initUI() {
    const { rewards, okFun, choseItemCode, title } = this._args;
    const { frame, btn_ok, btn_close } = this.ui.win.ui;
    if (title) frame.text = title;
    // `findIndex` gives -1 if the code is missing or not among the rewards, and the first reward
    // is then selected.
    const first = rewards.findIndex(({ code }) => code === choseItemCode);
    this.choose(Math.max(first, 0));
    btn_close.addClickListener(() => this.closeView());
    btn_ok.addClickListener(() => {
      okFun(this.chosen, rewards[this.chosen]);
      this.closeView();
    });
  }

  private choose(place: number) {
    const { rewards } = this._args;
    const { list_icon, list_chose } = this.ui.win.ui;
    this.chosen = place;
    showOptions(list_icon, rewards, place, (tapped) => this.choose(tapped));
    // A slice of one entry makes a list of one row, or of none if there are no rewards, so the
    // empty case needs no check.
    list_chose.fill(rewards.slice(place, place + 1), ({ ui }, entry) => {
      BindManager.bindItemCell(ui.itemCell).setEntry(entry);
      ui.txt_name.text = ItemConfiger.getItemNameByCode(entry.code, entry.type);
    });
  }
}

/** Contents of a gift box or a choice box. */
export class ChoseInfoView extends windowOf("UIPublic_Window/ChoseInfoView") {
  declare _args: { rewad: ResEntry };
  override _rootDepth = LayerDepth.AlertWindow;

  /**
   * The first box takes the same path as later ones, so all that depends on the box belongs in
   * `_showOpenView`.
   */
  override _initUI() {
    this._showOpenView(this._args);
  }

  /** Also called when the player taps a box inside this one. */
  override _showOpenView({ rewad: box }: this["_args"]) {
    const { win } = this.ui;
    const row = ItemConfiger.getInfoByCode(box.code);
    win.setPages({ kind: row?.type === ItemType.ChoiceBox ? "choice" : "gift" });
    win.ui.frame.text = ItemConfiger.getItemNameByCode(box.code, box.type);
    win.ui.desc.text = row?.descStr ?? "";
    const cell = BindManager.bindItemCell(win.ui.itemCell);
    cell.setEntry(box);
    cell.setClickable(false);
    // The list is shrunk right after it is filled, so its rows must exist by then.
    win.ui.list_icon.isAsyncInit = false;
    ItemCell.fill(win.ui.list_icon, boxContents(row));
    shrinkListToFit(win.ui.list_icon);
  }
}
