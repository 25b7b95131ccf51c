/*
 * Fills a window about one hero from its config row: the figure, the hero's own skill with its
 * unlock level, and a list of bonuses with their levels. _initUI looks the row up once and hands
 * it to three show methods, none of which needs a result of the others. A tap on a bonus opens a
 * small frame with the gain, and a tap elsewhere in the view hides it. The search button opens the
 * skill view for the same hero and closes this one.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import { KitEvent, type UIEvent } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { AttrbuteConfiger } from "../../ConfigReaders/AttrbuteConfiger";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { BindManager } from "../../FMVC/Core/BindManager";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { windowOf } from "../../FMVC/Core/viewBaseClasses";
import { describeSkill } from "../../Utils/describeSkill";
import { SpineUtil } from "../../Utils/SpineUtil";
import { qualityName } from "../colouredNames";

type Hero = Tables["t_Hero"];

/** A hero's appearance and own skill, and the bonuses that owning it gives all heroes from certain levels on. */
export class PlayerTipsView extends windowOf("ItemTips/PlayerTipsView") {
  declare _args: { heroId: number };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    // The id must be a key of t_Hero, because the row is read without a fallback.
    const hero = DynamicConfigData.t_Hero[this._args.heroId];
    this.ui.frame.text = hero.name;
    this.showFigure(hero);
    this.showSkill(hero);
    this.showBonuses(hero);
    BindManager.bindTestAdd(this.ui.testAdd).setData(hero.itemId);
  }

  private showFigure(hero: Hero) {
    const { btn_search } = this.ui;
    const { quality, model } = hero;
    const skeleton = `${SpineUtil.roleDefaultPath}/${model}`;
    BindManager.bindFigureStage(this.ui.stage).setData({ name: qualityName(quality), quality, skeleton });
    // A hero without a stage is treated as being at stage 1, so attStage1 is looked up; stage 3
    // reads attStage3.
    const stage = ModelManager.PlayerRoleModel.getRoleStage(hero.id) || 1;
    const gains: unknown = Reflect.get(hero, `attStage${stage}`);
    // The button shows only if the field for this stage is a list with at least one entry; a
    // missing field hides it.
    btn_search.visible = Array.isArray(gains) && gains.length > 0;
    btn_search.addClickListener(() => {
      ViewManager.open("PlayerSkillView", { curHeroId: hero.id });
      this.closeView();
    });
  }

  private showSkill({ selfSkill, selfSkillUnlockLevel }: Hero) {
    const { Desc, t_skill } = DynamicConfigData;
    const { skillCell, txt_name, txt_desc, txt_unlock } = this.ui.skill.ui;
    BindManager.bindSkillCell(skillCell).setData(selfSkill);
    txt_name.text = t_skill[selfSkill].skillName;
    txt_desc.text = describeSkill(t_skill[selfSkill]);
    txt_unlock.text = StringUtil.format(Desc.role_unlockDesc, selfSkillUnlockLevel);
  }

  private showBonuses({ ownSkill }: Hero) {
    const { Desc } = DynamicConfigData;
    const tips = BindManager.bindGameTipsFrame(this.ui.tipsFrame);
    // This line is the same for each bonus, so it is built once, outside the loop.
    const forAll = StringUtil.format(Desc.common_ColorStr, "#FFE400", Desc.skill_allRole);
    this.view.addClickListener(() => tips.hide());
    this.ui.list_bonus.isAsyncInit = false;
    this.ui.list_bonus.fill(ownSkill, (bonus, { type, level, value }) => {
      bonus.text = Desc.common_level + level;
      bonus.icon = ItemConfiger.getEffectIconByCode(type);
      bonus.on(KitEvent.Click, (event: UIEvent) => {
        // Without this the tap would go on to the view, whose listener hides the frame that is
        // being shown here.
        event.stopPropagation();
        const gain = AttrbuteConfiger.getGainStr(type, value);
        tips.show(`${gain}\n${forAll}`, bonus);
      });
    });
  }
}
