/*
 * Shows the tasks and packs of one chosen day, the row of chests and a hint on what to do next.
 * The model holds the progress; the window keeps just the chosen day and tab, the order of the
 * packs and the number of chests already shown as opened. Events from the model redraw the parts
 * they concern, and choosing a day or tab redraws what depends on it. The second week swaps the
 * model, the heading and the look.
 */
import { StringUtil } from "#core";
import {
  ActivityType,
  BindManager,
  byUrgency,
  DynamicConfigData,
  fillPacks,
  goToTask,
  ItemTips,
  ModelManager,
  ModuleUtil,
  PlayerFigure,
  RedManager,
  RollTips,
  showFigure,
  TaskConfiger,
  TaskState,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import { DAYS } from "./SevenDayTaskModel";

/** Of the chests, from first to last. */
const METALS = ["wood", "wood", "copper", "copper", "silver", "silver", "gold"] as const;
const MASTER = "Spine/role/xianweng";
const REWARD_POPUP = "AwardShowView";
const [BAR_SECONDS, CHEST_INTERVAL] = [0.4, 0.25];
/**
 * The values serve as the index in the tab list and as the page of `giftCtrl`, so their order
 * matters.
 */
enum Tab {
  Tasks,
  Packs,
}

/** Tasks give points that open the chests. */
export class SevenDayTaskView extends windowOf("SevenDayTask/SevenDayTaskView") {
  protected readonly type: ActivityType = ActivityType.SevenDayTask;
  protected override backgroundPath = "Bg/SevenDayTask.jpg";
  protected readonly season: "morning" | "evening" = "morning";
  private selectDay = 1;
  private selectTab = Tab.Tasks;
  /** Already shown as opened. */
  private openChests = 0;
  /** By day. Their order doesn't change while the window is open. */
  private packs = new Map<number, Tables["t_ActivityGift"][number][number][]>();

  protected get model() {
    return ModelManager.SevenDayTaskModel;
  }

  protected get heading() {
    return DynamicConfigData.Desc.sevenDay_title;
  }

  override _initUI() {
    const { model, ui } = this;
    // Updates `curDay`, from which `openDays` below picks the first day to show.
    model.getTaskLeftTime();
    this.packs = model.getGifts();
    this.selectDay = model.openDays;
    ui.bgLoader.url = this.backgroundPath;
    this.setPages({ season: this.season });
    ui.plaque.text = this.heading;
    ui.progress.max = this.full;
    // Set without animation; later changes of the points move the bar gradually.
    ui.progress.value = Math.min(model.taskData?.point ?? 0, this.full);
    // Chests opened before this visit shouldn't jump.
    this.openChests = model.taskData?.reward?.length ?? 0;
    showFigure(ui.master, MASTER, 1);
    PlayerFigure.addOwnBody(ui.pupil).setScale(-1, 1);
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_onekey.addClickListener(() => model.reqTaskReward());
    ui.taskList.setArrow({ bottomArrowp: ui.more });
    this.drawTabs();
    this.SevenDayTaskView_update();
    this.SevenDayGiftView_update();
    // Repeated every second, so the text stays right while the window is open.
    this.schedule(() => this.showTime(), 1);
  }

  override get eventType() {
    return this.type;
  }

  /** Until it closes, the reward popup hides the chests. */
  view_close(_event: string, name: string) {
    if (name !== REWARD_POPUP) return;
    const chests = this.ui.pointList.getRows();
    const opened = this.model.taskData?.reward?.length ?? 0;
    // With 2 chests shown and 4 opened, those at index 2 and 3 jump, after 0 and 0.25 seconds.
    // This counts on chests being opened from the first onward.
    for (const [i, chest] of chests.slice(this.openChests, opened).entries())
      this.scheduleOnce(() => chest.play("jump"), CHEST_INTERVAL * i);
    this.openChests = opened;
  }

  SevenDayTaskView_update() {
    // After the end the last state stays visible, as there is nothing to draw from.
    if (!this.model.taskData) return;
    this.showTime();
    this.drawDays();
    this.drawTasks();
    this.drawPoints();
  }

  private showTime() {
    this.ui.txt_time.text = DynamicConfigData.Desc.sevenDay_pass3 + this.model.getTaskLeftTime();
  }

  SevenDayGiftView_update() {
    // The order is the one from opening, but the times bought are read afresh, so a pack that
    // sells out changes in place.
    fillPacks(this.ui.giftList, this.packs.get(this.selectDay) ?? [], (id) => this.model.getGiftBuyTimes(id));
  }

  /**
   * The dots on the days belong to the chosen tab, so they must be registered again when it
   * changes.
   */
  private redKey(day: number) {
    return `V_ACTIVITY_${this.type}_${this.selectTab === Tab.Tasks ? "Task" : "Gift"}_${day}` as const;
  }

  /**
   * Also runs when another day is chosen, because the dots on the tabs are those of the chosen
   * day.
   */
  private drawTabs() {
    const { Seven_Day_Title0, Seven_Day_Title1 } = DynamicConfigData.Desc;
    const titles = SDKUtil.isIosReview() ? [Seven_Day_Title0] : [Seven_Day_Title0, Seven_Day_Title1];
    const { tabList } = this.ui;
    tabList.fill(titles, (tab, title, index) => {
      tab.ui.titleUp.text = tab.ui.titleDown.text = title;
      const what = index === Tab.Tasks ? "Task" : "Gift";
      RedManager.register(`V_ACTIVITY_${this.type}_${what}_${this.selectDay}`, tab.ui.img_red);
      tab.addClickListener(() => {
        this.selectTab = index;
        this.setPages({ giftCtrl: index });
        this.drawDays();
      });
    });
    tabList.selectedIndex = this.selectTab;
    this.setPages({ giftCtrl: this.selectTab });
  }

  private drawDays() {
    const { model } = this;
    const { Desc } = DynamicConfigData;
    const names = [
      Desc.sevenDay_day1,
      Desc.sevenDay_day2,
      Desc.sevenDay_day3,
      Desc.sevenDay_day4,
      Desc.sevenDay_day5,
      Desc.sevenDay_day6,
      Desc.sevenDay_day7,
    ];
    const { dayList } = this.ui;
    dayList.fill(names, (tab, name, i) => {
      const day = i + 1;
      const tasks = Object.values(model.tasks[day] ?? {});
      tab.ui.title1.text = tab.ui.title2.text = name;
      // `every` is true for an empty list, so a day without tasks appears finished.
      tab.ui.finish.visible = tasks.every((task) => model.records.stateOf(task) === TaskState.Claimed);
      tab.setPages({ c2: model.curDay < day ? "locked" : "open" });
      RedManager.register(this.redKey(day), tab.ui.img_red);
      tab.addClickListener(() => this.choose(day));
    });
    dayList.selectedIndex = this.selectDay - 1;
  }

  private choose(day: number) {
    if (day > Math.min(this.model.curDay, DAYS)) {
      // Puts the selection back on the day whose tasks are still shown.
      this.ui.dayList.selectedIndex = this.selectDay - 1;
      RollTips.show(DynamicConfigData.Desc.Seven_Day_Tips1);
      return;
    }
    // Has to change before the redraws below, which all read it.
    this.selectDay = day;
    this.drawTabs();
    this.drawTasks();
    this.SevenDayGiftView_update();
    // Otherwise the new day's list could start where the last one was scrolled to.
    this.ui.taskList.scrollPane?.scrollTop();
    this.ui.giftList.scrollPane?.scrollTop();
  }

  private drawTasks() {
    const { records, tasks } = this.model;
    // Looks at all days, not just the chosen one, because a claim isn't limited to it.
    const isAnyReady = Object.values(tasks).some((day) => day && records.hasReady(Object.values(day)));
    this.ui.btn_onekey.grayed = !isAnyReady;
    // `Object.values` returns a new array, so sorting leaves the table as it is. Tasks of equal
    // urgency keep a fixed order by id.
    const rows = Object.values(tasks[this.selectDay] ?? {}).sort(
      (a, b) => byUrgency(records.stateOf(a), records.stateOf(b)) || a.recordId - b.recordId,
    );
    this.ui.taskList.fill(rows, (row, task) =>
      BindManager.bindTaskRow(row).setData({
        task,
        records,
        text: TaskConfiger.getTaskDesc(task, task.desc),
        claim: () => this.model.reqTaskReward(),
        go: () => this.go(task),
      }),
    );
  }

  private go(task: Tables["t_SevenTask"][number]) {
    // Checked before closing, so that the window stays open if the target isn't available.
    if (!ModuleUtil.moduleOpen(task.windowId)) return;
    this.closeView();
    goToTask(task);
  }

  private get full() {
    // Relies on the table's last chest being the one with the most points.
    return this.model.stages.at(-1)?.num ?? 0;
  }

  private drawPoints() {
    const { model, ui } = this;
    const { point = 0, reward = [] } = model.taskData ?? {};
    // Extra points are cut off: 150 of 140 fills the bar and no more.
    ui.progress.tweenValue(Math.min(point, this.full), BAR_SECONDS);
    ui.progress.ui.title.visible = point >= this.full;
    ui.pointList.fill(model.stages, (chest, { num, reward: prizes }, i) => {
      const isOpen = reward.includes(num);
      // At 45 points, an unopened chest at 40 is "ready" and one at 60 is "shut"; an opened one is
      // "open" whatever the points.
      const state = isOpen ? "open" : num <= point ? "ready" : "shut";
      chest.setPages({ c1: state });
      chest.ui.icon.url = `ui://SevenDayTask/weekChest_${METALS[i]}_${state}`;
      chest.ui.txt_num.text = String(num);
      // Only a ready chest sends a request; the others show their first prize. The state is that
      // of this drawing, and each update sets it anew.
      chest.addClickListener(() =>
        state === "ready" ? model.reqPointReward() : ItemTips.show(prizes[0], chest),
      );
    });
    ui.task_desc.text = this.masterSays(point, reward);
  }

  /** What to do next. */
  private masterSays(point: number, opened: readonly number[]) {
    const { Desc } = DynamicConfigData;
    // The first chest not yet opened, even if later ones are ready too.
    const index = this.model.stages.findIndex(({ num }) => !opened.includes(num));
    if (index < 0) return Desc.sevenDay_all;
    const names = [Desc.sevenDay_chest1, Desc.sevenDay_chest2, Desc.sevenDay_chest3, Desc.sevenDay_chest4];
    // Two chests share a name, as they share a metal: index 0 and 1 give the first, 6 gives the
    // fourth.
    const name = names[Math.floor(index / 2)];
    // For a chest at 60 with 45 points, 15 are missing; at 0 or less it can be opened.
    const missing = this.model.stages[index].num - point;
    return missing > 0
      ? StringUtil.format(Desc.SevenDay_desc, missing, name)
      : StringUtil.format(Desc.sevenDay_ready, name);
  }
}

/**
 * The drawing code of the first week reads these members, so replacing them is enough to show the
 * other event.
 */
export class SecondWeekTaskView extends SevenDayTaskView {
  protected override readonly type = ActivityType.SecondWeekTask;
  protected override backgroundPath = "Bg/SecondWeekTask.jpg";
  protected override readonly season = "evening";

  protected override get model() {
    return ModelManager.SecondWeekTaskModel;
  }

  protected override get heading() {
    return DynamicConfigData.Desc.secondWeek_title;
  }
}
