/*
 * Shows a career's own skill and a row of slots for its passive skills, whose text opens above the
 * row on a tap. The text stays open through redraws for the same career and closes when another
 * one is shown.
 */
import { BindManager, binderOf, DynamicConfigData, describeSkill, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import { type Career, newSkillIdsOf } from "../careers";

declare global {
  interface Binders {
    CareerSkillPanel: CareerSkillPanel;
  }
}

/** A career's own skill, and the passive skills of all stages up to this career's. */
export class CareerSkillPanel extends binderOf("Career/CareerSkillPanel") {
  private shown?: Career;

  setData(career: Career) {
    const { Desc, t_skill } = DynamicConfigData;
    const { skillname, skillDesc, skillCell, skilllist } = this.ui;
    // The panel is redrawn whenever the player gains experience.
    if (career !== this.shown) this.hideTip();
    this.shown = career;
    const [ownId] = career.selfSkill;
    skillname.text = Desc.career_skillType1 + t_skill[ownId].skillName;
    skillDesc.text = describeSkill(t_skill[ownId], ModelManager.PlayerModel.level);
    BindManager.bindSkillCell(skillCell).setData(ownId);

    // There are always five slots. An id of 0 marks a stage not yet reached: its slot is locked
    // and ignores taps.
    skilllist.fill(newSkillIdsOf(career), (slot, id) => {
      const cell = BindManager.bindSkillCell(slot.ui.cell);
      cell.setData(id);
      cell.setLock(!id);
      slot.addClickListener((tap) => {
        if (!id) return;
        tap.stopPropagation();
        this.showTip(t_skill[id], slot);
      });
    });
  }

  hideTip() {
    this.ui.skill_tips.visible = false;
  }

  private showTip({ skillName, skillDesc }: Tables["t_skill"], slot: UIObject) {
    const { skill_tips: tip, skilllist } = this.ui;
    const { txt_name, title, pointer } = tip.ui;
    txt_name.text = skillName;
    title.text = skillDesc;
    // Centres the pointer on the slot, in the tip's coordinates. With the list at 20, the slot at
    // 100 and 80 wide, a pointer 20 wide and the tip at 10, x is 20 + 100 + 30 - 10 = 140.
    pointer.x = skilllist.x + slot.x + (slot.width - pointer.width) / 2 - tip.x;
    tip.visible = true;
  }
}
