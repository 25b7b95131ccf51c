/*
 * Shows a road of chapter milestones together with a list of tasks or of gift packs. The window
 * chooses the tabs and the first page, and both tab pages draw their own road through showRoad,
 * which also keeps the remaining time up to date. How far the player has come is read from
 * ChapterModel.ChapterMaxId whenever the road is drawn, so chapter_up has to draw it again.
 */
import {
  BindManager,
  DynamicConfigData,
  fillPacks,
  goToTask,
  ModelManager,
  ModuleId,
  PlayerFigure,
  RecordType,
  RedManager,
  sortPacks,
  type TabArgs,
  TaskConfiger,
  tabbedWindowOf,
  tabPageOf,
  type Window,
} from "#game";
import { SDKUtil } from "#login";
import type { Part } from "#uikit";

const TABS = [
  { page: "ChapterTaskView", red: "V_ACTIVITY_16_TASK", title: "ChapterActivity_tab0" },
  { page: "ChapterGiftView", red: "V_ACTIVITY_16_Gift", title: "ChapterActivity_tab1" },
] as const;

/**
 * Object.values returns a new array, so sorting it in place leaves the configuration table as it
 * is.
 */
const milestones = () =>
  Object.values(DynamicConfigData.t_ChapterActivity).sort((one, other) => one.sort - other.sort);

export class ChapterActivityView extends tabbedWindowOf("ChapterActivity/ChapterActivityView") {
  declare _args: TabArgs;

  override init(args: TabArgs) {
    args.viewData = SDKUtil.isIosReview() ? TABS.slice(0, 1) : TABS;
    args.page = TABS[0].page;
  }

  override _initFinish() {
    RedManager.checkDayRed("V_ACTIVITY_16_DAY", true);
  }

  override get eventType() {
    return ModelManager.ChapterActivityModel.type;
  }
}

function showRoad(page: Window, road: Part<"ChapterActivity/ChapterRoad">) {
  const { ui } = road;
  const showTime = () => {
    ui.txt_time.text = ModelManager.ChapterActivityModel.getLeftTime();
  };
  ui.bg.url = "UI/ChapterActivity/road.png";
  PlayerFigure.addOwnBody(ui.figure);
  showPassed(road);
  page.schedule(showTime, 1);
  // Fills in the time at once instead of leaving that to the timer's first tick.
  showTime();
}

function showPassed({ ui }: Part<"ChapterActivity/ChapterRoad">) {
  const { ChapterMaxId } = ModelManager.ChapterModel;
  const rows = milestones();
  const passed = rows.filter(({ count }) => count <= ChapterMaxId).length;
  ui.list_stone.fill(rows, (stone, { count }) => {
    stone.ui.title.text = String(count);
    stone.setPages({ state: count <= ChapterMaxId ? "passed" : "ahead" });
  });
  // Places the figure in the middle of the last passed stone's share of the list. With 5 rows, a
  // width of 500 and 3 passed stones that is 100 * 2.5 = 250 from the list's left edge. Without a
  // passed stone, Math.max keeps it at the first one. This needs counts that rise with the sort
  // order.
  ui.figure.x = ui.list_stone.x + (ui.list_stone.width / rows.length) * (Math.max(1, passed) - 0.5);
}

export class ChapterTaskView extends tabPageOf("ChapterActivity/ChapterTaskView") {
  private readonly model = ModelManager.ChapterActivityModel;

  override _initUI() {
    const { road, taskList, more } = this.ui;
    taskList.setArrow({ bottomArrowp: more });
    showRoad(this, road);
    this.ChapterTaskView_update();
  }

  chapter_up() {
    showPassed(this.ui.road);
    this.ChapterTaskView_update();
  }

  ChapterTaskView_update() {
    const { records } = this.model;
    this.ui.taskList.fill(records.inOrder(milestones()), (row, task) =>
      BindManager.bindTaskRow(row).setData({
        task,
        records,
        text: TaskConfiger.getTaskDesc(task, task.desc),
        claim: () => this.model.reqGettReward(),
        go: () => goToTask({ windowId: ModuleId.mainWindow.id, recordType: RecordType.ChapterPass, p1: 0 }),
      }),
    );
  }
}

export class ChapterGiftView extends tabPageOf("ChapterActivity/ChapterGiftView") {
  private readonly model = ModelManager.ChapterActivityModel;

  override _initUI() {
    showRoad(this, this.ui.road);
    this.ChapterGiftView_update();
  }

  chapter_up() {
    showPassed(this.ui.road);
  }

  ChapterGiftView_update() {
    const timesBought = (id: number) => this.model.getGiftBuyTimes(id);
    fillPacks(this.ui.giftList, sortPacks(this.model.packs, timesBought), timesBought);
  }
}
