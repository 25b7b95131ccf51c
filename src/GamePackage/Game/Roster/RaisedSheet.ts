/*
 * Fills the sheet that shows old and new levels after a joint rise. All of it happens once, at
 * set-up, from `_args`; closing is left to the caller's `close`.
 */
import { binderOf } from "../FMVC/Core/designed";
import { celebrate } from "../UI/effects";
import { fitPart } from "../UI/fitting";
import { showInTurn } from "../UI/lists";
import type { Raised, RosterModel } from "./RosterModel";
import { showFragment } from "./RosterScreen";

const PER_LINE = 4;
const LINE_HEIGHT = 148;
const MOST_LINES = 4.5;

/** Those that have risen at a stroke, one after the other. */
export class RaisedSheet extends binderOf("UIPublic/RaisedSheet") {
  declare _args: { model: RosterModel; raised: readonly Raised[]; close(): void };

  override _initOnce() {
    const { model, raised, close } = this._args;
    const { list_equip, btn_ok, frame, glow } = this.ui;
    // 5 entries take 2 lines, a height of 296. From 17 on the cap holds: 4.5 lines, a height of
    // 666, with the fifth line cut in half.
    const lines = Math.min(Math.ceil(raised.length / PER_LINE), MOST_LINES);
    if (this.view) fitPart(this.view, list_equip, lines * LINE_HEIGHT);
    celebrate(glow);
    for (const button of [btn_ok, frame.ui.closeButton]) button.addClickListener(close);
    list_equip.fill(raised, (cell, { id, oldLevel, level }, index) => {
      showFragment(cell.ui.itemCell, model.rows[id].itemId);
      cell.ui.txt_old.text = String(oldLevel);
      cell.ui.txt_new.text = String(level);
      showInTurn(this, cell, index);
    });
  }
}
