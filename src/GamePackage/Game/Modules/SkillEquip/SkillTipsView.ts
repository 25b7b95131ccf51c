/*
 * Fills a tips window for one item code: the code leads to a skill row, whose `skill` field leads
 * to the row in `t_skill`. The model supplies the player's level and the effect at that level. All
 * of it happens in one method, which `_initUI` runs at the start and which can run again because
 * it only overwrites what is shown.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  describeSkill,
  ItemConfiger,
  ModelManager,
  qualityName,
  showFragment,
  showFragmentBar,
  windowOf,
} from "#game";

/** Below the description's last line. */
const FOOT = 132;

/** The skill that belongs to an item, at the skill's level; at level 1 if the player doesn't own it. */
export class SkillTipsView extends windowOf("ItemTips/SkillTipsView") {
  declare _args: { code: number };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    this.SkillLevelUp_Success();
  }

  SkillLevelUp_Success() {
    const { code } = this._args;
    const { Desc, t_skill } = DynamicConfigData;
    const skillRow = ItemConfiger.getSkillInfoByItemCode(code);
    if (!skillRow) return console.error(`item ${code} doesn't belong to a skill`);
    const skill = t_skill[skillRow.skill];
    const level = ModelManager.SkillEquipModel.getSkillLevel(skillRow.id);
    // A level of 0 becomes 1 here, while 12 stays 12.
    const shownLevel = Math.max(1, level);
    const effect = ModelManager.SkillEquipModel.getSkillEffectById(skillRow.id, shownLevel);
    const { win } = this.ui;
    const { ui } = win;
    showFragment(ui.itemCell, code);
    ui.txt_name.text = skill.skillName;
    ui.txt_quality.text = qualityName(skillRow.quality);
    ui.txt_level.text = StringUtil.format(Desc.equip_lv, shownLevel);
    ui.txt_effect.text = `+${AttrbuteConfiger.getAttrShowStr(...effect)}`;
    // The table holds milliseconds: 8000 is shown as 8 and the unit.
    ui.txt_coolDown.text = skill.coolDown / 1000 + Desc.common_second;
    ui.txt_desc.text = describeSkill(skill, level);
    // Must follow the description's text, since the window's height is derived from the height of
    // that text.
    win.height = ui.txt_desc.y + ui.txt_desc.height + FOOT;
    showFragmentBar(ui.bar_copies, ModelManager.SkillEquipModel, skillRow, level);
    BindManager.bindTestAdd(this.ui.testAdd).setData(code);
  }
}
