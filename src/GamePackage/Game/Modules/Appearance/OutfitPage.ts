/*
 * Lets the player unlock outfits, raise their level and put them on or off. `choose` stores the
 * outfit and draws the list and the figure, then `showSteps` draws what depends on the level:
 * attributes, cost and buttons. The buttons send requests to `PlayerModel`, and
 * `Appearance_UpdateView` draws the page again from the model's data, so the page keeps no level
 * or worn state of its own.
 */
import {
  type AppearanceRow,
  AppearanceState,
  AppearanceType,
  AttrRow,
  BindManager,
  binderOf,
  DynamicConfigData,
  ModelManager,
  playLevelUpGlow,
  RedManager,
  SpineUtil,
  showAppearanceCell,
  sortedAppearanceRowsOf,
  wornAppearanceId,
} from "#game";

const { Fashion } = AppearanceType;

/** A page of the settings window. */
export class OutfitPage extends binderOf("Player/FashionPage") {
  private readonly outfits = sortedAppearanceRowsOf(Fashion);
  /**
   * Starts with the worn outfit, or with the first in sorted order if none is worn.
   */
  private chosen = this.outfits.find(({ id }) => id === wornAppearanceId(Fashion)) ?? this.outfits[0];

  override _initUI() {
    this.ui.btn_unlock.addClickListener(() => this.levelUp());
    // The button is a toggle, so a double tap that counted twice would undo itself.
    this.ui.btn_dress.addSingleTapListener(() =>
      ModelManager.PlayerModel.reqFashionableWear(this.isWorn ? undefined : this.chosen.id),
    );
    this.choose(this.chosen);
  }

  Appearance_UpdateView(_event: string, kind?: AppearanceType) {
    // Changes to other kinds, and events without a kind, don't concern this page.
    if (kind === Fashion) this.choose(this.chosen);
  }

  private get isWorn() {
    return ModelManager.PlayerModel.GetFashionState(this.chosen.id) === AppearanceState.Worn;
  }

  /**
   * An outfit without data counts as level 0. There `now` is undefined and `next` is row 1; at the
   * highest level `now` is the last row and `next` is undefined. The `Partial` type makes callers
   * handle both ends.
   */
  private get steps() {
    const level = ModelManager.PlayerModel.fashionableData[this.chosen.id]?.level ?? 0;
    const rows: Partial<Tables["Fashionable"]> = DynamicConfigData.Fashionable[this.chosen.id];
    return { level, now: rows[level], next: rows[level + 1] };
  }

  private choose(outfit: AppearanceRow) {
    const { PlayerModel } = ModelManager;
    // Must come before the list and `showSteps`, which read it through `this.chosen`, `isWorn` and
    // `steps`.
    this.chosen = outfit;
    this.ui.itemlist.fill(this.outfits, (cell, each) => {
      showAppearanceCell(cell, each, PlayerModel.GetFashionState(each.id), each === this.chosen);
      RedManager.register(`V_Fashion_${each.id}`, cell.ui.img_red);
      cell.addClickListener(() => this.choose(each));
    });

    const { name, color: quality, spine } = outfit;
    BindManager.bindFigureStage(this.ui.stage).setData({
      name,
      quality,
      skeleton: `${SpineUtil.roleDefaultPath}/${spine}`,
    });

    this.showSteps();
  }

  private showSteps() {
    const { txt_lv, txt_title, list_attr, cost, btn_dress, btn_unlock, seal } = this.ui;
    const { Desc } = DynamicConfigData;
    const { level, now, next } = this.steps;
    this.setPages({ upstate: level === 0 ? "locked" : next ? "rising" : "highest" });
    BindManager.bindCompletionSeal(seal).setData(level > 0 && !next, this.chosen);
    txt_lv.text = `Lv.${level}`;
    txt_title.text = now && next ? Desc.Player_tip8 : Desc.Player_tip7;
    btn_dress.text = this.isWorn ? Desc.Player_tip3 : Desc.Player_tip4;
    btn_unlock.text = level === 0 ? Desc.Player_tip5 : Desc.Player_tip6;
    // Current and next values are paired by index, so the rows of an outfit must list their
    // attributes in the same order. A locked outfit shows the values of level 1, and at the
    // highest level the next value is undefined.
    AttrRow.fill(
      list_attr,
      (now ?? next)?.attr.map((attribute, index) => ({ ...attribute, next: next?.attr[index]?.value })),
    );
    BindManager.bindCostRow(cost).setData(next?.cost);
  }

  private levelUp() {
    const { PlayerModel } = ModelManager;
    const { next } = this.steps;
    // Stops at the highest level, or when the cost can't be paid.
    if (!next || !PlayerModel.isCostEnough(next.cost)) return;
    PlayerModel.reqFashionLevelup(next.id, () => {
      // The reply can come after the page is gone, and then there is nothing left to animate.
      if (this.__isExited) return;
      playLevelUpGlow(this.ui.effect);
      this.play("risen");
    });
  }
}
