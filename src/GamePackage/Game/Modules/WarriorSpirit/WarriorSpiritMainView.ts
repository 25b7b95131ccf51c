/*
 * Hands three tabs to the tabbed base window through init: slots, breakdown and mixing. The slots
 * tab alone names a red dot, and titles are text keys.
 */
import { LayerDepth } from "#core";
import { type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { title: "WarriorSpirit_str1", page: "WarriorSpiritSetView", red: "M_Set" },
  { title: "WarriorSpirit_str2", page: "WarriorSpiritDecomposeView" },
  { title: "WarriorSpirit_str5", page: "WarriorSpiritMixView" },
] as const;

export class WarriorSpiritMainView extends tabbedWindowOf("WarriorSpirit/WarriorSpiritMainView") {
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: TabArgs) {
    args.viewData = TABS;
  }
}
