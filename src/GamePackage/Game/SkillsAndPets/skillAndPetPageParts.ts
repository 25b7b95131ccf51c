import { ViewManager } from "#core";
import type { Part, UIObject } from "#uikit";
import { DynamicConfigData, textOf } from "../../Configs/DynamicConfigData";
import { ModuleId } from "../Consts/ModuleId";
import { BindManager } from "../FMVC/Core/BindManager";
import { ItemCell } from "../UI/Global/ItemCell";
import { showComplete, showProgress } from "../UI/progressBars";
import { RollTips } from "../UI/RollTips";
import { ModuleUtil } from "../Utils/ModuleUtil";
import type { AttributeBonus, PlanSlots, RosterRow, SkillOrPetModel } from "./SkillOrPetModel";

/** What differs between the page of skills and the page of pets. */
export interface RosterArgs {
  model: SkillOrPetModel;
  /** Toast for a tap on an empty slot. */
  emptyTip: string;
  help: string;
  /** Of all owned skills or pets together. */
  bonus(): AttributeBonus;
  /** Opens the details of one in the list. */
  showListed(index: number): void;
  showWorn(pos: number): void;
  /** For opening the chat. */
  shareArgs(planId: number): Record<string, unknown>;
  /** Text that the chat's input field contains at first. */
  shareText: keyof Texts;
  /** `refusal`: toast if nothing can be upgraded. */
  raiseAll: { button: UIObject; refusal: string; view: "SkillEquipBatchSuccessView" | "PetBatchSuccessView" };
  /** By default, a refresh of the page cancels the player's choice of a slot. */
  keepsChoice?: boolean;
  /** Only if the slots don't show item cells. `item`: name of the component for a slot. */
  slots?: {
    item: string;
    show(slot: UIObject, pos: number, row: RosterRow | undefined, level: string): void;
  };
  /** Opens the window for the casting delays. Missing if they can't be set. */
  setDelays?: (planId: number) => void;
}

export function showFragment(component: Part<"UIPublic/ItemCell">, itemId: number) {
  const cell = BindManager.addBind(ItemCell, component);
  cell.setColorEffectShow(false);
  cell.setPetData(itemId);
  cell.setEffectShow(false);
  cell.setNoAmount(true);
  cell.setClickable(false);
  return cell;
}

export function slotState(model: SkillOrPetModel, slots: PlanSlots | undefined, pos: number) {
  if (slots?.[pos]) return "filled";
  return model.isSlotOpen(pos) ? "empty" : "locked";
}

export function explainSlot({ model, emptyTip }: RosterArgs, pos: number) {
  const missing = ModuleUtil.getModuleOpenTips(model.slotModule(pos));
  RollTips.show(missing ? missing + DynamicConfigData.Desc.moduleOpen_tips5 : emptyTip);
}

export function sharePlan({ shareArgs, shareText }: RosterArgs, planId: number) {
  if (ViewManager.isShow(ModuleId.Chat.view)) return;
  ModuleUtil.openModule(ModuleId.Chat, true, { ...shareArgs(planId), text: textOf(shareText) });
}

export function showFragmentBar(
  bar: Part<"UIPublic/Progress">,
  model: SkillOrPetModel,
  row: RosterRow,
  level: number,
) {
  const { skillTips_notOwned, common_maxlevel } = DynamicConfigData.Desc;
  const cost = model.nextCost(row, level);
  if (level === 0) showProgress(bar, 0, 0, skillTips_notOwned);
  else if (cost === undefined) showComplete(bar, common_maxlevel);
  else showProgress(bar, model.fragmentsOf(row), cost);
}
