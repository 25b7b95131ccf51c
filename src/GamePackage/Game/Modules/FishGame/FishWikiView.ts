/*
 * Draws the fishing handbook, one page at a time. Opening, a tab click and a new catch all lead to
 * `turnTo`, which refills the fish list and the set bonuses from the config tables and the records
 * in `FishWikiModel`. The current page is the only state kept here, and the fish rows read it
 * while they are filled and when they are clicked. A timer refreshes the contest's remaining time
 * separately.
 */
import { LayerDepth, Scheduler, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  AttrbuteConfiger,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { KING_STARS } from "./FishWikiModel";
import { fishPicture } from "./fishDisplay";

/** By page. */
const GROUPS = [1, 2, 4, 3];
/**
 * A group number, not a page: it stands fourth in `GROUPS`, so the contest is page 4, and page 3
 * shows group 4.
 */
const CONTEST = 3;
/** The contest has fewer fish, so they are larger. */
const ROW_HEIGHTS = { usual: 200, contest: 294 };

type SetProgress = ReturnType<Models["FishWikiModel"]["getFishWikiSuitInfo"]>[number];

/** The fish of each place, and the bonuses for complete sets. */
export class FishWikiView extends windowOf("FishWiki/FishWikiView") {
  declare _args: { placeId?: number };
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Counts from 1, as do the tabs' pages; `GROUPS` and `selectedIndex` need one less.
   */
  private page = 1;

  override _initUI() {
    const { tabList } = this.ui.win.ui;
    tabList.fill(GROUPS, (tab, _, index) => {
      tab.text = areaOf(index + 1);
      tab.addClickListener(() => Scheduler.scheduleNextFrame(this.whileOpen(() => this.turnTo(index + 1))));
    });
    // A place's id serves directly as its page. Opening with place 2 also plays the page
    // transition, since `page` starts at 1.
    this.turnTo(this._args.placeId ?? 1);
    this.schedule(() => this.showContestTime(), 1);
  }

  /**
   * The model stores a better fish before it sends this event, so refilling the same page shows
   * the new record, without the transition.
   */
  fishWiki_change() {
    this.turnTo(this.page);
  }

  private turnTo(page: number) {
    const { win } = this.ui;
    const { tabList, list_fish, list_attr } = win.ui;
    const group = GROUPS[page - 1];
    // Compare before `page` is overwritten, or the transition would never play.
    if (page !== this.page) win.play("turned");
    // Must precede filling the list, because `showFish` derives the row's height and contest look
    // from `page`.
    this.page = page;
    tabList.selectedIndex = page - 1;
    win.setPages({ typeCtrl: group === CONTEST ? "contest" : "usual" });
    list_fish.fill(Object.values(DynamicConfigData.t_FishWiki[group]), (row, entry) =>
      this.showFish(row, entry),
    );
    if (group === CONTEST) this.showContest();
    // Only the first two bonuses of the group are shown; further ones in the table are dropped.
    list_attr.fill(ModelManager.FishWikiModel.getFishWikiSuitInfo(group).slice(0, 2), (row, set) =>
      showSet(row, set, areaOf(page)),
    );
  }

  private showContest() {
    const { Desc, t_FishPoint, t_FishWiki } = DynamicConfigData;
    const { txt_points, txt_count } = this.ui.win.ui.contest.ui;
    const fish = Object.values(t_FishWiki[CONTEST]);
    const caught = fish.filter(({ fishId }) => ModelManager.FishWikiModel.getFishInfoById(fishId));
    txt_count.text = `${caught.length}/${fish.length}`;
    // Gives the range of points, from a fish with 1 star to one with `KING_STARS`.
    txt_points.text = StringUtil.format(
      Desc.fishWiki_contestPoints,
      t_FishPoint[1].point,
      t_FishPoint[KING_STARS].point,
    );
    // Fills in the time at once instead of leaving it to the next tick of the timer.
    this.showContestTime();
  }

  private showContestTime() {
    const { Desc } = DynamicConfigData;
    const left = ModelManager.ActivityModel.getLeftTimeSec(ActivityType.FishGameRank);
    this.ui.win.ui.contest.ui.txt_time.text =
      left > 0
        ? StringUtil.format(Desc.fishWiki_contestLeft, TimeLib.GetTimeFormatDay1(left))
        : Desc.Fish_Desc18;
  }

  private showFish(row: Part<"FishWiki/Swimmer">, { fishId, lock }: Tables["t_FishWiki"][number]) {
    const { Desc, t_Fish } = DynamicConfigData;
    const record = ModelManager.FishWikiModel.getFishInfoById(fishId);
    // A fish that has been caught is never locked, whatever the rod's level. Without a record,
    // `lock` 5 locks the fish at level 4 but not at level 5.
    const isLocked = !record && ModelManager.FishModel.fishData.level < lock;
    const isContest = GROUPS[this.page - 1] === CONTEST;
    const { ui } = row;
    row.height = isContest ? ROW_HEIGHTS.contest : ROW_HEIGHTS.usual;
    row.setPages({
      openCtrl: record ? "caught" : "missing",
      kingCtrl: record?.star === KING_STARS ? "yes" : "no",
      contest: isContest ? "yes" : "no",
    });
    ui.itemCell.url = fishPicture(fishId, record ? "" : "_unknown");
    ui.txt_name.text = ItemConfiger.getItemNameByCode(fishId);
    ui.txt_ask.visible = !record && !isLocked;
    // For a fish not caught yet, the limit at `KING_STARS` is used, so the row advertises the
    // highest value for that star count; a caught one uses its own stars.
    const [attribute, , most] = t_Fish[fishId][record?.star ?? KING_STARS].attMax;
    const name = AttrbuteConfiger.getAttrName(attribute);
    // There is room for only one line below the fish's name.
    ui.txt_lock.text = isLocked
      ? StringUtil.format(Desc.FishWiki_Desc6, lock).replaceAll("\n", "")
      : StringUtil.format(Desc.fishWiki_upTo, name, AttrbuteConfiger.getAttrShowStr(attribute, most));
    BindManager.bindStarCom(ui.list_star1).setData(record?.star ?? 0);
    if (record) {
      ui.txt_attrName.text = name;
      ui.txt_value.text = `+${AttrbuteConfiger.getAttrShowStr(attribute, record.attVal)}`;
    }
    // For a missing fish `newInfo` is undefined, so the window has just `fishId` to go by.
    // `placeId` receives the page, not the group.
    row.addClickListener(() =>
      ViewManager.open("FishInfoView", { fishId, newInfo: record, placeId: this.page, isShow: true }),
    );
  }
}

const areaOf = (page: number) => {
  const { FishWiki_area1, FishWiki_area2, FishWiki_area3, FishWiki_area4 } = DynamicConfigData.Desc;
  return [FishWiki_area1, FishWiki_area2, FishWiki_area3, FishWiki_area4][page - 1];
};

/**
 * Shows one set bonus: with 4 of 6 fish at the required stars it is "open" and the bar stands at 4
 * of 6; at 6 of 6 it turns "complete". The attribute rows take the same colour. A bonus for 1 star
 * has its own text, which is given no star count.
 */
function showSet(
  row: Part<"FishWiki/FishSet">,
  { star, activieNum, totalNum, attr }: SetProgress,
  area: string,
) {
  const { FishWiki_taskDesc1, FishWiki_taskDesc2 } = DynamicConfigData.Desc;
  const colorType = activieNum >= totalNum ? "complete" : "open";
  row.setPages({ colorType });
  row.ui.txt_title.text =
    star === 1
      ? StringUtil.format(FishWiki_taskDesc1, area, activieNum, totalNum)
      : StringUtil.format(FishWiki_taskDesc2, area, star, activieNum, totalNum);
  row.ui.list.fill(attr, (attributeRow, { id, value }) => {
    attributeRow.setPages({ colorType });
    attributeRow.ui.title.text = `${AttrbuteConfiger.getAttrName(id)} ${AttrbuteConfiger.getAttrShowStr(id, value)}`;
  });
  Object.assign(row.ui.progress, { max: totalNum, value: activieNum });
}
