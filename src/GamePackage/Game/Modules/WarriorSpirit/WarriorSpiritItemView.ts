/*
 * Shows one spirit and sends the player's orders for it: raise, reset, put into a slot or take
 * out. Drawing goes through priceGuard, whose callback draw returns the price on display, and
 * raising is paid through the same guard. The spirit is looked up by uid on each use, while a
 * preview has just a type id and so leaves the buttons without effect. Raising keeps the window
 * open and redraws it on the model's event; the other orders close it without waiting for the
 * answer.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  Alert,
  AttrRow,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  RollTips,
  ShownPriceGuard,
  windowOf,
} from "#game";
import { LoginDesc } from "#login";
import { setIconInfo } from "./spiritCellsAndFilters";
import type { WarriorSpiritRecord } from "./WarriorSpiritModel";

const RESET_QUESTION = "WarriorSpiritItemView_btn_reset";
/** There is no price at the highest level, and there are no buttons in a preview. */
const HEIGHTS = { growing: 812, highest: 764, preview: 664 };

/** One of the player's spirits, or with `id` any type of spirit as a preview. */
export class WarriorSpiritItemView extends windowOf("WarriorSpirit/WarriorSpiritItemView") {
  declare _args: { uid?: string; id?: number; depth?: LayerDepth };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.WarriorSpiritModel;
  private readonly priceGuard = new ShownPriceGuard(this, () => this.draw());

  override init({ depth = LayerDepth.PopWindow }: this["_args"]) {
    this._rootDepth = depth;
  }

  override _initUI() {
    const { btn_lv, btn_reset, actions } = this.ui.win.ui;
    // Looks the spirit up at the time of the tap, not when the listener is added, and does nothing
    // if it is gone.
    const withSpirit = (act: (spirit: WarriorSpiritRecord) => void) => () => this.spirit && act(this.spirit);
    btn_lv.addClickListener(() => this.priceGuard.pay(withSpirit((spirit) => this.raise(spirit))));
    btn_reset.addClickListener(withSpirit((spirit) => this.reset(spirit)));
    actions.ui.btn_up.addClickListener(withSpirit((spirit) => this.inlay(spirit)));
    actions.ui.btn_down.addClickListener(withSpirit((spirit) => this.takeOff(spirit)));
    this.priceGuard.show();
  }

  /** The window may be waiting behind one that shows where to get items. Another spirit may need another layer. */
  override _showOpenView(args: this["_args"]) {
    // The same spirit keeps its window. Otherwise the window is opened anew, because init is where
    // the layer is set.
    if (args.uid === this._args.uid && args.id === this._args.id) return;
    this.closeView();
    ViewManager.open("WarriorSpiritItemView", args);
  }

  WarriorSpirit_LevelUp() {
    // Redraws with the new level before the animation plays.
    this.priceGuard.show();
    this.ui.win.play("raised");
  }

  private get spirit() {
    // Not stored, because the model makes new records whenever it reads the bag again.
    return this.model.getCellData(this._args.uid);
  }

  private draw() {
    const { model, spirit } = this;
    const { win } = this.ui;
    // A preview has no record, so it takes its id from the arguments and shows level 1.
    const { id = this._args.id ?? 0, lv = 1 } = spirit ?? {};
    const state = this._args.id ? "preview" : model.isMaxLv(id, lv) ? "highest" : "growing";
    win.setPages({ state });
    win.height = HEIGHTS[state];
    BindManager.bindCompletionSeal(win.ui.seal).setData(state === "highest", id);
    this.showDescription(id);
    setIconInfo(id, win.ui.iconUi, lv);
    win.ui.txt_lv.text = `Lv.${lv}`;
    win.ui.txt_lvNext.text = `Lv.${lv + 1}`;

    // Values of the two levels are paired by position, so both lists must have the same order.
    // Outside the growing state there is no next value.
    const next = state === "growing" ? model.getLvAttrList(id, lv + 1) : [];
    AttrRow.fill(
      win.ui.list_Attr,
      model.getLvAttrList(id, lv).map((now, i) => ({ ...now, next: next[i]?.value })),
    );
    const price = state === "growing" ? model.getLvCostList(id, lv) : [];
    if (price[0]) BindManager.bindCostItem(win.ui.cost).setEntry(price[0]);

    const isInlaid = spirit !== undefined && model.getCellInfoIsUp(spirit);
    win.ui.actions.ui.btn_down.visible = isInlaid;
    win.ui.actions.ui.btn_up.visible = !isInlaid;
    win.ui.btn_reset.visible = lv > 1;
    // The guard gets this list; it is empty when the spirit can't be raised.
    return price;
  }

  private showDescription(id: number) {
    const { model } = this;
    const { ui } = this.ui.win;
    const { name = "", quality = 1, tag = [] } = model.getWarriorconfigInfo(id) ?? {};
    // The list of types that can't be worn together may contain the type itself, which is not its
    // own rival.
    const rivals = model.getWarriorConditionList(id).filter((other) => other !== id);
    const names = rivals.map((other) => model.getWarriorconfigInfo(other)?.name).join("、");
    ui.figure.url = `UI/WarriorSpirit/spirit_${id}.png`;
    ui.txt_name.text = name;
    ui.txt_kind.text = [model.getQulityName(quality), ...tag.map((key) => model.getTagConfig(key).name)].join(
      " · ",
    );
    ui.txt_story.text = ItemConfiger.getInfoByCode(id)?.descStr ?? "";
    // Without rivals the names are empty, and the whole sentence is left out.
    ui.txt_rivals.text = names && StringUtil.format(DynamicConfigData.Desc.WarriorSpirit_rivals, names);
  }

  private raise(spirit: WarriorSpiritRecord) {
    if (ModelManager.PlayerModel.isCostEnough(this.model.getLvCostList(spirit.id, spirit.lv)))
      this.model.reqLv(spirit);
  }

  private inlay(spirit: WarriorSpiritRecord) {
    // A false result means that no request was sent. The window closes either way.
    if (!this.model.reqUp(spirit)) RollTips.show(DynamicConfigData.Desc.WarriorSpirit_noSlot);
    this.closeView();
  }

  private takeOff(spirit: WarriorSpiritRecord) {
    this.model.reqDown(spirit);
    this.closeView();
  }

  private reset(spirit: WarriorSpiritRecord) {
    const { Desc } = DynamicConfigData;
    const costs = this.model.getResetCostList();
    // The check for an empty list also protects the destructuring of the first cost below.
    if (costs.length === 0 || !ModelManager.PlayerModel.isCostEnough(costs)) return;
    const onYes = () => {
      this.model.reqReset(spirit);
      this.closeView();
    };

    const [{ code, amount }] = costs;
    // An amount of 50 and the name "Dust" give "50Dust". A code without item info gets the
    // recharge currency's name.
    const price = amount + (ItemConfiger.getInfoByCode(code)?.name ?? LoginDesc.recharge_name);
    const text = StringUtil.format(Desc.WarriorSpirit_str14, price);
    Alert.confirmUnlessMuted(RESET_QUESTION, { text }, onYes);
  }
}
