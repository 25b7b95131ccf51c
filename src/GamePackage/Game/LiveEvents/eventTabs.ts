/*
 * Shows the tabs that lead from an event's window to its related activities, and opens such an
 * activity. `showEventTabs` fills ready-made buttons in order and leaves the reaction to a tap to
 * the caller's `open`, for which `openRelatedActivity` can serve.
 */
import { ViewManager } from "#core";
import type { Part, UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { ActivityType } from "../../Configs/GameDefType/ActivityType";
import { type ActivityEntry, ActivityMap } from "../FMVC/Core/ActivityMap";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedManager } from "../Manager/RedManager";
import { RollTips } from "../UI/RollTips";

export interface EventTab {
  /** If undefined, a tap does nothing. */
  activityType?: ActivityType;
  tabSrc: string;
  tabName: string;
}

type TabButton = UIObject & { ui: Pick<Part<"UIPublic/EventTab">["ui"], "img_red"> };

const TAP_KEY = 99;
const commonIcon = ({ tabSrc }: EventTab) => `ui://UIPublic/eventTab_${tabSrc}`;

interface EventTabOptions {
  iconOf?(tab: EventTab): string;
  open(type: ActivityType): void;
}

/**
 * Tabs without an activity contribute no key. The others give the same keys under which
 * `showEventTabs` registers their red dots.
 */
export const redKeysOfTabs = (tabs: readonly EventTab[]) =>
  tabs.flatMap(({ activityType }) => (activityType ? (`V_ACTIVITY_${activityType}` as const) : []));

export function showEventTabs(
  buttons: readonly TabButton[],
  tabs: readonly EventTab[],
  { iconOf = commonIcon, open }: EventTabOptions,
) {
  for (const [i, button] of buttons.entries()) {
    // Undefined beyond the last tab: with five buttons and three tabs, the last two buttons are
    // hidden.
    const tab = tabs.at(i);
    button.visible = tab !== undefined;
    if (!tab) continue;
    const { activityType, tabName } = tab;
    button.text = tabName;
    button.icon = iconOf(tab);
    // Such a tab still has its name and icon, but gets neither a listener nor a red dot.
    if (!activityType) continue;
    button.addClickListener(() => open(activityType), TAP_KEY);
    RedManager.register(`V_ACTIVITY_${activityType}`, button.ui.img_red);
  }
}

/** `host` is the event's entry of `ActivityMap`, for windows that also need the event's own data. */
export function openRelatedActivity(type: ActivityType, host?: ActivityEntry) {
  const entry = ActivityMap.actConfigByActType[type];
  if (!entry) return;
  if (!ModelManager.ActivityModel.hasActivity(type))
    return RollTips.show(DynamicConfigData.Desc.activity_txt4);
  // With a host, a `BaseActView` takes its model and module id from the host's entry, while its
  // name, countdown and closing follow `type` through `subAct`.
  ViewManager.openByName(
    entry.view,
    host ? { activityConfig: host, subAct: type } : { activityConfig: entry },
  );
}
