/*
 * Decides which activities are visible and where. refresh rebuilds two maps from actData, one of
 * groups and one of rows, then has the red dots mapped to them and announces the change. The
 * getters for lists and tabs read only these maps, so a change to actData or to the unlocked
 * modules shows up only after the next refresh.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  ActivityMap,
  ActivityType,
  DynamicConfigData,
  ModelManager,
  ModuleUtil,
  RedManager,
  RedUpdateManager,
} from "#game";
import { SDKUtil } from "#login";
import type { Activity } from "./activityInfo";

declare global {
  interface RedDots {
    M_ACTIVITY: true;
    M_ACTIVITY_RANK: true;
    [frame: `M_ACTIVITYFRAME_${number}`]: true;
  }
}

/**
 * Values of `activitymark`. An activity with any other value appears in no list or group.
 */
const [SINGLE, GROUPED] = [1, 2];
/** Values of `enterType`. */
const [LEADING, FOLLOWING] = [[1, 2, 3], 4];
/**
 * These groups keep their members, so their tabs can still be asked for, but they get no entry in
 * the rows.
 */
const UNLISTED_GROUPS = [1, 40, 1001, 1002];
/**
 * Rows 11 to 998 appear neither in the list nor in the rankings.
 */
const [LAST_LISTED_ROW, RANK_ROW] = [10, 999];
/**
 * Used when an activity names no column or sort, to place it behind those that do.
 */
const [LAST_COLUMN, LAST_SORT] = [1000, 99];

const redKeyOf = ({ type }: Activity) => `V_ACTIVITY_${type}` as const;

function append<Key>(lists: Map<Key, Activity[]>, key: Key, activity: Activity) {
  lists.set(key, [...(lists.get(key) ?? []), activity]);
}

/** Sorts the activities into groups and rows, for the lists and the tabs that show them. */
export class ActivityGrouping extends BaseModel {
  /** Announced by the server and not removed yet, in order of arrival. */
  actData: Activity[] = [];
  /** Hidden on iOS during the app store's review. */
  readonly examMaskActivityIds = [ActivityType.CostItemRank];
  /**
   * `showData1`: activities by group id. `showData2`: entries in the lists of activities and races, by row; a whole
   * group has one entry.
   */
  private showData1 = new Map<number, Activity[]>();
  private showData2 = new Map<number, Activity[]>();

  override clear() {
    super.clear();
    this.actData = [];
    this.showData1.clear();
    this.showData2.clear();
  }

  refresh() {
    this.screenActvity();
    RedUpdateManager.regCheck(this.mapRedDots, this);
    Dispatcher.dispatchEvent("activity_update");
  }

  private screenActvity() {
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    const [groups, rows] = [new Map<number, Activity[]>(), new Map<number, Activity[]>()];
    const entries = new Map<string, Activity>();
    for (const activity of this.actData) {
      const { moduleOpen, activitymark, mainActiveId: group, enterType = 0, row } = activity.showContent;
      // Skipped activities stay in actData, so one with a locked module appears at the first
      // refresh after the unlocking.
      if ((moduleOpen && !ModuleUtil.isOpen(moduleOpen)) || activity.realEndMs < now) continue;
      // The prefixes keep the ids of activities and groups apart, as both may be the same number.
      if (activitymark === SINGLE) entries.set(`1_${activity.id}`, activity);
      const mayLead = LEADING.includes(enterType);
      if (activitymark !== GROUPED || !group || !(mayLead || enterType === FOLLOWING)) continue;
      append(groups, group, activity);
      // The first leading member stands for its group, unless a later one names a row. Of members
      // 1 without a row, 2 with row 2 and 3 without, 2 is chosen. If several name a row, the last
      // one wins.
      if (mayLead && !UNLISTED_GROUPS.includes(group) && (row || !entries.has(`2_${group}`)))
        entries.set(`2_${group}`, activity);
    }
    // A missing row, or 0, counts as row 1.
    for (const entry of entries.values()) append(rows, entry.showContent.row || 1, entry);
    const columnOf = ({ showContent }: Activity) => showContent.column || LAST_COLUMN;
    // Lowest priority first; equal ones stay in order of arrival, since sort is stable.
    for (const members of groups.values()) members.sort((a, b) => (a.priority ?? 0) - (b.priority ?? 0));
    for (const row of rows.values()) row.sort((a, b) => columnOf(a) - columnOf(b));
    // The maps are replaced, not changed, so those fetched through getAllActDatas before a refresh
    // keep the old state.
    [this.showData1, this.showData2] = [groups, rows];
  }

