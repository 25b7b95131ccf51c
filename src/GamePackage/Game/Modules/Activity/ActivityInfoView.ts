/*
 * Shows the listed activities as rows of banners with their state and remaining time, and opens an
 * activity's module on a tap. `activity_update` sorts the activities into `actInfos` and fills the
 * rows from it, so row and activity share an index, which the timer in `_initUI` relies on. A
 * row's state comes from the type's entry in `activityListStates` if that gives one, otherwise
 * from the phase in `ActivityModel`.
 */
import { LayerDepth } from "#core";
import {
  type ActivityListState,
  activityListStates,
  ModelManager,
  ModuleUtil,
  RedManager,
  TimeLib,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import type { Part } from "#uikit";
import { type Activity, ActivityPhase } from "./activityInfo";

declare global {
  interface EventNames {
    /** Scrolls the list of activities to the banner of an activity type; sent by tutorials. */
    activity_scrollToView: [type: string];
  }
}

/** With up to this many banners, there is room for a decoration below them. */
const FEW = 2;

/** Value of `activitymark`. */
const GROUPED = 2;

/** A banner for each activity or group. Races have a list of their own. */
export class ActivityInfoView extends windowOf("Gift/ActivityInfoView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/Activity/Info/bg.png";
  private actInfos: Activity[] = [];

  override _initUI() {
    const { bgLoader, btn_close, list_info, more } = this.ui.win.ui;
    bgLoader.url = this.backgroundPath;
    btn_close.addClickListener(() => this.closeView());
    list_info.setArrow({ bottomArrowp: more });
    this.schedule(() => this.showStates(), 1);
    this.activity_update();
  }

  _refresh() {
    this.activity_update();
  }

  activity_update() {
    const isReviewed = SDKUtil.isIos() && SDKUtil.isVerifyApp();
    const listed = isReviewed ? [] : ModelManager.ActivityModel.getActivityInfoList();
    // `toSorted` returns a copy, so the model's own list keeps its order. A missing key counts as
    // 0: the keys 5, none and 2 give the order none, 2, 5.
    this.actInfos = listed.toSorted((a, b) => (a.sortKeyXX ?? 0) - (b.sortKeyXX ?? 0));
    const { corner, list_info, none } = this.ui.win.ui;
    none.visible = this.actInfos.length === 0;
    corner.visible = this.actInfos.length <= FEW;
    list_info.fill(this.actInfos, (row, activity) => this.draw(row, activity));
  }

  /**
   * The type arrives as text and must become a number to match. If no row has it, `findIndex`
   * gives -1 and the list goes to its first row.
   */
  activity_scrollToView(_event: string, type: string) {
    const row = this.actInfos.findIndex((activity) => activity.type === Number(type));
    this.ui.win.ui.list_info.scrollToView(Math.max(0, row));
  }

  private draw(row: Part<"Gift/ActivityInfoRow">, activity: Activity) {
    const { type } = activity;
    const { bannerLoader, btn_go, btn_rest, iconLoader, txt_name } = row.ui;
    row.name = String(type);
    txt_name.text = activity.name ?? "";
    iconLoader.url = `UI/Activity/Info/icon_${type}.png`;
    bannerLoader.url = `UI/Activity/Info/banner_${type}.png`;
    showState(row, activity);
    for (const button of [btn_go, btn_rest]) {
      RedManager.register(`V_ACTIVITY_${type}`, button.ui.img_red);
      button.addClickListener(() => this.go(activity));
    }
  }

  private showStates() {
    for (const [i, row] of this.ui.win.ui.list_info.getRows().entries()) showState(row, this.actInfos[i]);
  }

  /**
   * The phase isn't checked here, so a resting activity can be opened too. A type without a state
   * of its own, or without `isEntryRefused`, yields undefined and isn't refused. The list stays
   * open behind the window of a grouped activity.
   */
  private go({ type, showContent }: Activity) {
    const { activitymark, moduleOpen = 0 } = showContent;
    if (!ModuleUtil.moduleOpen(moduleOpen) || activityListStates[type]?.().isEntryRefused?.()) return;
    ModuleUtil.openModule(moduleOpen);
    if (activitymark !== GROUPED) this.closeView();
  }
}

function showState(row: Part<"Gift/ActivityInfoRow">, activity: Activity) {
  const { left, isOn, note = "" } = stateOf(activity);
  row.ui.txt_desc.text = note;
  row.ui.txt_time.text = TimeLib.GetTimeFormatDayText(Math.max(0, left));
  row.setPages({ stateCtrl: isOn ? "on" : "resting", timeCtrl: left > 0 ? "shown" : "none" });
}

/** An activity that begins soon (`Ready`) is shown as running. */
const RESTING = [ActivityPhase.Pending, ActivityPhase.Reward, ActivityPhase.Ended];

/**
 * An id that the model doesn't know yields `Pending` without a time, hence a resting row with no
 * countdown. For a permanent activity, -1 ms becomes -1 s, which `showState` treats as no time to
 * show; 61,500 ms become 61 s.
 */
function stateOf({ id, type }: Activity): ActivityListState {
  const own = activityListStates[type]?.();
  if (own) return own;
  const [phase, milliseconds = 0] = ModelManager.ActivityModel.getActStatusAndLastTime(id);
  return { left: Math.floor(milliseconds / 1000), isOn: !RESTING.includes(phase) };
}
