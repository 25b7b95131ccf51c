/*
 * Offers up to three skills and reports the choice through events instead of calling the fight
 * directly. Picking one sends the skill and then closes the window; closing, also by the cancel
 * button, sends the signal to go on.
 */
import { Dispatcher, LayerDepth } from "#core";
import { ColorUtil, PathConfiger, windowOf } from "#game";
import { skillRow } from "../../Battle/Skill/skillRows";
import { offeredSkill } from "./BattleMountCopy";

/** Between two waves. The next one begins however the window closes. */
export class MountCopySelectView extends windowOf("Mount/MountCopySelectView") {
  declare _args: { skills: readonly number[] };
  override _rootDepth = LayerDepth.PopWindow;
  /** The window opens while the player is tapping skills in the fight. */
  override _bgClose = false;

  override _initUI() {
    const { item1, item2, item3, btn_cancel } = this.ui;
    for (const [index, item] of [item1, item2, item3].entries()) {
      const skillId = this._args.skills[index];
      const row = offeredSkill(skillId);
      // A skill without an offer row leaves its item hidden and without a click listener.
      item.visible = !!row;
      if (!row) continue;
      item.text = skillRow(skillId)?.skillName ?? "";
      item.ui.txt_desc.text = `[color=${ColorUtil.getItemColorStr(row.quality)}]${row.desc}[/color]`;
      item.ui.icon.url = PathConfiger.getSkillIcon(row.icon);
      item.ui.loadFrame.url = PathConfiger.getItemFrame(row.quality);
      item.addClickListener(() => {
        // Has to come before closing: `_closeCallBack` sends `MountCopy_Next`, and the skill
        // should be learned before the next wave starts.
        Dispatcher.dispatchEvent("MountCopy_Sel_Skill", skillId);
        this.closeView();
      });
    }
    btn_cancel.addClickListener(() => this.closeView());
  }

  override _closeCallBack() {
    Dispatcher.dispatchEvent("MountCopy_Next");
  }
}
