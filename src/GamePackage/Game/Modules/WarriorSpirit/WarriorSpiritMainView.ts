import { LayerDepth } from "#core";
import { type TabArgs, tabbedWindowOf } from "#game";

const TABS = [
  { title: "WarriorSpirit_str1", page: "WarriorSpiritSetView", red: "M_Set" },
  { title: "WarriorSpirit_str2", page: "WarriorSpiritDecomposeView" },
  { title: "WarriorSpirit_str5", page: "WarriorSpiritMixView" },
] as const;

/** Main window of the warrior spirits, with tabs for their slots, for breaking them down and for merging them. */
export class WarriorSpiritMainView extends tabbedWindowOf("WarriorSpirit/WarriorSpiritMainView") {
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: TabArgs) {
    args.viewData = TABS;
  }
}
