/*
 * Shows the resonance levels as a row of stars and lets the player raise the level when the
 * handbook has enough stars. `show` redraws everything from the model. A tap on the button sends
 * the request, the model dispatches `WikiResonanceView_update` once the level has risen, and the
 * window then redraws and plays its effects.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  ModelManager,
  playEffect,
  RollTips,
  showGoal,
  windowOf,
} from "#game";
import type { Part } from "#uikit";

/** Pixels between two stars. */
const STEP = 110;
/**
 * Below this level the list stays at its left end.
 */
const STEPS_IN_VIEW = 5;

/** The levels of resonance as a constellation, and the bonuses of the current level and the next. */
export class WikiResonanceView extends windowOf("Wiki/WikiResonanceView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { WikiModel: model } = ModelManager;
    // The button stays tappable while grayed, so the player learns by a message why nothing
    // happens.
    this.ui.btn_do.addClickListener(() =>
      model.canResonate ? model.reqChordLevelUp() : RollTips.show(DynamicConfigData.Desc.winki_tips2),
    );
    this.show();
  }

  /** The player has reached a new level. */
  WikiResonanceView_update() {
    this.show();
    this.play("gain");
    // Read after `show` has refilled the list. Levels count from 1 and items from 0, so level 4 is
    // item 3.
    const star = this.ui.sky.ui.list.getItem(ModelManager.WikiModel.chordLevel - 1);
    if (star) playEffect(star.ui.n0, "Spine/UI/tujian_texiao", "animation2");
  }

  private show() {
    const { WikiModel: model } = ModelManager;
    const { Desc, t_WikiAtt } = DynamicConfigData;
    const { chordLevel, canResonate } = model;
    const { btn_do, attrList, seal, sky } = this.ui;
    const levels = Object.values(t_WikiAtt);
    // At level 0 `now` is undefined, and at the highest level `next` is. The code below relies on
    // at least one of them existing.
    const [now, next] = [levels[chordLevel - 1], levels[chordLevel]];
    sky.ui.list.fill(levels, (star, row) => showStar(star, row, row.level === levels.length));
    // Level 4 stays at 0, while level 6 scrolls to 110 * 5 = 550, which puts its own star at the
    // left edge.
    sky.ui.list.scrollPane?.setPosX(chordLevel < STEPS_IN_VIEW ? 0 : STEP * (chordLevel - 1));
    sky.ui.txt_stars.text = String(model.getStarNum());
    sky.ui.txt_level.text = StringUtil.format(Desc.wiki_chordLevel, chordLevel);
    this.setPages({ c1: next ? "rising" : "complete" });
    btn_do.visible = !!next;
    BindManager.bindCompletionSeal(seal).setData(!next);
    btn_do.grayed = !canResonate;
    btn_do.ui.img_red.visible = canResonate;
    // Current bonuses come first, then the next level's. At level 0 the next level's attributes
    // stand in with value 0; at the highest level the second half is empty.
    const bonuses = [...(now?.att ?? next.att.map(({ id }) => ({ id, value: 0 }))), ...(next?.att ?? [])];
    attrList.fill(bonuses, (row, { id, value }, index) => {
      // Depends on each level having as many bonuses as the first: with 3, rows 0 to 2 are "now"
      // and 3 to 5 "next".
      row.setPages({ state: index < levels[0].att.length ? "now" : "next" });
      row.ui.txt_name.text = AttrbuteConfiger.getAttrName(id);
      row.ui.txt_value.text = `+${AttrbuteConfiger.getAttrShowStr(id, value)}`;
    });
  }
}

function showStar(star: Part<"Wiki/Star">, { level, star: needed }: Tables["t_WikiAtt"], isLast: boolean) {
  const { WikiModel: model } = ModelManager;
  const { winki_tips3, winki_tips4 } = DynamicConfigData.Desc;
  const { txt_level, n10 } = star.ui;
  // Drives both the lock and the message on a tap: a star not yet reached tells how many stars it
  // needs.
  const isReached = model.chordLevel >= level;
  star.setPages({
    state: level % 2 ? "low" : "high",
    lock: isReached ? "reached" : "locked",
    label: level === model.chordLevel + 1 ? "next" : "other",
    line: isLast ? "none" : level % 2 ? "up" : "down",
    trail: model.chordLevel > level ? "lit" : "dim",
  });
  txt_level.text = String(level);
  showGoal(n10, model.getStarNum(), needed);
  star.addClickListener(() =>
    RollTips.show(isReached ? winki_tips3 : StringUtil.format(winki_tips4, needed)),
  );
}
