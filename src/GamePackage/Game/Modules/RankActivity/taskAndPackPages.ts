/*
 * Shows a race's tasks and its packs on two tab pages. Neither page keeps a state of its own: each
 * reads everything from `RankActivityModel` whenever it draws. The handlers for the model's events
 * do the drawing, and `_initUI` calls them directly for the first time.
 */
import { StringUtil } from "#core";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  fillPacks,
  goToTask,
  ItemCell,
  ModelManager,
  MoneyUtil,
  RedManager,
  sortPacks,
  TaskConfiger,
  tabPageOf,
} from "#game";
import { activityTypeOf, isBetweenRaces, type RaceArgs } from "./raceInfo";

const { FishGameRank, FishGameGift } = ActivityType;

/** When all tasks of a round are done, the round's own reward can be claimed, which starts the next round, if any. */
export class RankTaskView extends tabPageOf("RankActivity/RankTaskView") {
  declare _args: RaceArgs;
  private readonly model = ModelManager.RankActivityModel;

  private get type() {
    return activityTypeOf(this._args);
  }

  override _initUI() {
    const { roundReward, taskList, more } = this.ui;
    const { btn_getRoundReward } = roundReward.ui;
    taskList.setArrow({ bottomArrowp: more });
    RedManager.register(`RoundReward_${this.type}`, btn_getRoundReward.ui.img_red);
    btn_getRoundReward.addClickListener(() => this.model.reqGetRoundReward(this.type));
    this.RankTaskView_update();
  }

  RankTaskView_update() {
    const { model, type, ui } = this;
    // `roundOf` falls back to 1, so without this check the tasks of round 1 would be listed
    // although no round has been received.
    const tasks = model.getTaskData(type)?.round ? model.tasksOf(type) : [];
    this.drawRound();
    this.drawEmpty(tasks.length === 0);
    const records = model.recordsOf(type);
    // The rows get the same `records` that decide their order, so position and state agree.
    ui.taskList.fill(records.inOrder(tasks), (row, task) =>
      BindManager.bindTaskRow(row).setData({
        task,
        records,
        text: TaskConfiger.getTaskDesc(task, task.name),
        claim: () => model.reqGetReward(type),
        go: () => goToTask(task),
      }),
    );
  }

  private drawRound() {
    const { model, type } = this;
    const { roundReward } = this.ui;
    const round = StringUtil.format(DynamicConfigData.Desc.race_round, model.roundOf(type));
    // In round 2 of 3, the text ends in "/ 3". Without data it shows round 1, even while the list
    // below is empty.
    roundReward.ui.txt_round.text = `${round} / ${model.getRounds(type)}`;
    ItemCell.fill(roundReward.ui.list_roundReward, model.roundRewardOf(type));
    // The state's value serves directly as the page, so the control's pages have to match the
    // values of `TaskState`.
    roundReward.setPages({ statusCtrl: model.roundStateOf(type) });
  }

  /** The fishing contest only has tasks at weekends. */
  private drawEmpty(isEmpty: boolean) {
    const { txt_noData } = this.ui;
    const isFishing = this.type === FishGameRank;
    const { Rank_desc5, race_noTasks } = DynamicConfigData.Desc;
    txt_noData.visible = isEmpty;
    txt_noData.text = isFishing ? Rank_desc5 : race_noTasks;
    // The weekend page needs all three: the fishing contest, an empty list and a window opened by
    // type alone, without an activity.
    this.setPages({ weekenCtrl: isFishing && isEmpty && !this._args.actData ? "yes" : "no" });
  }
}

export class RankGiftView extends tabPageOf("RankActivity/RankGiftView") {
  declare _args: RaceArgs;
  private readonly model = ModelManager.RankActivityModel;

  private get type() {
    const type = activityTypeOf(this._args);
    // Between contests the packs and their purchase counts are kept under `FishGameGift`. As a
    // getter this is decided anew at each drawing, so the page follows when a contest starts.
    return isBetweenRaces(type) ? FishGameGift : type;
  }

  override _initUI() {
    const { list_gift, more, txt_time2 } = this.ui;
    list_gift.setArrow({ bottomArrowp: more });
    txt_time2.visible = !MoneyUtil.needChangeMoney();
    this.ChapterGiftView_update();
  }

  /**
   * The event names no activity type, so the page redraws after an update of any activity, not
   * just its own.
   */
  ChapterGiftView_update() {
    const { model, type } = this;
    // Sorting and filling share this function, so a pack's position and its displayed count come
    // from the same number.
    const timesBought = (id: number) => model.getGiftBuyTimes(type, id);
    fillPacks(this.ui.list_gift, sortPacks(model.packsOf(type), timesBought), timesBought);
  }
}
