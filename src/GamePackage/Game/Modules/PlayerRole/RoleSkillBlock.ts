/*
 * Shows a hero's own skill with its lock, and under it one row per bonus. `setData` reads the
 * player's level and stage of the hero, then fills the skill cell, the texts and the rows. A tap
 * on a row goes to `explain`, which places the shared bubble `tips` under the control of the
 * tapped row. The bubble stays open until `hideTips` is called from outside.
 */
import { StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  binderOf,
  clamp,
  DynamicConfigData,
  describeSkill,
  ItemConfiger,
  ModelManager,
} from "#game";
import type { UIEvent, UIObject } from "#uikit";
import { bonusesWithStage, type Hero, type LevelBonus, skillAt } from "./heroStages";
import { openSkills, showStage } from "./heroWidgets";

/** Between the speech bubble and the left and right edges. */
const MARGIN = 4;

/** A hero's own skill and level bonuses. */
export class RoleSkillBlock extends binderOf("PlayerRole/RoleSkillBlock") {
  /**
   * `withStage` adds the bonus of the hero's stage (at least the first), and a button that shows the skills of all
   * stages.
   */
  setData(hero: Hero, withStage: boolean) {
    const { ui } = this;
    const { Desc } = DynamicConfigData;
    const role = ModelManager.PlayerRoleModel.getRole(hero.id);
    // A hero without a role counts as level 0 and stage 0, so the code below needs no separate
    // case for it except the unlock text.
    const { level = 0, stage = 0 } = role ?? {};
    const skill = skillAt(hero, stage);
    const isLocked = level < hero.selfSkillUnlockLevel;
    const cell = BindManager.bindSkillCell(ui.skillCell);
    cell.setData(hero.selfSkill);
    cell.setLock(isLocked);
    this.setPages({ skillLock: isLocked ? "locked" : "open" });
    ui.title.text = skill.skillName;
    ui.txt_skill.text = describeSkill(skill);
    ui.desc.text = role
      ? StringUtil.format(Desc.role_unlockDesc, hero.selfSkillUnlockLevel)
      : Desc.role_unlockOwned;

    const bonuses = withStage ? bonusesWithStage(hero, stage) : hero.ownSkill;
    // `bonusesWithStage` adds at most one entry, and none if the stage has no bonus. The button
    // therefore depends on the length, not on `withStage`.
    ui.bt_check.visible = bonuses.length > hero.ownSkill.length;
    ui.bt_check.addClickListener(() => openSkills(hero));
    ui.owner.fill(bonuses, (row, bonus, index) => {
      // The added entry is the last one: with three own bonuses, index 3 is the stage row. Its
      // `level` is a placeholder and must not be compared or shown.
      const isStage = index === hero.ownSkill.length;
      const counts = isStage ? stage > 0 : level >= bonus.level;
      row.setPages({ state: counts ? "lit" : "waiting" });
      row.ui.icon.url = ItemConfiger.getEffectIconByCode(bonus.type);
      row.ui.title.text = isStage ? "" : Desc.common_level + bonus.level;
      // At stage 0 the row previews stage 1, but stays "waiting".
      showStage(row.ui.stage, isStage ? stage || 1 : 0);
      row.addClickListener((tap: UIEvent) => {
        // Otherwise a click listener on the surrounding window, such as the one in `RoleInfoView`,
        // would hide the bubble that this tap opens.
        tap.stopPropagation();
        this.explain(bonus, row);
      });
    });
  }

  hideTips() {
    this.ui.tips.visible = false;
  }

  private explain({ type, value }: LevelBonus, cell: UIObject) {
    const { tips, owner } = this.ui;
    const middle = owner.x + cell.localToObject({ x: cell.width / 2, y: 0 }, owner).x;
    tips.text = AttrbuteConfiger.getGainStr(type, value);
    // The bubble is centred on the row's middle, then kept inside the block. With a block 300
    // wide, a bubble 100 wide and a middle of 30, x would be -20 and becomes 4.
    tips.x = clamp(middle - tips.width / 2, MARGIN, this.getWidth() - tips.width - MARGIN);
    // Measured from the bubble's final x, so the pointer still aims at the row after the bubble
    // was shifted: 30 - 4 = 26, less half the pointer's width.
    tips.ui.pointer.x = middle - tips.x - tips.ui.pointer.width / 2;
    tips.visible = true;
  }
}
