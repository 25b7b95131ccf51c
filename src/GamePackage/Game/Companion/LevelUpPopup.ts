import { LayerDepth, Scheduler } from "#core";
import { PathConfiger } from "../ConfigReaders/PathConfiger";
import { windowOf } from "../FMVC/Core/viewBaseClasses";
import { playEffect } from "../UI/effectsAndFigures";
import { attributeText } from "./companionWidgets";
import { CompanionTier, type MountBaseModel, NEW_COMPANION } from "./MountBaseModel";

/**
 * Compares the new level with the previous one. If the new level has unlocked a companion, it is presented when this
 * pop-up has closed.
 */
export abstract class LevelUpPopup extends windowOf("HiddenWeapons/HiddenWeaponsStarUpgradeView") {
  /** The previous level. */
  declare _args: { level: number };
  /** On `PopWindow` it would hide the companions' window. */
  override _rootDepth = LayerDepth.AlertWindow;

  abstract getModel(): MountBaseModel;

  override _initUI() {
    const { ui } = this.ui.cmp;
    const { level } = this._args;
    const model = this.getModel();
    const { [level]: before, [level + 1]: now = before } = model.getLevelConfigs();
    const hasTraitGrown = now.highAtt[0].value > before.highAtt[0].value;
    this.ui.frame.icon = `UI/Companion/${model.place}.png`;
    ui.oldTitle.text = model.levelName(level);
    ui.curTitle.text = now === before ? "" : model.levelName(level + 1);
    for (const [list, { att, highAtt }, c1] of [
      [ui.oldList, before, "old"],
      [ui.curList, now, "new"],
    ] as const)
      list.fill(hasTraitGrown ? [...att, highAtt[0]] : att, (row, attribute) => {
        row.setPages({ c1 });
        row.ui.icon.url = PathConfiger.getAttrIcon(attribute.id);
        row.ui.txt_effect.text = attributeText(attribute);
      });

    // Without the newly unlocked one.
    const best = model.listOf(CompanionTier.Ordinary).findLast(({ lock }) => lock <= level);
    ui.icon.url = best ? PathConfiger.getApperanceIcon(best.icon) : "";
    playEffect(ui.effect, "Spine/UI/jingjietupo_texiao", "animation", true);
    ui.btn_ok.addClickListener(() => this.closeView());
  }

  override _exit() {
    const model = this.getModel();
    const unlocked = model.listOf(CompanionTier.Ordinary).find(({ lock }) => lock === this._args.level + 1);
    // If a restart of the game has closed this pop-up, it also cancels the timer.
    if (unlocked) Scheduler.scheduleNextFrame(() => model.setShowReward(unlocked.id, NEW_COMPANION));
  }
}
