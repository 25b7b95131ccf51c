/*
 * Shows in a popup which skills or pets have risen together, with old and new level. The opener
 * passes the model and the changes; the window only reads them, to size its list and fill the
 * cells.
 */
import { LayerDepth, withDesign } from "#core";
import type { DesignPath, Part } from "#uikit";
import { Window } from "../FMVC/Core/Window";
import { playCelebration } from "../UI/effectsAndFigures";
import { resizeToFitPart } from "../UI/fitHeightToContent";
import { showStaggered } from "../UI/lists";
import type { LevelChange, SkillOrPetModel } from "./SkillOrPetModel";
import { showFragment } from "./skillAndPetPageParts";

const PER_LINE = 4;
const LINE_HEIGHT = 148;
const MAX_LINES = 4.5;

class LevelUpResultWindow extends Window {
  declare _args: { model: SkillOrPetModel; raised: readonly LevelChange[] };
  declare ui: { win: Part<"UIPublic/RaisedSheet"> };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { model, raised } = this._args;
    const { list_equip, more, btn_ok, closeButton, glow } = this.ui.win.ui;
    // Whole lines up to the cap: 9 entries need 3 lines, a height of 444, while 20 would need 5
    // and get 4.5.
    const lines = Math.min(Math.ceil(raised.length / PER_LINE), MAX_LINES);
    resizeToFitPart(this.ui.win, list_equip, lines * LINE_HEIGHT);
    list_equip.setArrow({ bottomArrowp: more });
    playCelebration(glow);
    for (const button of [btn_ok, closeButton]) button.addClickListener(() => this.closeView());
    list_equip.fill(raised, (cell, { id, oldLevel, level }, index) => {
      showFragment(cell.ui.itemCell, model.rows[id].itemId);
      cell.ui.txt_old.text = String(oldLevel);
      cell.ui.txt_new.text = String(level);
      showStaggered(this, cell, index);
    });
  }
}

/**
 * Binds the same class to a given design, so that several windows can share this behaviour.
 */
export const levelUpResultWindowOf = <A extends DesignPath>(address: A) =>
  withDesign(LevelUpResultWindow, address);
