/*
 * Shows the treasures of one loadout slot by slot and leads to the windows that upgrade, find,
 * list and rename. The entry selected in `planBox` decides which loadout is on the screen, and
 * `plan` looks it up in `plans`, so `fillPlans` must run before anything is drawn. Switching the
 * loadout, returning to the page and the event after a reply all end in `Collection_updateCell`,
 * which redraws the slots and totals from the model.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  PathConfiger,
  RedManager,
  RollTips,
  windowOf,
} from "#game";
import { escapeMarkup, KitEvent } from "#uikit";
import { MAIN_TYPES } from "./CollectionModel";
import { bonusText, treasureIcon } from "./treasureTexts";

const PLANS = [1, 2, 3] as const;
/** The last one is reserved for a future type. */
const SLOTS = [...MAIN_TYPES, 7] as const;
type Slot = (typeof SLOTS)[number];
const TREASURES_PER_TYPE = 4;
/** If the player goes to the dungeons from one of these windows, the treasure window closes, too. */
const WAYS_TO_COINS = ["ItemNotEnoughView", "NewItemTipsView"];

/** The treasures of a loadout, as a page of a window or as a separate one. */
export class CollectionView extends windowOf("Collection/CollectionView") {
  override _rootDepth = LayerDepth.PopWindow;
  private plans: { id: number; name: string }[] = [];

  private get win() {
    return this.ui.win.ui;
  }

  /** The loadout on the screen. It may differ from the current one. */
  private get plan() {
    return this.plans[this.win.planBox.selectedIndex];
  }

  /**
   * Only a page of a parent window changes these settings; a separate window keeps the inherited
   * ones.
   */
  override init() {
    if (!this._parentWin) return;
    this._isFullScreen = false;
    this.isAutoSizeToParent = true;
  }

  override _initUI() {
    const { win } = this;
    const [{ code, type }] = DynamicConfigData.t_CollectionWeight[1].cost;
    this.setPages({ host: this._parentWin ? "window" : "none" });
    BindManager.bindMoneyItem(win.moneyItem).setData(code, type);
    RedManager.register("M_Collection_Find", win.btn_find.ui.img_red);
    // Comes last because it also draws the slots, for which a loadout must be selected.
    this.fillPlans(ModelManager.CollectionModel.currentSquadId);
  }

  override _initEvent() {
    const { win } = this;
    for (const pos of SLOTS) win[`cell${pos}`].addClickListener(() => this.openSlot(pos));
    win.planBox.addEventListener(KitEvent.StatusChanged, () => this.Collection_updateCell());
    win.btn_edit.addClickListener(() =>
      ViewManager.open("CollectionNameEditView", { id: this.plan.id, ...KEEP_OPENER_VISIBLE }),
    );
    win.btn_look.addClickListener(() => ViewManager.open("CollectionLookView", KEEP_OPENER_VISIBLE));
    // The seal shares the handler: once nothing is left to find, a tap on it makes `find` show a
    // tip instead of sending a request.
    for (const part of [win.btn_find, win.seal]) part.addClickListener(() => this.find());
    win.btn_switch.addClickListener(() =>
      ModelManager.CollectionModel.ReplaceCollectionSquad(this.plan.id, () =>
        RollTips.show(DynamicConfigData.Desc.Roll_Tip22),
      ),
    );
  }

  /** The window around the treasures has switched to this page. */
  _refresh() {
    this.play("MainWindow_2_show");
    this.Collection_updateCell();
  }

  update_CollectionSquadsName() {
    // The id is read before `fillPlans` replaces `plans`, so the same loadout stays on the screen
    // even if it isn't the current one.
    this.fillPlans(this.plan.id);
  }

  view_close(_event: string, name: string) {
    // As a page, it has to close the window around it, not just itself.
    if (WAYS_TO_COINS.includes(name) && ViewManager.isShow("MainUICopyView"))
      (this._parentWin ?? this).closeView();
  }

