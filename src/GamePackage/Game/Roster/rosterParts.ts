import { ViewManager } from "#core";
import type { Part, UIObject } from "#uikit";
import { DynamicConfigData, textOf } from "../../Configs/DynamicConfigData";
import { ModuleId } from "../Consts/ModuleId";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { showComplete, showProgress } from "../UI/bars";
import { ItemCell } from "../UI/Global/ItemCell";
import { RollTips } from "../UI/RollTips";
import { ModuleUtil } from "../Utils/ModuleUtil";
import type { AttributeBonus, PlanSlots, RosterModel, RosterRow } from "./RosterModel";

/** What a page of skills or pets tells the parts that they share. */
export interface RosterArgs {
  model: RosterModel;
  /** What a tap on an empty slot says. */
  emptyTip: string;
  help: string;
  /** The attribute and the sum of what owning gives. */
  bonus(): AttributeBonus;
  /** One from the list of all. */
  showListed(index: number): void;
  showWorn(pos: number): void;
  /** What the chat is opened with to show a plan. */
  shared(planId: number): Record<string, unknown>;
  /** What then waits in the chat's field. */
  shareText: keyof Texts;
  /** The page's button that raises all that can rise, what it says when nothing can, and the window of the result. */
  raiseAll: { button: UIObject; refusal: string; view: "SkillEquipBatchSuccessView" | "PetBatchSuccessView" };
  /** While the player chooses whose place one takes, news don't call that off. */
  keepsChoice?: boolean;
  /** For slots that are no cells: their design, like `RosterSlot` but for its `itemCell`, and what shows who is there. */
  slots?: {
    item: string;
    show(slot: UIObject, pos: number, row: RosterRow | undefined, level: string): void;
  };
  /** Only while the plans' delays can be set. */
  setDelays?: (planId: number) => void;
}

/** A skill or a pet by its fragment, as a plain picture that leaves taps to what it stands in. */
export function showFragment(component: Part<"UIPublic/ItemCell">, itemId: number) {
  const cell = BindManager.addBind(ItemCell, component);
  cell.setColorEffectShow(false);
  cell.setPetData(itemId);
  cell.setEffectShow(false);
  cell.setNoAmount(true);
  cell.setClickable(false);
  return cell;
}

export function slotState(model: RosterModel, slots: PlanSlots | undefined, pos: number) {
  if (slots?.[pos]) return "filled";
  return model.isSlotOpen(pos) ? "empty" : "locked";
}

/** Says why there is nothing in a slot. */
export function explainSlot({ model, emptyTip }: RosterArgs, pos: number) {
  const missing = ModuleUtil.getModuleOpenTips(model.slotModule(pos));
  RollTips.show(missing ? missing + DynamicConfigData.Desc.moduleOpen_tips5 : emptyTip);
}

/** The chat opens with the plan, and with a word for it in its field. */
export function sharePlan({ shared, shareText }: RosterArgs, planId: number) {
  if (ViewManager.isShow(ModuleId.Chat.view)) return;
  ModelManager.ChatModel.setCurinputTextStr(textOf(shareText));
  ModuleUtil.openModule(ModuleId.Chat, true, shared(planId));
}

/** The fragments held of those that the next level takes; level 0 is that of one not owned. */
export function showFragmentBar(
  bar: Part<"UIPublic/Progress">,
  model: RosterModel,
  row: RosterRow,
  level: number,
) {
  const { skillTips_notOwned, common_maxlevel } = DynamicConfigData.Desc;
  const cost = model.nextCost(row, level);
  if (level === 0) showProgress(bar, 0, 0, skillTips_notOwned);
  else if (cost === undefined) showComplete(bar, common_maxlevel);
  else showProgress(bar, model.fragmentsOf(row), cost);
}
