/*
 * Shows a skill or pet plan that was shared in a chat message, with a slot for each place and the
 * sender's name. The plan is read from the message itself, and a tap on a filled slot opens the
 * skill's or pet's own window with the shared level.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  type ChatMessage,
  ChatShareType,
  DynamicConfigData,
  displayName,
  SLOT_POSITIONS,
  windowOf,
} from "#game";
import { escapeMarkup } from "#uikit";
import { readPlan, rosterOf, showPlanned } from "./messageBubbles";

export class ChatPlanView extends windowOf("Chat/ChatPlanView") {
  declare _args: { chatData: ChatMessage; shareType: ChatShareType; delayList?: number[] };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    const { chatData: message, shareType, delayList = [] } = this._args;
    const { win } = this.ui;
    const plan = readPlan(message);
    // Without a readable plan there is nothing to fill in, so the view closes on the next frame.
    if (!plan) return this.closeViewNextFrame();
    const { skill_share_desc3, copy_countDown, Preinstall_value } = DynamicConfigData.Desc;
    const isSkills = shareType === ChatShareType.SkillShare;
    win.setPages({ shareType: isSkills ? "skills" : "pets" });
    win.ui.txt_plan.text = escapeMarkup(plan.name);
    win.ui.txt_desc.text = escapeMarkup(message.content ?? "");
    win.ui.txt_belong.text = StringUtil.format(skill_share_desc3, displayName(message.fromPlayer));
    win.ui.closeButton.addClickListener(() => this.closeView());
    win.ui.list_equip.fill(SLOT_POSITIONS, (slot, place) => {
      const id = plan.ids[place];
      showPlanned(slot, rosterOf(shareType), id);
      // The list counts from 1, so place 0 reads entry 1. A delay of 1500 is shown as 1.5, and a
      // missing one or 0 as the preset text.
      const delay = delayList[place + 1];
      const delayText = delay ? StringUtil.format(copy_countDown, delay / 1000) : Preinstall_value;
      slot.text = isSkills && id ? delayText : "";
      slot.removeClickListener();
      // A place without a usable level opens at level 1.
      if (id) slot.addClickListener(() => this.showMember(isSkills, id, place, plan.levels[place] || 1));
    });
  }

  private showMember(isSkill: boolean, id: number, place: number, level: number) {
    const row = rosterOf(this._args.shareType).rows[id];
    if (!row) return;
    const args = { index: place, equipPos: place, isShare: true, level };
    if (isSkill)
      ViewManager.open("SkillUpgradeView", { ...args, config: DynamicConfigData.t_SkillEquip[id] });
    else ViewManager.open("PetUpgradeView", { ...args, config: DynamicConfigData.t_Pet[id] });
  }
}