  Collection_updateCell() {
    const { CollectionModel: model } = ModelManager;
    const { owner, txt_effect1, btn_find, btn_switch, seal } = this.win;
    // A missing cost means that the collection is complete: it selects the page, sets the seal and
    // later stops `find`.
    const { findCost } = model;
    for (const pos of SLOTS) this.showSlot(pos);
    owner.text = StringUtil.format(
      DynamicConfigData.Desc.collection_owner,
      model.getCurCollectNum(),
      model.getCanGetNum(),
    );
    txt_effect1.text = bonusText(model.getAllCollectioEffect());
    this.ui.win.setPages({ state: findCost ? "seeking" : "complete" });
    BindManager.bindCompletionSeal(seal).setData(!findCost);
    if (findCost) BindManager.bindCostButton(btn_find).setData(findCost);
    const isCurrent = this.plan.id === model.currentSquadId;
    btn_switch.visible = !isCurrent;
    // Red dots for upgrades belong to the current loadout, so another one on the screen doesn't
    // use their keys. The reserved slot has none.
    for (const pos of MAIN_TYPES)
      RedManager.register(isCurrent ? `M_Collection_Enhance${pos}` : "", this.win[`cell${pos}`].ui.img_red);
  }

  private fillPlans(shownId: number) {
    const { planBox } = this.win;
    // Because of `||`, an empty saved name also falls back to the table's name for that id.
    this.plans = PLANS.map((id) => ({
      id,
      name:
        ModelManager.CollectionModel.collectionSquads[id]?.name ||
        DynamicConfigData.Desc[`collection_squadname${id}`],
    }));
    // Players type these names, so they are escaped for display, while `plans` keeps the raw text
    // that is sent with requests.
    planBox.setItems(
      this.plans.map(({ name }) => escapeMarkup(name)),
      [...PLANS],
    );
    // An unknown id gives -1 and so selects the first loadout.
    planBox.selectedIndex = Math.max(
      0,
      this.plans.findIndex(({ id }) => id === shownId),
    );
    // Draws explicitly, so the slots don't depend on whether a selection made by code raises
    // `StatusChanged`.
    this.Collection_updateCell();
  }

  private showSlot(pos: Slot) {
    const { CollectionModel: model } = ModelManager;
    const { common_level, collection_later } = DynamicConfigData.Desc;
    const cell = this.win[`cell${pos}`];
    const { icon, frameLoader, level, addIcon } = cell.ui;
    const entry = model.getItemByPos(this.plan.id, pos);
    // A filled slot and slot 1 count as open even without a configuration of their type.
    const isOpen = !!entry || pos === 1 || !!model.mainTypeConfig[pos];
    const picture = entry ? treasureIcon(model.collectConfig[entry.id]) : "";
    cell.setPages({ state: isOpen ? "open" : "covered" });
    cell.text = model.ofMainType(pos)[0]?.MainTypeName ?? collection_later;
    // Must run before `icon.url` is overwritten: afterwards both would be equal and the animation
    // would never play. An empty or unchanged picture plays nothing.
    if (picture && picture !== icon.url) cell.play("filled");
    icon.url = picture;
    frameLoader.url = entry ? PathConfiger.getCollectionFrame(pos + 1) : "";
    level.text = entry ? common_level + model.getCollectLevel(entry.id) : "";
    addIcon.visible = isOpen && !entry;
  }

  private openSlot(mainType: Slot) {
    const { CollectionModel: model } = ModelManager;
    const { collection_wait, collection_noopen2 } = DynamicConfigData.Desc;
    // A type can be opened once enough treasures are obtainable. With 10 of them, 10 / 4 = 2.5, so
    // types 1 and 2 pass and type 3 gets the waiting tip. The cap keeps the result from exceeding
    // the number of main types.
    const types = Math.min(MAIN_TYPES.length, model.getCanGetNum() / TREASURES_PER_TYPE);
    if (mainType > types) return RollTips.show(collection_wait);
    if (!model.mainTypeConfig[mainType]) return RollTips.show(collection_noopen2);
    const { id: squadId, name } = this.plan;
    ViewManager.open("CollectionUpgradeView", { mainType, squadId, name, ...KEEP_OPENER_VISIBLE });
  }

  private find() {
    const { CollectionModel: model, PlayerModel } = ModelManager;
    const { findCost } = model;
    if (!findCost) return RollTips.show(DynamicConfigData.Desc.collection_full);
    if (!PlayerModel.isCostEnough([findCost])) return;
    model.reqGetCollect((found) => {
      // Slots and totals are redrawn before the result window opens; the reply in `found` becomes
      // that window's `_args`.
      Dispatcher.dispatchEvent("Collection_updateCell");
      ViewManager.open("CollectionGetView", { ...found, ...KEEP_OPENER_VISIBLE });
    });
  }
}
