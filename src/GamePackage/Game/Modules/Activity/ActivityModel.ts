import { Dispatcher, FileCacheManager, Scheduler, ViewManager } from "#core";
import {
  ActivityMap,
  type ActivityType,
  Alert,
  autoOpen,
  canAutoOpen,
  canShowOffers,
  DateUtil,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  parseJsonObject,
  RedManager,
  RollTips,
  Window,
} from "#game";
import { ActivityGrouping } from "./ActivityGrouping";
import { type Activity, ActivityPhase, activityOf, phaseOf } from "./activityInfo";

declare global {
  interface EventNames {
    activity_open: [type: ActivityType];
    /** The server has ended the activity. Not sent when a window's countdown runs out. */
    close_ActivityView: [view: null, type: ActivityType];
  }
  interface Models {
    ActivityModel: ActivityModel;
  }
}

enum Remind {
  Daily = 1,
  EachLogin = 2,
}
/** Seconds between the closing of a screen and the next announcement. */
const PREVIEW_PAUSE = 1;

const isSame = (a: { id: number; type: number }, b: { id: number; type: number }) =>
  a.id === b.id && a.type === b.type;
const now = () => ModelManager.ServerTimeModel.getServerTimeMS();
/** Storage key for the day on which the daily announcement was last queued. */
const previewKey = (type: ActivityType) => `actOpen_${type}`;

/** For a window whose event is over. */
function askToLeave(window: Window) {
  const close = () => window.closeView();
  const text = DynamicConfigData.Desc.common_txt2;
  const id = `over_${window._viewName}`;
  Alert.show({ id, about: window, text, type: "yes_no", onYes: close, onNo: close, onClose: close });
}

/** The activities that the server has announced, and their times. If several have the same type, the first counts. */
export class ActivityModel extends ActivityGrouping {
  /**
   * `previewViewShow`: types announced in this login, of those that are announced once per login. `openPreviewInfo`:
   * activities that must still be announced.
   */
  private readonly previewViewShow = new Set<ActivityType>();
  private openPreviewInfo: Activity[] = [];
  /** Their windows close in the next frame, or once the player has read what they have won. */
  private readonly endedTypes = new Set<ActivityType>();
  /** Most tests switch the announcements off. */
  hasPreviews = true;

  updateDataInfo({ addData = [], delData = [], updateData = [] }: Pushes["Activity_ActivityInfo"]) {
    const added = addData.map(activityOf);
    for (const activity of added) {
      this.actData.push(activity);
      // Hide the event's red dot while its module is locked, so that each event needn't check that itself.
      if (activity.showContent.moduleOpen)
        RedManager.setModule(`V_ACTIVITY_${activity.type}`, activity.showContent.moduleOpen);
      Dispatcher.dispatchEvent("activity_open", activity.type);
    }
    const gone = this.actData.filter((activity) => delData.some((record) => isSame(activity, record)));
    this.remove(gone);
    for (const { type } of gone) {
      if (!this.getActityByType(type)) RedManager.turnOff(`V_ACTIVITY_${type}`);
      Dispatcher.dispatchEvent("close_ActivityView", null, type);
    }
    for (const record of updateData)
      this.actData = this.actData.map((activity) =>
        isSame(activity, record) ? activityOf(record) : activity,
      );
    this.refresh();
    for (const activity of added) this.checkShowPreviewView(activity);
  }

  close_ActivityView(_event: string, _view: null, type: ActivityType) {
    this.closeEventWindows(type);
  }

  /** If several events end together, the player is told once. */
  closeEventWindows(type: ActivityType) {
    if (this.endedTypes.size === 0) Scheduler.scheduleNextFrame(() => this.closeWindows());
    this.endedTypes.add(type);
  }

  private closeWindows() {
    const { endedTypes } = this;
    const windows = ViewManager.viewsOf(Window).filter(
      ({ eventType }) => eventType && endedTypes.has(eventType),
    );
    const seen = windows.filter((window) => window.getVisible());
    if (seen.some(({ showsPrizes }) => showsPrizes)) return;
    const waiting = seen.find(({ staysOpenAfterEvent }) => staysOpenAfterEvent);
    endedTypes.clear();
    for (const window of windows) if (window !== waiting) window.closeView();
    if (waiting) askToLeave(waiting);
    else if (seen.length > 0) RollTips.show(DynamicConfigData.Desc.common_txt2);
  }

