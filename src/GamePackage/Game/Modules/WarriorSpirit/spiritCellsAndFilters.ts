/*
 * Draws the small parts that spirit windows share: icons, slots, the bag's grid, a row of tag tabs
 * and a list of quality groups of which one is unfolded. The functions keep no state of their own;
 * callers pass the data and callbacks, and a tap either calls back or redraws the list. Only
 * `TagTabs` holds state, the chosen tag, which its owner reads when `onChange` runs.
 */
import { ViewManager } from "#core";
import {
  ActivityType,
  ItemConfiger,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PathConfiger,
  padToLength,
  qualityName,
} from "#game";
import type { ListOf, Part, UIObject } from "#uikit";
import { ALL_TAGS } from "./SpiritTables";
import type { WarriorSpiritRecord } from "./WarriorSpiritModel";

type Icon = Part<"WarriorSpirit/SpiritIcon">;

/** A spirit, or a choice box with spirits. */
export function setIconInfo(id: number, { ui }: Icon, lv?: number) {
  ui.icon.url = ModelManager.WarriorSpiritModel.getIconRes(id);
  ui.frameLoader.url = PathConfiger.getItemFrame(ItemConfiger.getQualityByCode(id));
  // Leaves the text blank for a missing level and for level 0.
  ui.txt_lv.text = lv ? `Lv.${lv}` : "";
}

/**
 * Clears each field that `setIconInfo` sets, so a part drawn again without a spirit keeps nothing
 * of the earlier one.
 */
function resetIconInfo({ ui }: Icon) {
  ui.icon.url = "";
  ui.frameLoader.url = "";
  ui.txt_lv.text = "";
}

export function showInSlot(
  slot: Part<"WarriorSpirit/SpiritSlot">,
  isOpen: boolean,
  spirit?: WarriorSpiritRecord,
) {
  // Closed wins over filled: a closed slot that holds a spirit shows the closed page, though its
  // icon is still set below.
  slot.setPages({ state: !isOpen ? "closed" : spirit ? "filled" : "open" });
  if (spirit) setIconInfo(spirit.id, slot.ui.iconUi, spirit.lv);
  else resetIconInfo(slot.ui.iconUi);
}

/** Three rows of five. */
const MIN_CELLS = 15;

export function fillSpiritList(
  list: ListOf<"WarriorSpirit/SpiritCell">,
  spirits: readonly WarriorSpiritRecord[],
  isMarked: (uid: string) => boolean,
  toggle: (uid: string) => void,
) {
  // With 7 spirits the list is padded to 15, which adds 8 vacant cells. With none, the `&&` yields
  // 0, so no vacant cells are requested.
  list.fill(padToLength(spirits, spirits.length && MIN_CELLS), (cell, spirit) => {
    // Vacant cells ignore touches, since the early return below leaves them without a listener of
    // their own.
    cell.touchable = spirit !== undefined;
    cell.setPages({ showCtrl: !spirit ? "vacant" : isMarked(spirit.uid) ? "marked" : "plain" });
    if (!spirit) return resetIconInfo(cell.ui.iconUi);
    setIconInfo(spirit.id, cell.ui.iconUi, spirit.lv);
    cell.addSingleTapListener(() => toggle(spirit.uid));
  });
}

export class TagTabs {
  tagId = ALL_TAGS;
  private readonly tags = [ALL_TAGS, ...ModelManager.WarriorSpiritModel.getTagConfigList()];

  constructor(
    private readonly list: ListOf<"UIPublic/Chip">,
    private readonly onChange: () => void,
  ) {
    // The tabs have to exist before `selectedIndex` is set below. `onChange` isn't called here, so
    // the owner does its own first drawing.
    list.isAsyncInit = false;
    list.fill(this.tags, (tab, tag) => {
      tab.text = ModelManager.WarriorSpiritModel.getTagConfig(tag).name;
      tab.addClickListener(() => this.choose(tag));
    });
    list.selectedIndex = 0;
  }

  /**
   * A tag without a tab still becomes `tagId` and still triggers `onChange`; just the highlighted
   * tab stays where it was.
   */
  choose(tag: number) {
    this.tagId = tag;
    const index = this.tags.indexOf(tag);
    if (index >= 0) {
      this.list.selectedIndex = index;
      this.list.scrollToView(index);
    }
    this.onChange();
  }
}

/** At most one row is expanded. */
export function fillQualityGroups(
  list: ListOf<"WarriorSpirit/TypeGroup">,
  qualities: readonly number[],
  /** Fills the row's inner list. If the row is collapsed, that list must be empty. */
  drawRow: (row: Part<"WarriorSpirit/TypeGroup">, quality: number, isUnfolded: boolean) => void,
) {
  // The unfolded quality lives only in this argument. Tapping a folded head redraws all rows with
  // that one unfolded; tapping the unfolded head passes undefined, which folds everything.
  const draw = (unfolded?: number) =>
    list.fill(qualities, (row, quality) => {
      const { touchLoad: head, list: inner } = row.ui;
      const isUnfolded = quality === unfolded;
      head.setPages({ state: isUnfolded ? "unfolded" : "folded" });
      head.ui.gem.url = PathConfiger.getItemFrame(quality);
      head.ui.txt_quality.text = qualityName(quality);
      head.addSingleTapListener(() => draw(isUnfolded ? undefined : quality));
      inner.isAsyncInit = false;
      drawRow(row, quality, isUnfolded);
      // The order matters: the inner list is filled, then fitted, and only then measured. With the
      // list at y 60 and a fitted height of 300 the row becomes 360 high; a folded row is as high
      // as its head.
      inner.resizeToFit();
      row.height = isUnfolded ? bottomOf(inner) : head.height;
    });
  list.isAsyncInit = false;
  draw(qualities[0]);
}

export const bottomOf = ({ y, height }: UIObject) => y + height;

/** Sells lanterns and dust. */
export function openSpiritShop() {
  const type = ActivityType.WarriorSpiritShop;
  // Does nothing unless the shop module is open and its activity is running.
  if (!ModuleUtil.moduleOpen(ModuleId.Shop.id) || !ModelManager.ActivityModel.getActityByType(type)) return;
  ViewManager.open("SummonMainView", { page: "ShopView", type });
}
