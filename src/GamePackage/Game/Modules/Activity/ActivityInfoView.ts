import { LayerDepth } from "#core";
import {
  type ActivityListState,
  activityListStates,
  ModelManager,
  ModuleUtil,
  RedManager,
  serverTime,
  TimeLib,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import type { Part } from "#uikit";
import { type Activity, ActivityPhase } from "./activityInfo";

declare global {
  interface EventNames {
    /** Scrolls to the banner of an activity type; sent by guides. */
    activity_scrollToView: [type: string];
  }
}

/** Maximum number of banners that leave room for the decoration below them. */
const FEW = 2;

/** `activitymark` of a group's member, whose window also holds the other members. */
const GROUPED = 2;

/** Lists all running activities as banners. A tap opens the activity. */
export class ActivityInfoView extends windowOf("Gift/ActivityInfoView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/Activity/Info/bg.png";
  private actInfos: Activity[] = [];
  /** End time of each row, if it has one. A time, not a countdown, because the device may sleep meanwhile. */
  private ends: (number | undefined)[] = [];

  override _initUI() {
    const { bgLoader, btn_close, list_info, more } = this.ui.win.ui;
    bgLoader.url = this.backgroundPath;
    btn_close.addClickListener(() => this.closeView());
    list_info.setArrow({ bottomArrowp: more });
    this.schedule(() => this.countDown(), 1);
    this.activity_update();
  }

  _refresh() {
    this.activity_update();
  }

  activity_update() {
    const isReviewed = SDKUtil.isIos() && SDKUtil.isVerifyApp();
    const listed = isReviewed ? [] : ModelManager.ActivityModel.getActivityInfoList();
    this.actInfos = listed.toSorted((a, b) => (a.sortKeyXX ?? 0) - (b.sortKeyXX ?? 0));
    this.ends = [];
    const { corner, list_info, none } = this.ui.win.ui;
    none.visible = this.actInfos.length === 0;
    corner.visible = this.actInfos.length <= FEW;
    list_info.fill(this.actInfos, (row, activity, i) => this.draw(row, activity, i));
  }

  activity_scrollToView(_event: string, type: string) {
    const row = this.actInfos.findIndex((activity) => activity.type === Number(type));
    this.ui.win.ui.list_info.scrollToView(Math.max(0, row));
  }

  private draw(row: Part<"Gift/ActivityInfoRow">, activity: Activity, i: number) {
    const { type } = activity;
    const { left, isOn, note = "" } = stateOf(activity);
    const { bannerLoader, btn_go, btn_rest, iconLoader, txt_desc, txt_name } = row.ui;
    row.name = String(type);
    txt_name.text = activity.name ?? "";
    txt_desc.text = note;
    iconLoader.url = `UI/Activity/Info/icon_${type}.png`;
    bannerLoader.url = `UI/Activity/Info/banner_${type}.png`;
    row.setPages({ stateCtrl: isOn ? "on" : "resting", timeCtrl: left > 0 ? "shown" : "none" });
    this.ends[i] = left > 0 ? serverTime() + left : undefined;
    drawTime(row, left);
    for (const button of [btn_go, btn_rest]) {
      RedManager.register(`V_ACTIVITY_${type}`, button.ui.img_red);
      button.addClickListener(() => this.go(activity));
    }
  }

  private countDown() {
    for (const [i, row] of this.ui.win.ui.list_info.getRows().entries()) {
      const end = this.ends[i];
      if (end !== undefined) drawTime(row, Math.max(0, end - serverTime()));
    }
  }

  private go({ type, showContent }: Activity) {
    const { activitymark, moduleOpen = 0 } = showContent;
    if (!ModuleUtil.moduleOpen(moduleOpen) || activityListStates[type]?.().isEntryRefused?.()) return;
    ModuleUtil.openModule(moduleOpen);
    if (activitymark !== GROUPED) this.closeView();
  }
}

function drawTime({ ui }: Part<"Gift/ActivityInfoRow">, left: number) {
  ui.txt_time.text = TimeLib.GetTimeFormatDayText(left);
}

/** Phases in which there is nothing to play. */
const RESTING = [ActivityPhase.Pending, ActivityPhase.Reward, ActivityPhase.Ended];

function stateOf({ id, type }: Activity): ActivityListState {
  const own = activityListStates[type]?.();
  if (own) return own;
  const [phase, milliseconds = 0] = ModelManager.ActivityModel.getActStatusAndLastTime(id);
  return { left: Math.floor(milliseconds / 1000), isOn: !RESTING.includes(phase) };
}
