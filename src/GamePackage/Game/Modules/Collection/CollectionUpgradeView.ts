/*
 * Shows the treasures of one main type one at a time, beside a list to pick from, and lets the
 * player equip or upgrade the shown one. `_initUI` loads the treasures and selects the placed one;
 * from then on `index` decides which treasure the buttons act on. After a successful request
 * `Collection_updateCell` is dispatched, and the method of that name redraws the list and the
 * details from the model. A change of the Spade amount redraws only the details.
 */
import { Dispatcher, LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  GameResType,
  HoldToRepeat,
  ItemConfiger,
  ModelManager,
  MoneyType,
  PathConfiger,
  RedManager,
  RollTips,
  TextJumpUtil,
  windowOf,
} from "#game";
import { KitEvent } from "#uikit";
import type { Treasure } from "./CollectionModel";
import { bonusText, treasureDescription, treasureIcon } from "./treasureTexts";

/** Seconds. */
const HOLD_INTERVAL = 0.1;

/** All treasures of one main type, such as weapons. */
export class CollectionUpgradeView extends windowOf("Collection/CollectionUpgradeView") {
  declare _args: { mainType: number; squadId: number; name: string };
  override _rootDepth = LayerDepth.PopWindow;
  private treasures: Treasure[] = [];
  private index = 0;

  private get shown() {
    return this.treasures[this.index];
  }

  /**
   * Read from the model on each access, so it follows a change of equipment; undefined while the
   * slot of this loadout is empty.
   */
  private get placedId() {
    return ModelManager.CollectionModel.getItemByPos(this._args.squadId, this._args.mainType)?.id;
  }

  override _initUI() {
    const { mainType } = this._args;
    const { gold } = this.ui.foot.ui;
    this.treasures = ModelManager.CollectionModel.ofMainType(mainType);
    // Needs at least one treasure of the type: with none, this line throws, and `select` would
    // have no valid index.
    this.ui.frame.text = this.treasures[0].MainTypeName;
    BindManager.bindMoneyItem(gold).setData(MoneyType.Spade, GameResType.Money);
    // With nothing placed, `findIndex` gives -1, which `Math.max` turns into 0, the first
    // treasure.
    this.select(
      Math.max(
        0,
        this.treasures.findIndex(({ id }) => id === this.placedId),
      ),
    );
  }

  override _initEvent() {
    const { stage, foot, desc } = this.ui;
    stage.ui.btn_left.addClickListener(() => this.select(this.index - 1));
    stage.ui.btn_right.addClickListener(() => this.select(this.index + 1));
    desc.addEventListener(KitEvent.Link, TextJumpUtil.doJunmp);
    foot.ui.btn_equip.addClickListener(() => this.equip());
    new HoldToRepeat(foot.ui.btn_upgrade, {
      step: () => this.raise(),
      delay: HOLD_INTERVAL,
      interval: HOLD_INTERVAL,
    });
  }

  Collection_updateCell() {
    this.showList();
    this.showTreasure();
  }

