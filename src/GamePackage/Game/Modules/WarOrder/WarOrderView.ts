/*
 * Shows a pass with daily tasks on two pages, the reward track and the task list, and lets the
 * player claim from both. Two handlers redraw from the model: warOrderView_update for level, price
 * and tasks, warOrderView_updateReward for the track. Both also run once when the window opens,
 * after the scroll is bound and the tabs are set up. Data is read through getModel, so that a
 * subclass can show another pass by replacing that one method.
 */
import { StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  IconFlyUtil,
  ItemConfiger,
  ModelManager,
  RedManager,
  RollTips,
  screenCenterOf,
  showComplete,
  showProgress,
  TaskState,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import type { PassScroll } from "./PassScroll";
import { openPremiumOffer, showPremiumPrice } from "./premiumOffer";
import { EXTRA_LEVELS } from "./sharedWithServer";
import type { WarOrderModel } from "./WarOrderModel";

/** They fly to the experience icon when a task is claimed. */
const FLYING_ICONS = 5;

type Task = Tables["t_WarOrderTask"][number];

export class WarOrderView extends windowOf("WarOrder/WarOrderView") {
  private scroll!: PassScroll;

  getModel(): WarOrderModel {
    return ModelManager.WarOrderModel;
  }

  getActType() {
    return this.getModel().getActType();
  }

  getData() {
    // Without a record this gives an empty object, so readers supply their own defaults for the
    // fields.
    return this.getModel().getTaskData() ?? {};
  }

  getRound() {
    return this.getModel().getBaseRound();
  }

  getBannerBg() {
    return `${this.getModel().getPath()}bannerBg${this.getRound()}.png`;
  }

  getBannerTitle() {
    return `${this.getModel().getPath()}bannerTitle${this.getRound()}.png`;
  }

  isCanBuy() {
    return !this.getData().isSenior;
  }

  override _initUI() {
    const model = this.getModel();
    const { ui } = this;
    const activity = ModelManager.ActivityModel.getActityByType(this.getActType());
    RedManager.checkDayRed(model.getRedBuy(), true);
    // Must come before warOrderView_updateReward, which writes to this scroll.
    this.scroll = BindManager.bindPassScroll(ui.scroll);
    ui.bannerBg.url = this.getBannerBg();
    ui.bannerTitle.url = this.getBannerTitle();
    ui.head.ui.txt_title.text = activity ? (activity.name ?? "") : "";
    ui.head.ui.btn_close.addClickListener(() => this.closeView());
    ui.buycmp.addClickListener(() => this.tipBuy(false));
    ui.tasks.ui.taskList.setArrow({ bottomArrowp: ui.tasks.ui.more });
    this.drawPages();
    this.warOrderView_update();
    this.warOrderView_updateReward();
    this.schedule(() => this.countDown(), 1);
  }

  private drawPages() {
    const { btn_tab1, btn_tab2 } = this.ui;
    const { warorder_title1, warorder_title2 } = DynamicConfigData.Desc;
    const model = this.getModel();
    const pages = [
      { tab: btn_tab1, title: warorder_title2, red: model.getRedReward() },
      { tab: btn_tab2, title: warorder_title1, red: model.getRedTask() },
    ];
    // The position in the array is also the page number given to c1, so the order of the entries
    // matters. The first one is selected at the start.
    for (const [page, { tab, title, red }] of pages.entries()) {
      tab.ui.title.text = tab.ui.title2.text = title;
      tab.selected = page === 0;
      RedManager.register(red, tab.ui.img_red);
      tab.addClickListener(() => {
        for (const one of pages) one.tab.selected = one.tab === tab;
        this.setPages({ c1: page });
      });
    }
  }

  // Buying the premium track

  private tipBuy(showTip: boolean) {
    if (!this.isCanBuy()) return;
    openPremiumOffer(this.getActType());
    if (showTip) RollTips.show(DynamicConfigData.Desc.warorder_txt1);
  }

  /** The row of extra levels was tapped, and none of their free rewards can be claimed. */
  private checkBuyTip(isAllDone: boolean) {
    const { level = 0, seniorLevel = 0 } = this.getData();
    const { warorder_title5, warorder_txt2 } = DynamicConfigData.Desc;
    // Without the premium track, the offer opens. A buyer with unclaimed premium levels claims
    // from the next one: level 85 with seniorLevel 80 asks for 81. Otherwise there is nothing to
    // claim, and a message says whether the extra levels are used up.
    if (this.isCanBuy()) this.tipBuy(true);
    else if (level > seniorLevel) this.getModel().reqGetLevelReward(1, seniorLevel + 1);
    else RollTips.show(isAllDone ? warorder_title5 : warorder_txt2);
  }

  // Drawing

  private countDown() {
    this.ui.txt_time.text = this.getModel().getLeftTime();
    // Only the note of the present rows is rewritten each second, which spares a full redraw of
    // the list.
    for (const { ui } of this.ui.tasks.ui.taskList.getRows()) ui.row.ui.txt_note.text = timeLeftToday();
  }

  warOrderView_update() {
    const model = this.getModel();
    const { level, buycmp, head } = this.ui;
    const { level: reached = 0, exp = 0 } = this.getData();
    const price = model.getRoundConfig();
    const last = Object.values<Task>(model.getTaskConfigs()).at(-1)?.reward[0];
    level.ui.txt_level.text = String(reached);
    level.ui.expIcon.url = last ? ItemConfiger.getItemIconByCode(last.code, last.type) : "";
    // Level 0 has no entry of its own to read here, so it uses the one with key 1. At the top
    // level there is no next goal, and a text takes the place of the numbers.
    if (model.isBelowTop)
      showProgress(level.ui.progress, exp, model.getLevelConfigs()[reached || 1]?.exp ?? 1);
    else showComplete(level.ui.progress, DynamicConfigData.Desc.common_maxlevel);
    head.ui.txt_reached.text = model.getProgressText();
    buycmp.visible = this.isCanBuy();
    showPremiumPrice(buycmp, price);
    this.countDown();
    this.drawTasks();
  }

  private drawTasks() {
    const model = this.getModel();
    const { Desc } = DynamicConfigData;
    const { records } = model;
    // Object.values makes a new array, so the sorting below leaves the config untouched. Tasks of
    // equal rank keep their order, because sort is stable.
    const tasks: Task[] = Object.values(model.getTaskConfigs());
    // Finished tasks waiting to be claimed rank 4, open ones 3, locked ones 2 and claimed ones 1;
    // higher ranks come first. Claimed is tested before availability, so a claimed task never
    // shows as locked.
    const rankOf = (task: Task) => {
      const state = records.stateOf(task);
      if (state === TaskState.Claimed) return 1;
      if (!model.isAvailable(task)) return 2;
      return state === TaskState.Ready ? 4 : 3;
    };
    // Indexed by rank. No task has rank 0, so the first entry just fills the place.
    const pages = ["locked", "claimed", "locked", "open", "finished"] as const;
    this.ui.tasks.ui.taskList.fill(
      tasks.sort((a, b) => rankOf(b) - rankOf(a)),
      (item, task) => {
        const row = BindManager.bindTaskRow(item.ui.row);
        row.setData({
          task,
          records,
          text: StringUtil.format(task.desc, task.count),
          note: timeLeftToday(),
          claim: () => this.claim(task, item),
          lockReason: rankOf(task) === 2 ? Desc.warorder_seniorOnly : undefined,
        });
        item.setPages({ c1: pages[rankOf(task)] });
        // At the top level the dot turns fully transparent, while its visible flag is left alone.
        item.ui.row.ui.img_red.alpha = model.isBelowTop ? 1 : 0;
      },
    );
  }

  private claim({ recordId, reward }: Task, item: Part<"WarOrder/PassTask">) {
    // Measured before the request, since by the time of the reply the list may be sorted anew and
    // the row elsewhere.
    const from = screenCenterOf(item.ui.row.ui.list_reward);
    this.getModel().reqGetReward(
      recordId,
      this.whileOpen(() => {
        // The same code repeated, one entry for each icon that flies.
        const codes = Array.from({ length: FLYING_ICONS }, () => reward[0].code);
        IconFlyUtil.flyItemsToObject(codes, from, this.ui.level.ui.expIcon, 1);
      }),
    );
  }

  warOrderView_updateReward() {
    const model = this.getModel();
    const levels = Object.values(model.getLevelConfigs());
    // The extra levels are the last entries of the table. With 100 entries, the first 80 go on the
    // track and the other 20 share one row.
    const regularLevels = levels.length - EXTRA_LEVELS;
    // A table shorter than the extra levels cannot be split, so the track stays as it was.
    if (regularLevels < 0) return console.warn("奖励配置错误");
    const { level = 0 } = this.getData();
    this.scroll.setData({
      steps: levels
        .slice(0, regularLevels)
        .map(({ level: threshold, freeReward: free, reward: premium }) => ({
          threshold,
          free,
          premium,
        })),
      pass: this.getData(),
      reached: level,
      // The level is the one from this drawing, so the track has to be drawn again when the level
      // changes.
      claim: () => model.reqGetLevelReward(1, level),
      buy: () => this.tipBuy(true),
      extra: (row) => this.drawExtra(row, regularLevels),
    });
  }

  private drawExtra(row: Part<"WarOrder/warorder_ExtraTip">, regularLevels: number) {
    const model = this.getModel();
    const { level = 0, exp = 0, commonLevel = 0 } = this.getData();
    const levels = Object.values(model.getLevelConfigs());
    // Keeps the count within the extra levels. With 80 regular levels of 100, commonLevel 50 gives
    // 80 and the text 0/20, while commonLevel 83 gives 83 and 3/20.
    const claimed = Math.min(Math.max(commonLevel, regularLevels), levels.length);
    // The array starts at zero, so index 83 holds the 84th level, the one after the last claimed.
    // Once commonLevel reaches the number of levels, there is no next one.
    const next = commonLevel < levels.length ? levels[claimed] : undefined;
    // The fallback only gives the bar a length when no next level is left.
    const full = next?.exp ?? 100;
    // The bar stays empty until the regular free rewards are claimed. After that, with 83 claimed
    // and 100 needed, level 85 fills it, and level 83 with 40 experience shows 40.
    const done =
      !next || commonLevel < regularLevels ? 0 : level > claimed ? full : level === claimed ? exp : 0;
    const isReady = !!next && (level > claimed || done >= full);
    row.ui.txt_num.text = `${claimed - regularLevels}/${EXTRA_LEVELS}`;
    row.ui.img_red.visible = isReady;
    row.ui.progress.max = full;
    row.ui.progress.value = done;
    // When nothing is ready, the missing next level tells checkBuyTip that the free extra rewards
    // have run out.
    row.addClickListener(() => (isReady ? model.reqGetLevelReward(1, claimed) : this.checkBuyTip(!next)));
  }
}

/**
 * Read afresh at each call, both when rows are filled and at every tick.
 */
const timeLeftToday = () =>
  StringUtil.format(
    DynamicConfigData.Desc.warorder_today,
    TimeLib.GetHourMinSecTime(TimeLib.getDayResidueSecond()),
  );

/**
 * The second pass with daily tasks. Replacing getModel is enough, because the base class takes its
 * round, pictures, tasks and red dots from there.
 */
export class WarOrder2View extends WarOrderView {
  override getModel() {
    return ModelManager.WarOrder2Model;
  }
}
