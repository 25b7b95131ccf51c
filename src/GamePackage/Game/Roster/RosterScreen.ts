import type { Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { BindManager } from "../FMVC/Core/BindManager";
import { showComplete, showProgress } from "../UI/bars";
import { ItemCell } from "../UI/Global/ItemCell";
import { RollTips } from "../UI/RollTips";
import { ModuleUtil } from "../Utils/ModuleUtil";
import type { Collectable, RosterModel, Slots } from "./RosterModel";

/** What a page of skills or pets tells the parts that they share. */
export interface RosterScreen {
  model: RosterModel;
  /** What a tap on an empty slot says. */
  emptyTip: string;
  help: string;
  /** The attribute and the sum of what owning gives. */
  bonus(): [attribute: number, value: number];
  /** One from the list of all. */
  showListed(index: number): void;
  showWorn(pos: number): void;
  share(planId: number): void;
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

export function slotState(model: RosterModel, slots: Slots | undefined, pos: number) {
  if (slots?.[pos]) return "filled";
  return model.isSlotOpen(pos) ? "empty" : "locked";
}

/** Says why there is nothing in a slot. */
export function explainSlot({ model, emptyTip }: RosterScreen, pos: number) {
  const missing = ModuleUtil.getModuleOpenTips(model.slotModule(pos));
  RollTips.show(missing ? missing + DynamicConfigData.Desc.moduleOpen_tips5 : emptyTip);
}

/** The fragments held of those that the next level takes; level 0 is that of one not owned. */
export function showFragmentBar(
  bar: Part<"UIPublic/Progress">,
  model: RosterModel,
  row: Collectable,
  level: number,
) {
  const { skillTips_notOwned, common_maxlevel } = DynamicConfigData.Desc;

  const cost = model.nextCost(row, level);

  if (level === 0) showProgress(bar, 0, 0, skillTips_notOwned);
  else if (cost === undefined) showComplete(bar, common_maxlevel);
  else showProgress(bar, model.fragmentsOf(row), cost);
}