  /**
   * The list is left alone, since `showList` depends on no money. An event without `changed`
   * redraws nothing.
   */
  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (changed[MoneyType.Spade]) this.showTreasure();
  }

  private select(index: number) {
    // Adding the length first wraps both ends: with 4 treasures, -1 becomes 3 and 4 becomes 0.
    // JavaScript's remainder alone would keep -1.
    this.index = (index + this.treasures.length) % this.treasures.length;
    this.Collection_updateCell();
    this.ui.list.scrollToView(this.index);
  }

  private showList() {
    const { CollectionModel: model } = ModelManager;
    this.ui.list.fill(this.treasures, (cell, treasure, index) => {
      const { id, MainType } = treasure;
      cell.ui.icon.url = treasureIcon(treasure);
      cell.ui.frameLoader.url = PathConfiger.getCollectionFrame(MainType + 1);
      // The worn check comes first, or a placed treasure that has a level would show as `owned`.
      cell.setPages({
        state: id === this.placedId ? "worn" : model.getCollectLevel(id) ? "owned" : "missing",
      });
      cell.addClickListener(() => this.select(index));
    });
    this.ui.list.selectedIndex = this.index;
  }

  private showTreasure() {
    const { CollectionModel: model } = ModelManager;
    const { Desc, t_CollectionUpdata } = DynamicConfigData;
    const { stage, foot, desc, txt_effect1 } = this.ui;
    const { btn_equip, btn_maxLevel, btn_upgrade } = foot.ui;
    const { id, itemId, name, MainType, maxLevel } = this.shown;
    const owned = model.getCollectLevel(id);
    // A treasure not yet found is previewed at level 1, while the button states below test
    // `owned`.
    const level = owned || 1;
    const isPlaced = id === this.placedId;
    stage.ui.icon.url = ItemConfiger.getBigCollectionIconByCode(itemId);
    stage.ui.name.text = name;
    stage.ui.txt_level.text = Desc.common_level + level;
    desc.text = treasureDescription(this.shown, level);
    // Flattens the rows into the list `bonusText` expects: {id: 3, value: 50} and {id: 4, value:
    // 60} become [3, 50, 4, 60].
    txt_effect1.text = bonusText(
      t_CollectionUpdata[MainType][level].ownAtt.flatMap((one) => [one.id, one.value]),
    );
    foot.setPages({ level: owned >= maxLevel ? "highest" : "rising" });
    BindManager.bindCompletionSeal(btn_maxLevel).setData(owned >= maxLevel, id);
    const cost = model.levelCost(MainType, level);
    BindManager.bindCostButton(btn_upgrade).setData(cost);
    btn_upgrade.grayed = !owned;
    const canPay = owned > 0 && !!cost && ModelManager.PlayerModel.canPay([cost]);
    // The key belongs to the whole main type, so it is used only if the shown treasure itself is
    // owned and payable.
    RedManager.register(canPay ? `M_Collection_Enhance${MainType}` : "", btn_upgrade.ui.img_red);
    btn_equip.text = isPlaced ? Desc.collection_worn : Desc.collection_equip;
    btn_equip.grayed = !owned || isPlaced;
    // An unowned treasure's button is gray but still takes taps, so that `requireOwned` can tell
    // the player why.
    btn_equip.touchable = !isPlaced;
  }

  /**
   * The level doubles as the test of ownership: callers get a usable level, or a falsy value after
   * the tip has appeared.
   */
  private requireOwned() {
    const level = ModelManager.CollectionModel.getCollectLevel(this.shown.id);
    if (!level) RollTips.show(DynamicConfigData.Desc.collection_noopen);
    return level;
  }

  private equip() {
    const { squadId, name, mainType } = this._args;
    if (!this.requireOwned()) return;
    // The same request also renames loadouts, so it carries the loadout's name along with the
    // treasure.
    ModelManager.CollectionModel.reqCollectEquip(squadId, name, this.shown.id, mainType, () =>
      Dispatcher.dispatchEvent("Collection_updateCell"),
    );
  }

  /**
   * Returns true only once a request has gone out; a missing cost, the highest level, too little
   * money or a refusal by the model gives false.
   */
  private raise() {
    const { CollectionModel: model, PlayerModel } = ModelManager;
    const { id, MainType, maxLevel } = this.shown;
    const level = this.requireOwned();
    const cost = model.levelCost(MainType, level);
    if (!cost || level >= maxLevel || !PlayerModel.checkCostEnough(cost)) return false;
    if (!model.canRaise(this.shown)) return false;
    // The player may select another treasure before the reply, so the animation plays only if the
    // upgraded one, kept in `id`, is still shown.
    const playRaised = this.whileOpen(() => this.shown.id === id && this.ui.stage.play("raised"));
    model.reqLevelUp(id, () => {
      Dispatcher.dispatchEvent("Collection_updateCell");
      playRaised();
    });
    return true;
  }
}
