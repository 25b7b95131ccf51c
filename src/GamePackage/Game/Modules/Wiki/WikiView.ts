/*
 * Shows the sets of one tab, skills or pets, and the progress towards the next resonance level.
 * Choosing a tab, returning to the window and a model event all lead to `WikiView_update`, which
 * sorts the chosen type and redraws list and progress from the model. An upgrade goes through
 * `raise`, and its callback redraws before it plays the effects.
 */
import { StringUtil, ViewManager } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  ModelManager,
  playEffect,
  RedManager,
  RollTips,
  showComplete,
  showFragment,
  showGoal,
  tabPageOf,
  WikiType,
} from "#game";
import type { Part } from "#uikit";
import type { WikiEntry } from "./WikiModel";

const TABS = [
  { type: WikiType.Skill, title: "wiki_tap0", rows: () => DynamicConfigData.t_SkillEquip },
  { type: WikiType.Pet, title: "wiki_tap1", rows: () => DynamicConfigData.t_Pet },
] as const;

/**
 * A tab in the windows of the pets and of the treasures: the sets, and above them the progress towards the next level
 * of the resonance bonus.
 */
export class WikiView extends tabPageOf("Wiki/WikiView") {
  /**
   * Has to agree with `selectedIndex = 0` below, since the first drawing uses this field and not
   * the list's selection.
   */
  private tab: (typeof TABS)[number] = TABS[0];

  override _initUI() {
    const { tabList, btn_resonance, list } = this.ui;
    // Build one row per frame, because each contains a list.
    list.asyncCellCount = 1;
    list.setArrow({ bottomArrowp: this.ui.more });
    tabList.fill(TABS, (button, tab) => {
      button.text = DynamicConfigData.Desc[tab.title];
      RedManager.register(`M_WIKI_${tab.type}`, button.ui.img_red);
      button.addClickListener(() => {
        // Set before the update, which reads it to choose the sets.
        this.tab = tab;
        this.WikiView_update();
      });
    });
    tabList.selectedIndex = 0;
    RedManager.register("M_WIKI_Resonance", btn_resonance.ui.red_image);
    btn_resonance.addClickListener(() => ViewManager.open("WikiResonanceView"));
    this._refresh();
  }

  override _onUIShowAgain() {
    this.WikiView_update();
  }

  /** Also called when the player returns from another tab of the window. */
  _refresh() {
    this.play("show");
    this.WikiView_update();
  }

  WikiView_update() {
    const { WikiModel: model } = ModelManager;
    const { list } = this.ui;
    // Sorting comes first, because the list is drawn in the order of the model's array.
    model.sortTypeConfig(this.tab.type);
    list.fill(model.typeConfig[this.tab.type], (row, entry) => this.showEntry(row, entry));
    list.scrollPane?.scrollTop();
    const { progress, txt_level } = this.ui.btn_resonance.ui;
    const [stars, needed] = [model.getStarNum(), model.getNextChordStarNum()];
    // A need of 0 means that no level is left.
    if (needed) showGoal(progress, stars, needed);
    else showComplete(progress, "MAX");
    txt_level.text = StringUtil.format(DynamicConfigData.Desc.wiki_chordLevel, model.chordLevel);
  }

  private showEntry(row: Part<"Wiki/Entry">, entry: WikiEntry) {
    const { WikiModel: model } = ModelManager;
    const { Desc } = DynamicConfigData;
    const { txt_name, txt_effect1, txt_effect2, txt_stars, btn_upgrade, list } = row.ui;
    const level = model.getWikiLevel(entry.id);
    // What the weakest member allows, which can be several levels above or below the set's current
    // one.
    const reachableLevel = model.reachableLevelOf(entry);
    // The next level, capped at the highest, so a complete set still compares its members with a
    // level that exists.
    const target = Math.min(level + 1, entry.maxLevel);
    // "complete" is tested first, so it holds even if a member's level is now lower than the
    // set's.
    const state = level >= entry.maxLevel ? "complete" : reachableLevel > level ? "ready" : "waiting";
    const [{ id: attribute }] = entry.attLevel;
    // Bonuses are totals stored from level 1 on; level 0 finds nothing and counts as 0.
    const bonusAt = (reached: number) => entry.attLevel2[reached - 1]?.value ?? 0;
    const plus = (value: number) => `+${AttrbuteConfiger.getAttrShowStr(attribute, value)}`;
    row.setPages({ state });
    BindManager.bindCompletionSeal(row.ui.seal).setData(state === "complete", entry);
    txt_name.text = `${entry.name} ${Desc.common_level}${level}`;
    txt_stars.text = String(entry.starNum * level);
    txt_effect1.text = AttrbuteConfiger.getAttrName(attribute) + plus(bonusAt(level));
    // Shows what an upgrade would bring. At level 3 with 6 reachable it is the bonus at 6 minus
    // that at 3; with only 2 reachable, `target` wins and it is the step from 3 to 4. A complete
    // set shows a gain of 0.
    txt_effect2.text = plus(bonusAt(Math.max(reachableLevel, target)) - bonusAt(level));
    btn_upgrade.ui.img_red.visible = state === "ready";
    btn_upgrade.addClickListener(() =>
      state === "ready" ? this.raise(entry) : RollTips.show(Desc.winki_tips),
    );
    // The tab's table must match `entry.type`, as the member ids below are its keys.
    const rows = this.tab.rows();
    list.fill(entry.itemId, (cell, id) => {
      const own = model.levelOfMember(entry.type, id);
      // A member's id isn't an item code, so the item comes from its row.
      showFragment(cell.ui.itemCell, rows[id].itemId).setClickable(true);
      cell.ui.title.text = `lv.${own}/${target}`;
      // With target 4, a member at 4 is "enough", at 2 "short" and at 0 "missing".
      cell.setPages({ stateCtrl: own >= target ? "enough" : own > 0 ? "short" : "missing" });
    });
  }

  /**
   * Sends no level. By the time the callback runs, the model has stored the new one, so the redraw
   * shows it.
   */
  private raise({ id }: WikiEntry) {
    ModelManager.WikiModel.reqLevelUp(
      id,
      this.whileOpen(() => {
        this.WikiView_update();
        this.play("gain");
        playEffect(this.ui.btn_resonance.ui.effect, "Spine/UI/tujian_texiao", "animation1");
      }),
    );
  }
}
