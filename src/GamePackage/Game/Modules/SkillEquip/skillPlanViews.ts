/*
 * Holds two windows for skill plans: one asks for a name, the other sets a delay for each skill of
 * a plan. The name window checks the input and hands it to its caller, and stores nothing itself.
 * The delay window collects changes in `delays` and gives them to the model only on saving.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BanTextUtil,
  BindManager,
  ConstConfiger,
  DynamicConfigData,
  MAX_PLAN_NAME_LENGTH,
  ModelManager,
  RollTips,
  windowOf,
} from "#game";
import { KitEvent } from "#uikit";
import { careerSkill } from "../Battle/Skill/Panel/HeroSkillState";
import type { Delays } from "./SkillEquipModel";

/** Also used by other features. `callBack` only gets a valid name. */
export class SkillPlanSetNameView extends windowOf("SkillEquip/SkillPlanSetNameView") {
  declare _args: { callBack: (name: string) => void; limitNum?: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { input_name, btn_Change } = this.ui;
    const input = BindManager.bindTextInput(input_name);
    input_name.text = StringUtil.format(DynamicConfigData.Desc.guild_tips37, this.limit);
    // Only warns while the player types: the result is ignored and the text isn't cut. `submit`
    // checks again and refuses.
    input.onChanged((text) => this.checkLength(text));
    // Removes whitespace everywhere, not just at the ends: "my plan" becomes "myplan", and a name
    // of blanks becomes empty and is refused.
    btn_Change.addClickListener(() => this.submit(input.getText().replace(/\s/g, "")));
  }

  private get limit() {
    return this._args.limitNum ?? MAX_PLAN_NAME_LENGTH;
  }

  private checkLength(text: string) {
    // Spreading counts code points, so an emoji that has a `length` of 2 counts once. A name of
    // exactly the limit is allowed.
    if ([...text].length <= this.limit) return true;
    RollTips.show(StringUtil.format(DynamicConfigData.Desc.guild_tips26, this.limit));
    return false;
  }

  /**
   * The cheap checks come first, and the name goes to the ban check only if they pass. The caller
   * gets the name before the window closes.
   */
  private submit(name: string) {
    if (name === "") return RollTips.show(DynamicConfigData.Desc.input_tips1);
    if (!this.checkLength(name)) return;
    BanTextUtil.ifAllowed(
      name,
      this.whileOpen(() => {
        this._args.callBack(name);
        this.closeView();
      }),
    );
  }
}

/** How long the career skill and the skills of a loadout's slots wait before their first automatic cast. */
export class SkillPreinstallView extends windowOf("SkillEquip/SkillPreinstallView") {
  declare _args: { planId: number };
  override _rootDepth = LayerDepth.PopWindow;
  /** Not saved yet. */
  private delays: Delays = [];

  override _initUI() {
    const { SkillEquipModel: model } = ModelManager;
    const { Desc, t_skill } = DynamicConfigData;
    const { planId } = this._args;
    const choices = ConstConfiger.getValueArrayByKey("Skillreleasepreset_time");
    // The choices are milliseconds, so 3000 reads as 3 and the unit. The first choice has a label
    // of its own instead of a number.
    const labels = choices.map((ms, i) => (i === 0 ? Desc.Preinstall_value : ms / 1000 + Desc.common_second));
    // May be the plan's own array, so it must not be changed in place; `set` builds a new one.
    this.delays = model.plans[planId]?.skillDelay ?? [];
    this.ui.list_equip.fill(model.getSkillDelayList(planId), (row, delay, key) => {
      const { title, txt_name, skillCell, comboBox } = row.ui;
      const skill = this.skillAt(key);
      title.text = key === 0 ? Desc.Preinstall_value1 : Desc.Preinstall_value2 + key;
      txt_name.text = skill ? t_skill[skill].skillName : Desc.skill_emptySlot;
      if (skill) BindManager.bindSkillCell(skillCell).setData(skill);
      comboBox.setItems(labels, choices);
      // A delay that isn't among the choices gives -1 and so selects the first choice.
      comboBox.selectedIndex = Math.max(0, choices.indexOf(delay));
      // Added after the selection is set, so that setting up a row isn't taken for a change by the
      // player.
      comboBox.addEventListener(KitEvent.StatusChanged, () => this.set(key, choices[comboBox.selectedIndex]));
    });
  }

  override _initEvent() {
    const { common_tips, Preinstall_desc } = DynamicConfigData.Desc;
    this.ui.btn_help.addClickListener(() => RollTips.showHelp(common_tips, Preinstall_desc));
    // Closes without saving, so the changes in `delays` are dropped with the window.
    this.ui.btn_1.addClickListener(() => this.closeView());
    this.ui.btn_2.addClickListener(() => this.save());
  }

  /**
   * Key 0 is the career skill, and the keys from 1 on are the plan's slots: key 3 reads
   * `squads[2]`. An empty slot or an unknown plan gives undefined.
   */
  private skillAt(key: number) {
    const { SkillEquipModel: model, PlayerModel } = ModelManager;
    if (key === 0) return careerSkill(PlayerModel.getCareerId())?.skillId;
    const entry = model.plans[this._args.planId]?.squads[key - 1];
    return entry && model.getSkillConfig(entry.id).skill;
  }

  private set(key: number, value: number) {
    // Keeps one entry per key. Setting key 1 to 5000 in keys 1, 2 gives the order 2, 1, so entries
    // must be found by key and not by position.
    this.delays = [...this.delays.filter((delay) => delay.key !== key), { key, value }];
  }

  private save() {
    const close = this.whileOpen(() => this.closeView());
    ModelManager.SkillEquipModel.changePlan(this._args.planId, { skillDelay: this.delays }, () => {
      RollTips.show(DynamicConfigData.Desc.Preinstall_tips1);
      close();
    });
  }
}
