import { BindManager, binderOf, DynamicConfigData, describeSkill, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import type { Career } from "../careers";

declare global {
  interface Binders {
    CareerSkillPanel: CareerSkillPanel;
  }
}

/** A career's own skill, and what the stages on the way to it have taught. */
export class CareerSkillPanel extends binderOf("Career/CareerSkillPanel") {
  setData(career: Career) {
    const { Desc, t_skill } = DynamicConfigData;
    const { skillname, skillDesc, skillCell, skilllist } = this.ui;
    const [ownId] = career.selfSkill;
    skillname.text = Desc.career_skillType1 + t_skill[ownId].skillName;
    skillDesc.text = describeSkill(t_skill[ownId], ModelManager.PlayerModel.level);
    BindManager.bindSkillCell(skillCell).setData(ownId);

    const taught = ([1, 2, 3, 4, 5] as const).map((stage) => career[`showSkillStage${stage}`]);
    skilllist.fill(taught, (slot, id) => {
      const cell = BindManager.bindSkillCell(slot.ui.cell);
      cell.setData(id);
      cell.setLock(!id);
      slot.addClickListener((tap) => {
        if (!id) return;
        tap.stopPropagation();
        this.showTip(t_skill[id].skillDesc, slot);
      });
    });
  }

  hideTip() {
    this.ui.skill_tips.visible = false;
  }

  /** Above its slot, as far as the panel reaches. */
  private showTip(text: string, slot: UIObject) {
    const { skill_tips: tip, skilllist } = this.ui;
    const left = skilllist.x + slot.x + (slot.width - tip.width) / 2;
    tip.ui.title.text = text;
    tip.x = Math.max(0, Math.min(left, this.view.width - tip.width));
    tip.visible = true;
  }
}
