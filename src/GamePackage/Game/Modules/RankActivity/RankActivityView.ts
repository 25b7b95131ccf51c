/*
 * Lists the running races as banners and offers a button to the exchange shop. The list is filled
 * on opening and again on `activity_update`; in between, a timer changes only the remaining times.
 * Tapping a banner's button leads to `enter`, which picks the window from the activity's own
 * `showContent`.
 */
import { LayerDepth, ViewManager } from "#core";
import {
  ActivityMap,
  ActivityType,
  BindManager,
  DynamicConfigData,
  heightOfRows,
  ModelManager,
  ModuleUtil,
  playEffect,
  RedManager,
  resizeToFitPart,
  TimeLib,
  windowOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import type { Activity } from "../Activity/activityInfo";
import { SHOP_WALL } from "../ActivityShop/shopViews";

const VISIBLE_ROWS = 2;
const SHOP = ActivityType.ExchangeShop;

/** The current races. */
export class RankActivityView extends windowOf("RankActivity/RankActivityView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = SHOP_WALL;

  override _initUI() {
    const { bgLoader, keeper, btn_shop, btn_close } = this.ui.win.ui;
    bgLoader.url = this.backgroundPath;
    keeper.url = "UI/ActivityShop/races.png";
    btn_close.addClickListener(() => this.closeView());
    btn_shop.addClickListener(() => ViewManager.open("ActivityShopView", { activityType: SHOP }));
    this.drawShop();
    this._refresh();
    this.schedule(() => this.countDown(), 1);
    this.play("ActivityInfo_show");
  }

  private drawShop() {
    const { btn_shop, moneyItem } = this.ui.win.ui;
    btn_shop.visible = ModelManager.ActivityModel.hasActivity(SHOP);
    // Without the shop event, neither the animations nor the currency display are set up.
    if (!btn_shop.visible) return;
    playEffect(btn_shop.ui.effectLoader, "Spine/UI/gongxihuode_texiao", "animation2", true);
    playEffect(btn_shop.ui.iconLoader, "Spine/UI/xianshicongbang_texiao", "animation", true);
    // The display shows the currency of the first ware's first price. `Object.values` lists
    // integer keys in ascending order, so that is the ware with the lowest id.
    const [ware] = Object.values(DynamicConfigData.t_ActivityShop[SHOP] ?? {});
    if (ware) BindManager.bindMoneyItem(moneyItem).setData(ware.price[0].code, ware.price[0].type);
  }

  activity_update() {
    this._refresh();
  }

  private get races() {
    const races = ModelManager.ActivityModel.getRankActivityInfoList();
    // `toSorted` leaves the model's list untouched. A race without a sort key counts as 0, and
    // equal keys keep the order of the model.
    return races.toSorted((a, b) => (a.sortKeyXX ?? 0) - (b.sortKeyXX ?? 0));
  }

  _refresh() {
    const { list_info } = this.ui.win.ui;
    withSyncInit(list_info).fill(this.races, (row, race) => this.drawRace(row, race));
    resizeToFitPart(this.ui.win, list_info, heightOfRows(list_info, 1, VISIBLE_ROWS));
  }

  private drawRace(row: Part<"RankActivity/RaceBanner">, race: Activity) {
    const { type, name = "", showContent } = race;
    const { summon, code } = showContent;
    // The two summon events name their variant in `summon`, the others in `code`. A variant of 3
    // ends the banner's path in "_3.png"; with 0 or none, the suffix is left out.
    const variant = type === ActivityType.SummonRank || type === ActivityType.SummonRank2 ? summon : code;
    row.ui.iconLoader.url = `UI/Activity/Info/icon_${type}.png`;
    row.ui.bannerLoader.url = `UI/Activity/Info/banner_${type}${variant ? `_${variant}` : ""}.png`;
    row.ui.txt_name.text = name;
    row.setPages({ stateCtrl: "open" });
    showTime(row, race);
    RedManager.register(`V_ACTIVITY_${type}`, row.ui.btn_go.ui.img_red);
    row.ui.btn_go.addClickListener(() => this.enter(race));
  }

  private countDown() {
    const rows = this.ui.win.ui.list_info.getRows();
    // Rows and races are matched by index, which works because `races` is sorted in the same way
    // as when the list was filled. A race that has joined since then may have no row yet and is
    // skipped.
    for (const [i, race] of this.races.entries()) if (rows[i]) showTime(rows[i], race);
  }

  /** If the race belongs to a group, the group's window opens. */
  private enter(actData: Activity) {
    const { activitymark, mainActiveId = 0, moduleOpen = 0 } = actData.showContent;
    // False unless the mark is 2, and undefined if the group has no window of its own; in both
    // cases the race is opened by its module below.
    const frame = activitymark === 2 && ActivityMap.ActivityFrame[mainActiveId];
    if (frame) {
      const viewData = ModelManager.ActivityModel.marketUIWinData(mainActiveId);
      // The group's window starts on its first tab; with no tabs, `page` is undefined.
      const { page } = viewData[0] ?? {};
      ViewManager.openByName(frame, { viewData, page, mainActiveId });
    } else if (ModuleUtil.moduleOpen(moduleOpen)) {
      // A window listed for the module gets the activity as `actData`, from which a race window
      // learns its type. Other modules are opened by id alone.
      const { view } = ActivityMap.actWinMap[moduleOpen] ?? {};
      if (view) ViewManager.openByName(view, { actData });
      else ModuleUtil.openModule(moduleOpen);
    }
  }
}

/**
 * Shared by the first drawing and the timer. Once the time is up, only the page changes and the
 * old text is left as it was.
 */
function showTime(row: Part<"RankActivity/RaceBanner">, { type }: Activity) {
  const left = ModelManager.ActivityModel.getLeftTimeSec(type);
  row.setPages({ timeCtrl: left > 0 ? "running" : "over" });
  if (left > 0) row.ui.txt_time.text = TimeLib.GetTimeFormatDayText(left);
}
