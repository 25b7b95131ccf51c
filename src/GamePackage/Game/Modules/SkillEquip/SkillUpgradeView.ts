import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  AttrbuteConfiger,
  DynamicConfigData,
  describeSkill,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type PagerArgs,
  qualityWord,
  type RosterList,
  SkillOrPetPager,
  showFragment,
  showFragmentBar,
  windowOf,
} from "#game";
import type { Scroll } from "./SkillEquipModel";

declare global {
  interface EventNames {
    /**
     * Sent when the player equips a skill but no slot is free, so that the page lets them choose the slot to replace.
     */
    SkillEquip_select: [index: number, itemId: number];
  }
}

/** Above this skill level, each further level adds only a fifth of the usual damage. */
const STEEP_LEVELS = 100;

export function describeScroll(skill: Tables["t_skill"], level: number) {
  const beyond = skill.initialDamage > 0 ? Math.max(0, level - STEEP_LEVELS) : 0;
  return describeSkill(skill, level - beyond + beyond / 5);
}

/** Details of a skill, with buttons to equip and to strengthen it. */
export class SkillUpgradeView extends windowOf("SkillEquip/SkillUpgradeView") {
  declare _args: PagerArgs<Scroll> & { skillList?: RosterList };
  override _rootDepth = LayerDepth.Tips;
  declare private pager: SkillOrPetPager<Scroll>;

  override _initUI() {
    const { ui, _args: args } = this;
    const { skill_notget: missing, skill_strenth_sucess: raised } = DynamicConfigData.Desc;
    const close = this.whileOpen(() => this.closeView());
    this.pager = new SkillOrPetPager(ModelManager.SkillEquipModel, args.skillList, args, { missing, raised });
    this.pager.leafWith(ui, () => this.SkillLevelUp_Success());
    ui.head.ui.pg_exp.visible = !args.isShare;
    const { btn_equip, btn_strenth, btn_get } = ui.foot.ui;
    btn_equip.addClickListener(() => this.pager.equip(close, "SkillEquip_select"));
    btn_strenth.addClickListener(() => this.strengthen());
    btn_get.addClickListener(() => {
      ModuleUtil.openModule(ModuleId.Summon);
      this.closeView();
    });
    this.SkillLevelUp_Success();
  }

  SkillLevelUp_Success() {
    const { row: scroll, level: owned } = this.pager;
    const { isTips, isShare, level = owned } = this._args;
    const isOnlyShown = owned ? isTips || isShare : scroll.specialSign !== "";
    this.ui.foot.setPages({ state: isOnlyShown ? "shown" : owned ? "owned" : "missing" });
    this.setPages({ activity: scroll.specialSign ? "yes" : "no" });
    this.ui.txt_belong.text = scroll.specialSign;
    this.pager.showButtons(this.ui.foot.ui);
    this.showFigures(scroll, Math.max(level, 1));
    showFragmentBar(this.ui.head.ui.pg_exp, ModelManager.SkillEquipModel, scroll, level);
  }

  private showFigures(scroll: Scroll, level: number) {
    const { Desc, t_skill } = DynamicConfigData;
    const { ui } = this;
    const { itemCell, txt_name, txt_quality, txt_level } = ui.head.ui;
    const skill = t_skill[scroll.skill];

    const bonus = ModelManager.SkillEquipModel.getSkillEffectById(scroll.id, level);
    showFragment(itemCell, scroll.itemId);
    txt_name.text = skill.skillName;
    txt_quality.text = qualityWord(scroll.quality);
    txt_level.text = StringUtil.format(Desc.equip_lv, level);
    ui.txt_effect.text = Desc.skill_attr_desc;
    ui.txt_effectValue.text = `+${AttrbuteConfiger.getAttrShowStr(...bonus)}`;
    ui.coolTime.text = skill.coolDown / 1000 + Desc.common_second;
    ui.text_desc.text = describeScroll(skill, level);
  }

  private strengthen() {
    const rejoice = this.whileOpen(() => this.ui.head.play("raised"));
    this.pager.raise(() => {
      Dispatcher.dispatchEvent("SkillLevelUp_Success");
      Dispatcher.dispatchEvent("SkillEquip_update");
      rejoice();
    });
  }
}
