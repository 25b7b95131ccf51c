/*
 * Shows the guild's calendar in a window with a tab for daily and one for weekly activities. Both
 * pages share one class and differ in `enterType`, which selects the rows of the schedule table.
 * They are redrawn on `guild_scheduleChange`, and a tap checks the conditions again before it
 * opens the activity's module.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  Alert,
  DynamicConfigData,
  ModelManager,
  ModuleUtil,
  RollTips,
  type TabArgs,
  tabbedWindowOf,
  tabPageOf,
  toLocalHours,
} from "#game";
import type { Part } from "#uikit";
import {
  GuildActEnterType,
  getActIsOpensCheck,
  getGuidEnterViewData,
  type Schedule,
} from "./activityHoursAndReminder";

/** Height of the last row, which announces more activities. */
const ANNOUNCEMENT = 44;

/**
 * An activity without fixed hours counts as open.
 */
const isOpen = ({ startTime, endTime }: Schedule) => getActIsOpensCheck(startTime, endTime);

export class GuildActivityEnterView extends tabbedWindowOf("Guild/GuildActivityEnterView") {
  override _rootDepth = LayerDepth.PopWindow;

  override init(args: TabArgs) {
    // Tabs passed in by the opener take precedence.
    args.viewData ??= [
      { page: "GuildActDayView", title: "guild_day_tip" },
      { page: "GuildActWeekView", title: "guild_week_tip" },
    ];
  }
}

export class GuildActDayView extends tabPageOf("Guild/GuildActDayView") {
  enterType = GuildActEnterType.k_day;

  override _initUI() {
    this.setPages({ rhythm: this.enterType === GuildActEnterType.k_week ? "week" : "day" });
    this._refresh();
  }

  _refresh() {
    // The additional `undefined` becomes the last row, which announces more activities, so the
    // list has a row even if the table offers none.
    const rows = [...getGuidEnterViewData(this.enterType), undefined];
    this.ui.listActivity.fill(rows, (row, activity) => {
      row.setPages({ viewContr: activity ? "activity" : "none" });
      row.height = activity ? row.sourceHeight : ANNOUNCEMENT;
      if (activity) this.draw(row, activity);
    });
  }

  guild_scheduleChange() {
    this._refresh();
  }

  private draw({ ui }: Part<"Guild/ScheduleRow">, activity: Schedule) {
    const { activityTag, activityName, desc, funcIcon, ruleNote } = activity;
    ui.txt_tag.text = activityTag;
    ui.txt_title.text = activityName;
    ui.txt_time.text = toLocalHours(desc);
    ui.iconLoader.url = `Icon/module/${funcIcon}.png`;
    ui.btn_go.grayed = !isOpen(activity);
    // The button is grayed but keeps its listener: a tap outside the hours reaches `go`, which
    // tells the player why nothing opens.
    ui.btn_go.addClickListener(() => this.go(activity));
    ui.btn_help.addClickListener(() =>
      Alert.show({ title: activityName, text: toLocalHours(ruleNote), type: "ok" }),
    );
  }

  private go(activity: Schedule) {
    const { guild_tips33, guild_not_open_tip } = DynamicConfigData.Desc;
    // The hours may have ended since the row was drawn, so they are tested again. The first
    // condition that fails decides which toast appears.
    if (!isOpen(activity)) RollTips.show(guild_not_open_tip);
    else if (!ModelManager.GuildModel.guildHave) RollTips.show(guild_tips33);
    else if (ModuleUtil.moduleOpen(activity.jump)) {
      ModuleUtil.openModule(activity.jump);
      // Afterwards the player returns to the court or the home screen, not to these windows.
      for (const name of ["GuildActivityEnterView", "GuildInfoView"] as const)
        if (ViewManager.isOpenView(name)) ViewManager.close(name);
    }
  }
}

export class GuildActWeekView extends GuildActDayView {
  override enterType = GuildActEnterType.k_week;
}
