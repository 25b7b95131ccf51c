/*
 * Starts the fight for the dungeon and level in `_args`, fills the texts around it from the
 * dungeon's table row, and renews the reset time with a repeating call. Handling of wins and
 * defeats is inherited from `CopyWindow`.
 */
import { StringUtil, withDesign } from "#core";
import { DynamicConfigData } from "#game";
import { resetText } from "../dungeonWindowParts";
import { BattleCopy } from "./BattleCopy";
import { CopyWindow } from "./CopyWindow";

/** Of the countdown to midnight, in seconds. */
const UPDATE_INTERVAL = 6;

export class CopyFightView extends withDesign(CopyWindow, "Copy/CopyFightView") {
  override _initUI() {
    const { ui } = this;
    const { id, level } = this._args;
    const { name, desc } = DynamicConfigData.t_CopyConst[id];
    this.fight(ui, (scene) => new BattleCopy(scene, this.view).setCopyData(id, level));
    // The trial's page keeps its name text as it is; elsewhere level 3 is appended as " 3".
    if (this.pageOf("typeCtrl") !== "trial") ui.txt_copyName.text = `${name} ${level}`;
    ui.txt_desc.text = desc.replace("<br>", "\n");
    ui.txt_tip.text = DynamicConfigData.Desc.copy_tip1;
    this.showResetTime();
    this.schedule(() => this.showResetTime(), UPDATE_INTERVAL);
  }

  private showResetTime() {
    this.ui.txt_resetTime.text = StringUtil.format(DynamicConfigData.Desc.copy_refill, resetText());
  }
}
