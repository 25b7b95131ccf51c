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

/** Settings for the parts that the page of skills and the page of pets share. Each page passes its own. */
export interface RosterArgs {
  model: SkillOrPetModel;
  /** Toast for a tap on an empty slot for a skill or pet. */
  emptyTip: string;
  help: string;
  /** Returns the attribute that all owned skills or pets raise, and by how much they raise it together. */
  bonus(): AttributeBonus;
  /** Opens the details of a skill or pet in the list. */
  showListed(index: number): void;
  showWorn(pos: number): void;
  /** Returns the arguments with which the chat is opened to share a loadout of skills or pets. */
  shareArgs(planId: number): Record<string, unknown>;
  /** Key of the text that the chat's input field contains at first when the player shares a loadout. */
  shareText: keyof Texts;
  /**
   * The button that upgrades all skills or pets, the toast if nothing can be upgraded, and the name of the result
   * window.
   */
  raiseAll: { button: UIObject; refusal: string; view: "SkillEquipBatchSuccessView" | "PetBatchSuccessView" };
  /**
   * Whether the player can still choose a slot for a skill or pet if the page is refreshed meanwhile. By default, a
   * refresh cancels the choice.
   */
  keepsChoice?: boolean;
  /**
   * Only set if the slots for skills or pets don't show item cells: name of the UI component used for a slot, and the
   * function that fills it.
   */
  slots?: {
    item: string;
    show(slot: UIObject, pos: number, row: RosterRow | undefined, level: string): void;
  };
  /** Opens the window in which the player sets the delays between skills. Missing if they can't be set. */
  setDelays?: (planId: number) => void;
}

/**
 * Shows the picture of the skill or pet that a fragment belongs to, without glow, effects and amount. Taps go to the
 * parent.
 */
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

/** Tells the player why a slot for a skill or pet is empty. */
export function explainSlot({ model, emptyTip }: RosterArgs, pos: number) {
  const missing = ModuleUtil.getModuleOpenTips(model.slotModule(pos));
  RollTips.show(missing ? missing + DynamicConfigData.Desc.moduleOpen_tips5 : emptyTip);
}

/** Opens the chat to share a loadout, with a prefilled text. */
export function sharePlan({ shareArgs, shareText }: RosterArgs, planId: number) {
  if (ViewManager.isShow(ModuleId.Chat.view)) return;
  ModuleUtil.openModule(ModuleId.Chat, true, { ...shareArgs(planId), text: textOf(shareText) });
}

/**
 * Shows how many of the fragments for the next level of a skill or pet the player has. `level` 0: the player doesn't
 * own it.
 */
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