  /** The lists of activities aren't rebuilt. */
  saveShowContent(push: Pushes["Activity_ActivityShowContent"]) {
    for (const activity of this.actData)
      if (isSame(activity, push)) Object.assign(activity.showContent, parseJsonObject(push.showContent));
  }

  speDeleteSeverData(type: ActivityType) {
    const first = this.getActityByType(type);
    if (first) this.remove([first]);
    RedManager.turnOff(`V_ACTIVITY_${type}`);
    this.refresh();
  }

  private remove(gone: readonly Activity[]) {
    this.actData = this.actData.filter((activity) => !gone.includes(activity));
    this.openPreviewInfo = this.openPreviewInfo.filter(
      (waiting) => !gone.some((one) => isSame(one, waiting)),
    );
  }

  // Data, phases and times

  getActityByType(type: ActivityType) {
    return this.actData.find((activity) => activity.type === type) ?? false;
  }

  getActityByModuleId(moduleId: number) {
    return this.actData.find(({ showContent }) => showContent.moduleOpen === moduleId) ?? null;
  }

  getModuleIdByActivityType(type: ActivityType) {
    const activity = this.getActityByType(type);
    return activity ? activity.showContent.moduleId || 1 : 1;
  }

  getActStatusAndLastTime(id: number): [phase: ActivityPhase, milliseconds?: number] {
    const activity = this.actData.find((activity) => activity.id === id);
    return activity ? phaseOf(activity, now()) : [ActivityPhase.Pending];
  }

  hasActivity(type: ActivityType) {
    const activity = this.getActityByType(type);
    if (activity === false || !activity.showContent.moduleOpen) return false;
    return (
      ModuleUtil.isOpen(activity.showContent.moduleOpen) &&
      phaseOf(activity, now())[0] === ActivityPhase.Running
    );
  }

  /** Negative after the activity's end, 0 if it is unknown. */
  getLeftTimeSec(type: ActivityType) {
    const activity = this.getActityByType(type);
    return activity ? Math.ceil(activity.realEndMs / 1000) - Math.ceil(now() / 1000) : 0;
  }

  /** 1 on the first day; -1 if `hasActivity` is false. */
  getActOpenDay(type: ActivityType) {
    return this.hasActivity(type)
      ? ModelManager.ServerTimeModel.getDay(this.getRealStartMs(type) / 1000) + 1
      : -1;
  }

  getActivityEndMs(type: ActivityType) {
    const activity = this.getActityByType(type);
    return activity ? activity.realEndMs : -1;
  }

  getRealStartMs(type: ActivityType) {
    const activity = this.getActityByType(type);
    return activity ? activity.realStartMs : 0;
  }

  // Announcement popups, one after the other on the home screen

  /** Then the login popups of events don't open. */
  get hasShownPreviewToday() {
    const today = DateUtil.getOppostieDays();
    return this.actData.some(({ type }) => FileCacheManager.getIntForKey(previewKey(type), 0) === today);
  }

  private checkShowPreviewView(activity: Activity) {
    const { type, showContent } = activity;
    if (!canShowOffers() || !ModuleUtil.isOpen(ModuleId.ActivityInfo.id)) return;
    if (!this.getActivityInfoList().some((listed) => listed.type === type)) return;
    const [key, today] = [previewKey(type), DateUtil.getOppostieDays()];
    if (showContent.remindType === Remind.EachLogin && !this.previewViewShow.has(type))
      this.previewViewShow.add(type);
    else if (showContent.remindType === Remind.Daily && FileCacheManager.getIntForKey(key, 0) !== today)
      FileCacheManager.setIntForKey(key, today);
    else return;
    this.openPreviewInfo.push(activity);
    this.checkShowPreview();
  }

  private checkShowPreview() {
    const next = this.hasPreviews && canAutoOpen() ? this.openPreviewInfo.shift() : undefined;
    if (!next) return;
    const { preview = "ActivityPreviewView" } = ActivityMap.actWinMap[next.showContent.moduleOpen ?? 0] ?? {};
    autoOpen(preview, next, () => this.openPreviewInfo.unshift(next));
  }

  view_close() {
    if (this.endedTypes.size > 0) Scheduler.scheduleNextFrame(() => this.closeWindows());
    if (this.openPreviewInfo.length > 0) Scheduler.scheduleOnce(PREVIEW_PAUSE, () => this.checkShowPreview());
  }
}
