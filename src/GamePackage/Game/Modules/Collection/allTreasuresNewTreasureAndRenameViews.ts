/*
 * Holds three small windows: a catalogue of treasures by main type, the announcement of a found
 * one, and a form that names a loadout. The first two only read the model and draw once, in
 * `_initUI`. The form checks the text, sends it, and then tells other windows through
 * `update_CollectionSquadsName`.
 */
import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  BanTextUtil,
  BindManager,
  DynamicConfigData,
  describeSkill,
  ItemConfiger,
  MAX_PLAN_NAME_LENGTH,
  ModelManager,
  playCelebration,
  RollTips,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { MAIN_TYPES, type OwnedTreasure, type Treasure } from "./CollectionModel";
import { treasureDescription, treasureIcon } from "./treasureTexts";

/** All treasures by main type, found or not. */
export class CollectionLookView extends windowOf("Collection/CollectionLookView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.list.setArrow({ bottomArrowp: this.ui.more });
    const kinds = MAIN_TYPES.map((mainType) => ModelManager.CollectionModel.ofMainType(mainType));
    // Types without treasures are dropped, because `showKind` takes the heading from the first
    // one.
    this.ui.list.fill(
      kinds.filter(({ length }) => length > 0),
      (row, treasures) => this.showKind(row, treasures),
    );
  }

  private showKind(row: Part<"Collection/Kind">, treasures: Treasure[]) {
    const { CollectionModel: model } = ModelManager;
    const { head, list } = row.ui;
    // Undefined if nothing of this type is worn; `treasureIcon` then gives an empty url for the
    // heading.
    const worn = treasures.find(({ id, MainType }) => model.collectEquip[MainType]?.id === id);
    head.ui.name.text = treasures[0].MainTypeName;
    head.ui.icon.url = treasureIcon(worn);
    list.fill(treasures, (entry, treasure) => {
      entry.ui.name.text = treasure.name;
      entry.ui.desc.text = describeSkill(DynamicConfigData.t_skill[treasure.skill]);
      entry.ui.icon.url = treasureIcon(treasure);
      entry.setPages({
        state: treasure === worn ? "worn" : model.getCollectLevel(treasure.id) ? "owned" : "missing",
      });
    });
    // The list must have its full height before `unfold` reads it, or the row would be sized for
    // the old one.
    list.resizeToFit();
    const unfold = (isUnfolded: boolean) => {
      row.setPages({ state: isUnfolded ? "unfolded" : "folded" });
      // The row ends where the list does: with the list at y 60 and 200 high, it is 260 high.
      // Folded, only the heading's height remains.
      row.height = isUnfolded ? list.y + list.height : head.height;
    };
    // The row's own page is the state, so no separate flag can disagree with it.
    head.addSingleTapListener(() => unfold(row.pageOf("state") === "folded"));
    unfold(true);
  }
}

export class CollectionGetView extends windowOf("Collection/CollectionGetView") {
  declare _args: OwnedTreasure;
  override _rootDepth = LayerDepth.PopWindow;
  override _bgClose = false;

  override _initUI() {
    const { icon, txt_name, kind, txt_desc, effectLoader, btn_ok } = this.ui;
    const treasure = ModelManager.CollectionModel.collectConfig[this._args.id];
    icon.url = ItemConfiger.getBigCollectionIconByCode(treasure.itemId);
    txt_name.text = treasure.name;
    kind.text = treasure.MainTypeName;
    // Level 1 adds no upgrade damage, so the text shows the initial value.
    txt_desc.text = treasureDescription(treasure, 1);
    playCelebration(effectLoader);
    btn_ok.addClickListener(() => this.closeView());
  }
}

export class CollectionNameEditView extends windowOf("Collection/CollectionNameEditView") {
  declare _args: { id: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { edittext, Btn } = this.ui;
    const input = BindManager.bindTextInput(edittext);
    edittext.text = StringUtil.format(DynamicConfigData.Desc.guild_tips37, MAX_PLAN_NAME_LENGTH);
    input.setMaxLength(MAX_PLAN_NAME_LENGTH);
    Btn.addClickListener(() => this.submit(input.getText()));
  }

  private submit(name: string) {
    // Whitespace anywhere in the name is refused. An empty name passes this test; for an empty
    // saved name `CollectionView` shows the default one.
    if (/\s/.test(name)) return RollTips.show(DynamicConfigData.Desc.collection_tip1);
    BanTextUtil.ifAllowed(
      name,
      this.whileOpen(() => this.rename(name)),
    );
  }

  private rename(name: string) {
    // Only the closing depends on the window: the tip and the event still go out if the player has
    // closed it before the reply.
    const close = this.whileOpen(() => this.closeView());
    // Renaming uses the equip request, with 0 where `CollectionUpgradeView` passes a treasure and
    // a main type.
    ModelManager.CollectionModel.reqCollectEquip(this._args.id, name, 0, 0, () => {
      RollTips.show(DynamicConfigData.Desc.collection_tip2);
      Dispatcher.dispatchEvent("update_CollectionSquadsName");
      close();
    });
  }
}
