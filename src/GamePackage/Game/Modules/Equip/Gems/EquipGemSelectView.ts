/*
 * Offers what can be done with one hole: take out its gem, put in one from the bag, or open a box
 * that contains a choice of gems. `choices` builds the rows from the models, and a tap on a row's
 * button passes its choice to `take`. The window stays open after a request and closes when
 * `equiphole_change` reports a stored reply. After an item has been used, the list is built again.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  BagType,
  BindManager,
  DynamicConfigData,
  GameResType,
  heightOfRows,
  type ItemBase,
  ItemType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  resizeToFitPart,
  windowOf,
} from "#game";
import { gemLevel } from "./EquipGemModel";
import { gemBonusText, gemLevelText, showGemName } from "./gemTexts";

/** `item` is missing for the gem that is already in the hole, because that gem isn't in the bag. */
interface Choice {
  kind: "embed" | "replace" | "inHole" | "box";
  code: number;
  item?: ItemBase;
}

const MAX_ROWS = 6;

/** Lists gems for one hole, and boxes to choose a gem from. */
export class EquipGemSelectView extends windowOf("EquipGem/EquipGemSelectView") {
  declare _args: { type: number; pos: number; gem?: Records["GemRecord"] };
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  override _initUI() {
    const { list, btn_tip } = this.ui.win.ui;
    list.isAsyncInit = false;
    btn_tip.visible = ModuleUtil.isOpen(ModuleId.FishGame.id);
    btn_tip.addClickListener(() => ModuleUtil.openModule(ModuleId.FishGame.id));
    // The first list is built by the same handler that refreshes it later.
    this.bagUseItem_complete();
  }

  equiphole_change() {
    this.closeView();
  }

  bagUseItem_complete() {
    const { win } = this.ui;
    const { list, noGem } = win.ui;
    list.fill(this.choices(), (row, choice) => {
      const { ui } = row;
      const { kind, code, item } = choice;
      row.setPages({ gemctrl: kind });
      // The gem in the hole has no bag item, so it counts as one.
      BindManager.bindItemCell(ui.itemCell).setData(code, GameResType.Item, item?.getAmount() ?? 1);
      showGemName(ui.txt_name, code);
      ui.txt_lv.text = gemLevelText(code);
      ui.txt_att.text = kind === "box" ? DynamicConfigData.Desc.EquipGem_BagName : gemBonusText(code);
      for (const button of [ui.btn_embed, ui.btn_oper, ui.btn_undress])
        button.addClickListener(() => this.take(choice));
    });
    noGem.visible = list.numItems === 0;
    resizeToFitPart(win, list, heightOfRows(list, 1, MAX_ROWS));
  }

  private choices(): Choice[] {
    const { type, pos } = this._args;
    // Not `_args.gem`, which is the gem at the time of the tap: a reply may have changed it before the window opened.
    const inHole = ModelManager.EquipGemModel.getGemCode(type, pos);
    // Highest rank first. The spread makes an array of its own, so sorting doesn't disturb the
    // source.
    const listed = (kind: Choice["kind"], items: Iterable<ItemBase>, rank: (item: ItemBase) => number) =>
      [...items].sort((a, b) => rank(b) - rank(a)).map((item) => ({ kind, code: item.getItemCode(), item }));
    const boxes = ModelManager.PackModel.getGemBag().getItemsByType(ItemType.ChoiceBox).values();
    const gems = ModelManager.EquipGemModel.getGems(type, pos);
    // The gem in the hole comes first, then boxes, then loose gems. Those are marked `replace` or
    // `embed` depending on whether the hole is filled.
    return [
      ...(inHole ? [{ kind: "inHole" as const, code: inHole }] : []),
      ...listed("box", boxes, (box) => Number(box.getItemInfo().effectStr) || 0),
      ...listed(inHole ? "replace" : "embed", gems, (one) => gemLevel(one.getItemCode())),
    ];
  }

  private take({ kind, item }: Choice) {
    const { type, pos } = this._args;
    const title = DynamicConfigData.Desc.EquipGem_BagName;
    // The `inHole` choice has no `item`, so the request goes out without an item id, which removes
    // the gem.
    if (kind === "box" && item)
      ViewManager.open("BoxChoseView", { title, bagType: BagType.EquipGem, data: item });
    else ModelManager.EquipGemModel.reqEquipDressGem(type, pos, item?.getItemId());
  }
}
