/*
 * Runs the mount dungeon's fight and shows the learned skills in six slots. Two events from the
 * choice window drive it: one teaches the leader a skill and fills the next slot, the other
 * resumes the battle and starts the next wave.
 */
import { StringUtil, withDesign } from "#core";
import { DynamicConfigData, PathConfiger } from "#game";
import type { Part } from "#uikit";
import { CharacterState } from "../../Battle/Const/enums";
import { skillRow } from "../../Battle/Skill/skillRows";
import { BattleMountCopy, offeredSkill } from "./BattleMountCopy";
import { CopyWindow } from "./CopyWindow";

type Slot = Part<"Mount/ChosenSkill">;

export class MountFightView extends withDesign(CopyWindow, "Mount/MountFightView") {
  readonly curSkills: number[] = [];
  private skillsItems: Slot[] = [];

  override _initUI() {
    const { ui } = this;
    const { level } = this._args;
    ui.txt_name.text = StringUtil.format(DynamicConfigData.Desc.Mount_Copy_Title, level);
    this.skillsItems = [ui.item0, ui.item1, ui.item2, ui.item3, ui.item4, ui.item5];
    for (const slot of this.skillsItems) {
      slot.visible = false;
      slot.addSingleTapListener(() => this.toggleTip(slot));
    }
    this.fight(ui, (scene) => new BattleMountCopy(scene, this.view).setCopyData(level));
  }

  MountCopy_Sel_Skill(_event: string, skillId: number) {
    const { battleObj: scene } = this;
    const [leader, skill] = [scene?.playerleader, skillRow(skillId)];
    // Without a battle, a leader or a skill row nothing changes, so no slot is used up.
    if (!scene || !leader || !skill) return;
    scene.learnSkill(leader, skill);
    leader.stateMachine.setState(CharacterState.Walking);
    // `curSkills.length` is read before the push, so it is the index of the next slot: after two
    // skills, the third goes to `item2`. A seventh finds no slot, but is still learned and
    // recorded.
    this.fillSlot(this.skillsItems.at(this.curSkills.length), skillId);
    this.curSkills.push(skillId);
  }

  MountCopy_Next() {
    this.battleObj?.resume();
    this.battleObj?.playerleader?.stateMachine.setState(CharacterState.Walking);
    this.battleObj?.next();
  }

  private fillSlot(slot: Slot | undefined, skillId: number) {
    const row = offeredSkill(skillId);
    if (!slot || !row) return;
    const { icon, loadFrame, desc1, desc2 } = slot.ui;
    icon.url = PathConfiger.getSkillIcon(row.icon);
    loadFrame.url = PathConfiger.getItemFrame(row.quality);
    desc1.text = desc2.text = row.desc;
    slot.visible = true;
    slot.play("gain");
  }

  /**
   * Sets every slot, so that at most one tip is open: while `item1` shows its tip, a tap on
   * `item3` moves it there, and a second tap hides it.
   */
  private toggleTip(tapped: Slot) {
    for (const slot of this.skillsItems)
      slot.setPages({ showTips: slot === tapped && slot.pageOf("showTips") === "plain" ? "tip" : "plain" });
  }
}
