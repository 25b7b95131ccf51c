/*
 * Four windows about spirits: a catalogue of types by quality, the total of attributes from the
 * slots, the choice of a spirit from a box, and the places where spirits can be had. Each draws
 * itself in `_initUI` from the spirit model and the config tables. Only the choice window keeps
 * changing state: a tap on an option redraws it, and its button sends the chosen option to the
 * bag's model, whose callback closes the window.
 */
import { LayerDepth, type Steps, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  AttrRow,
  choiceBoxOptions,
  DynamicConfigData,
  type ItemBase,
  ItemConfiger,
  ModelManager,
  resizeToFitPart,
  showItemName,
  windowOf,
} from "#game";
import type { Part, StepwiseScreenBuilder } from "#uikit";
import { bottomOf, fillQualityGroups, openSpiritShop, setIconInfo } from "./spiritCellsAndFilters";

/** Every type of spirit at level 1, by quality. */
export class WarriorSpiritSetPreView extends windowOf("WarriorSpirit/WarriorSpiritSetPreView") {
  override _rootDepth = LayerDepth.WindowUI;
  protected override isLarge = true;
  private readonly model = ModelManager.WarriorSpiritModel;

  /**
   * Builds rows ahead in steps, as many as the first drawing needs: one group per quality, and the
   * type rows of the first quality, because `fillQualityGroups` starts with that one unfolded.
   */
  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    const qualities = this.model.getQualityList();
    yield* parts.prepareRows("WarriorSpirit/TypeGroup", qualities.length);
    yield* parts.prepareRows("WarriorSpirit/TypeRow", this.model.getQualityIdList(qualities[0]).length);
  }

  override _initUI() {
    const { list_quality, more } = this.ui;
    list_quality.setArrow({ bottomArrowp: more });
    // A folded row gets an empty list, which clears the entries it showed while unfolded.
    fillQualityGroups(list_quality, this.model.getQualityList(), (row, quality, isUnfolded) =>
      row.ui.list.fill(isUnfolded ? this.model.getQualityIdList(quality) : [], (entry, id) =>
        this.drawType(entry, id),
      ),
    );
  }

  private drawType({ ui }: Part<"WarriorSpirit/TypeRow">, id: number) {
    setIconInfo(id, ui.iconUi);
    ui.txt_nameAndLv.text = `${this.model.getWarriorconfigInfo(id)?.name} Lv.1`;
    ui.txt_story.text = ItemConfiger.getInfoByCode(id)?.descStr ?? "";
    // The same level 1 as in the text above, so name and attributes agree.
    ui.list_attr.fill(this.model.getLvAttrList(id, 1), (row, attribute) => {
      row.ui.txt_attrName.text = this.model.getAttrInfo(attribute.id)?.name ?? "";
      row.ui.txt_attrValue.text = AttrbuteConfiger.getAttrShowStr(attribute.id, attribute.value);
    });
  }
}

/** Total of all spirits in slots. */
export class WarriorSpiritAttributeReView extends windowOf("WarriorSpirit/WarriorSpiritAttributeReView") {
  override _rootDepth = LayerDepth.WindowUI;

  override _initUI() {
    const { win } = this.ui;
    // `list` and `nameList` run in parallel: `list[i]` holds the attribute ids of the group named
    // `nameList[i]`, and `attrDic` maps an id to its total.
    const { list, nameList, attrDic } = ModelManager.WarriorSpiritModel.getPosAllAttr();
    // The first group stands for all: if it has no attributes, the window shows its empty page and
    // the others aren't looked at.
    const isEmpty = list[0].length === 0;
    win.setPages({ dataCtrl: isEmpty ? "none" : "some" });
    if (isEmpty) return;
    let height = 0;
    // The groups must be drawn at once, because the callback adds up `height` and the line after
    // the loop uses the sum.
    win.ui.list_allAttr.isAsyncInit = false;
    win.ui.list_allAttr.fill(nameList, (group, name, index) => {
      const { txt_name, baseList } = group.ui;
      txt_name.text = name;
      baseList.isAsyncInit = false;
      AttrRow.fill(
        baseList,
        list[index].map((id) => ({ id, value: attrDic[id] })),
      );
      baseList.resizeToFit();
      // Measured after the inner list is fitted. Groups of 120 and 200 make a list height of 320.
      group.height = bottomOf(baseList);
      height += group.height;
    });
    resizeToFitPart(win, win.ui.list_allAttr, height);
  }
}

export class WarriorSpiritChoseView extends windowOf("WarriorSpirit/WarriorSpiritChoseView") {
  declare _args: { box: ItemBase };
  override _rootDepth = LayerDepth.WindowUI;
  /**
   * The position in this array is what `chosen` counts; the index inside an option is a separate
   * number, used when the box is opened.
   */
  private options: ReturnType<typeof choiceBoxOptions> = [];
  private chosen = 0;

  override _initUI() {
    this.options = choiceBoxOptions(this._args.box.getItemCode());
    this.ui.btn_up.addClickListener(() => this.open());
    this.choose(0);
  }

  /**
   * Redraws the whole list, so the mark leaves the former cell and appears on the new one, and
   * then fills the large preview.
   */
  private choose(chosen: number) {
    const { ui } = this;
    this.chosen = chosen;
    ui.list_icon.fill(this.options, (cell, { entry }, index) => {
      setIconInfo(entry.code, cell.ui.iconUi, 1);
      cell.setPages({ showCtrl: index === chosen ? "chosen" : "plain" });
      cell.addClickListener(() => this.choose(index));
    });
    // A box without options gives no id, and the preview is left untouched.
    const id = this.options.at(chosen)?.entry.code;
    if (!id) return;
    ui.figure.url = `UI/WarriorSpirit/spirit_${id}.png`;
    setIconInfo(id, ui.iconUi, 1);
    showItemName(ui.txt_name, ItemConfiger.getInfoByCode(id));
    AttrRow.fill(ui.listAttr, ModelManager.WarriorSpiritModel.getLvAttrList(id, 1));
  }

  private open() {
    // Sends the option's own `index`, not its position in the list, since the two need not be
    // equal.
    const optionIndex = this.options.at(this.chosen)?.index;
    // The window closes from the request's callback, not on the tap.
    const close = this.whileOpen(() => this.closeView());
    ModelManager.PackModel.reqUseItem(this._args.box, 1, optionIndex, close);
  }
}

/**
 * The order is part of the data: the position of an entry picks its picture, so the first uses
 * `icon0.png` and the third `icon2.png`. Moving an entry means renaming pictures.
 */
const SOURCES = [
  {
    // Wrapped in a function, so the window opens on a tap and not when the table is built.
    go: () => ViewManager.open("WarriorSpiritLotteryView"),
    title: "WarriorSpirit_wish",
    about: "WarriorSpirit_aboutWish",
  },
  {
    go: () => ViewManager.open("WarriorSpiritCopyView"),
    title: "WarriorSpirit_str4",
    about: "WarriorSpirit_aboutTemple",
  },
  { go: openSpiritShop, title: "WarriorSpirit_stall", about: "WarriorSpirit_aboutStall" },
] as const;

export class WarriorSpiritGetView extends windowOf("WarriorSpirit/WarriorSpiritGetView") {
  override _initUI() {
    this.ui.win.ui.list_item.fill(SOURCES, (row, { go, title, about }, index) => {
      row.ui.bgIcon.url = `UI/WarriorSpirit/icon${index}.png`;
      row.ui.title.text = DynamicConfigData.Desc[title];
      row.ui.txt_desc.text = DynamicConfigData.Desc[about];
      row.addClickListener(go);
    });
  }
}
