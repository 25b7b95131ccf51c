/*
 * Lists the loadouts in `PLAN_IDS`, one row each, and lets the player rename, select or share one.
 * Binding it requests the loadouts that are still missing, and `refresh` then draws the rows from
 * the model. Changes go through `usePlan` and `changePlan`, whose replies update the model and
 * dispatch its `changed` event. Nothing here redraws the rows after a reply, so the owner has to
 * call `refresh`.
 */
import { ViewManager } from "#core";
import type { Part } from "#uikit";
import { escapeMarkup } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { binderOf } from "../FMVC/Core/viewBaseClasses";
import { planName } from "../Types/SquadRecord";
import { RollTips } from "../UI/RollTips";
import { PLAN_IDS, SLOT_POSITIONS } from "./SkillOrPetModel";
import { explainSlot, type RosterArgs, sharePlan, showFragment, slotState } from "./skillAndPetPageParts";

/** The three loadouts. */
export class PlanComponent extends binderOf("UIPublic/PlanPanel") {
  declare _args: RosterArgs;

  override _initOnce() {
    this._args.model.createMissingPlans();
    for (const closeTarget of [this.ui.btn_close, this.ui.shade])
      closeTarget.addClickListener(() => this.setVisible(false));
  }

  refresh() {
    this.ui.list_plan.fill(PLAN_IDS, (row, id) => this.showPlan(row, id));
  }

  private showPlan(row: Part<"UIPublic/PlanRow">, id: number) {
    const { model, setDelays } = this._args;
    const { btn_planSetName, btn_select, btn_share, btn_preinstall, list_equip } = row.ui;
    const plan = model.plans[id];
    const hide = this.whileOpen(() => this.setVisible(false));
    row.setPages({ select: id === model.planId ? "current" : "other" });
    // Until the loadout exists in the model, its name is made from the id alone.
    btn_planSetName.ui.txt_plan.text = escapeMarkup(planName(plan ?? { id }));
    btn_planSetName.addClickListener(() => this.rename(id));
    btn_select.addClickListener(() => model.usePlan(id, hide));
    btn_share.addClickListener(() => sharePlan(this._args, id));
    btn_preinstall.visible = setDelays !== undefined;
    btn_preinstall.addClickListener(() => setDelays?.(id));
    list_equip.fill(SLOT_POSITIONS, (slot, pos) => {
      const entry = plan?.squads[pos];
      slot.setPages({ stateCtrl: slotState(model, plan?.squads, pos) });
      if (entry) showFragment(slot.ui.itemCell, model.rows[entry.id].itemId);
      // A tap on a filled slot does nothing, as `entry` ends the expression. An empty or locked
      // one is explained.
      slot.addClickListener(() => entry || explainSlot(this._args, pos));
    });
  }

  private rename(id: number) {
    const onRenamed = () => RollTips.show(DynamicConfigData.Desc.player_changesuccess);
    ViewManager.open("SkillPlanSetNameView", {
      // `changePlan` merges the name into the whole loadout and calls `onRenamed` only on the
      // reply.
      callBack: (name) => this._args.model.changePlan(id, { name }, onRenamed),
    });
  }
}