  private mapRedDots() {
    const first = this.showData2.get(1);
    if (first) RedManager.addMap("M_ACTIVITY", first.map(redKeyOf));
    for (const [group, members] of this.showData1)
      if (group !== 1) RedManager.addMap(`M_ACTIVITYFRAME_${group}`, members.map(redKeyOf));
  }

  /** @published */
  getAllActDatas() {
    return [this.showData1, this.showData2] as const;
  }

  getActivityInfoList() {
    const rows = [...this.showData2].filter(([row]) => row <= LAST_LISTED_ROW).sort(([a], [b]) => a - b);
    return this.withSortKeys(rows.flatMap(([, entries]) => entries)).filter(({ type }) =>
      this.activityIsOpen(type),
    );
  }

  /** Also updates their red dot. */
  getRankActivityInfoList() {
    // The list is empty during the app store's review, and the red dot's mapping is left as it
    // was.
    if (SDKUtil.isIosReview()) return [];
    const rankEvents = this.withSortKeys(this.showData2.get(RANK_ROW) ?? []);
    RedManager.addMap(
      "M_ACTIVITY_RANK",
      rankEvents.filter(({ type }) => type !== ActivityType.ChapterRank).map(redKeyOf),
    );
    return rankEvents;
  }

  private withSortKeys(entries: Activity[]) {
    const shown = entries.filter((entry) => !this.isExamNoShow(entry));
    // Joins the digits of sort and end time: sort 5 and second 1700000000 give 51700000000, and
    // without a sort it is 991700000000. A lower sort thus gives a smaller key, and at equal sort
    // the earlier end does. This holds while the times have the same number of digits. Nothing is
    // reordered here.
    for (const entry of shown)
      entry.sortKeyXX = Number(`${entry.showContent.sort || LAST_SORT}${Math.floor(entry.realEndMs / 1000)}`);
    return shown;
  }

  /** Tabs of the window that the group shares. */
  marketUIWinData(group: number) {
    const members = (this.showData1.get(group) ?? []).filter(
      ({ type }) => type !== ActivityType.ShareToNewer,
    );
    return members.map((member) => {
      const { moduleOpen, activeBg } = member.showContent;
      // The page is null if no view is known for the module.
      return {
        page: ActivityMap.actWinMap[moduleOpen ?? 0]?.view ?? null,
        btData: { title: member.name, icon: `UI/activity/${member.iconName}` },
        red: redKeyOf(member),
        pageData: {},
        activeBg: `UI/activity/${activeBg}`,
        actType: member.type,
        actmoduleId: moduleOpen,
      };
    });
  }

  /** Whether the activity belongs to the group. */
  getDataByShowData(group: number, id: number) {
    return (this.showData1.get(group) ?? []).some(
      (member) => member.id === id && member.showContent.mainActiveId === group,
    );
  }

  /** The tasks of the first two weeks begin and end at another time for each player. */
  activityIsOpen(type: ActivityType) {
    if (type === ActivityType.SevenDayTask) return ModelManager.SevenDayTaskModel.isOpen();
    if (type === ActivityType.SecondWeekTask) return ModelManager.SecondWeekTaskModel.isOpen();
    return true;
  }

  getRankActivityTip(type: ActivityType) {
    return type === ActivityType.WarriorSpiritRank ? DynamicConfigData.Desc.Rank_desc6 : "";
  }

  isExamNoShow({ type }: Activity) {
    return SDKUtil.isIosReview() && this.examMaskActivityIds.includes(type);
  }
}
