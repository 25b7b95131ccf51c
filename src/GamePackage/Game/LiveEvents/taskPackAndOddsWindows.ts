/*
 * Provides the abstract pop-up windows of an event for its tasks, its packs and its prize odds,
 * plus a small controller for a plain odds table. Each window sets up its fixed parts in _initUI
 * and fills its lists with what the abstract members of a subclass return. The task and pack
 * windows can be refreshed later, when they read that data anew; the odds window is filled once.
 * Heights are fitted after the filling, since they depend on the rows.
 */
import { LayerDepth, StringUtil } from "#core";
import type { Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RecordType } from "../../Configs/GameDefType/RecordType";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import type { TaskProgress } from "../Types/TaskProgress";
import { TaskState } from "../Types/TaskRecord";
import { fitWindowToList, heightOfRows, resizeToFitPart } from "../UI/fitHeightToContent";
import { ItemCell } from "../UI/Global/ItemCell";
import { withSyncInit } from "../UI/lists";
import { RollTips } from "../UI/RollTips";
import { MoneyUtil } from "../Utils/MoneyUtil";
import { eventWindowOf } from "./BaseActView";
import { type EventPack, purchasesLeft, showEventPack, showPackPicture } from "./eventPacks";

/** From `t_ActivityTask` or `t_DunhuangTaskConfig`. */
export interface EventTask {
  recordId: number;
  recordType: number;
  count: number;
  /** With "%s" for the count. */
  name: string;
  reward: readonly ResEntry[];
  sort: number;
}

/** Between a task's rewards and its text, in UI units. */
const GAP = 16;

/** The tasks reward items that the player needs to take part in the event. */
export abstract class EventTasksView extends eventWindowOf("ActTreasure/ActTreasureTaskView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override backgroundPath = "UI/ActTreasure/banner_2.png";

  /**
   * Order, progress and state of the tasks are all asked of this object while drawing; the window
   * keeps no copy.
   */
  protected abstract get records(): TaskProgress;
  protected abstract tasks(): readonly EventTask[];
  /** The rewards of all finished tasks. */
  protected abstract claim(): void;

  override _initUI() {
    const { board, lbl_time, list_task, more } = this.ui.win.ui;
    board.ui.loader_title.url = this.backgroundPath;
    list_task.setArrow({ bottomArrowp: more });
    this.showTimeLeft(lbl_time);
    this.refreshTask();
  }

  /**
   * Splits the tasks in two: those for logging in become stamps on the card, in the order of
   * tasks(), and the others become rows in the order that the records give them.
   */
  refreshTask() {
    const isLogin = ({ recordType }: EventTask) => recordType === RecordType.DayLogin;
    const { card, list_task } = this.ui.win.ui;
    const tasks = this.tasks();
    list_task.fill(this.records.inOrder(tasks.filter((task) => !isLogin(task))), (row, task) =>
      this.drawTask(row, task),
    );
    fitWindowToList(list_task);
    card.ui.list_day.fill(tasks.filter(isLogin), (stamp, task) => this.drawReward(stamp, task));
  }

  private drawTask(row: Part<"ActTreasure/TaskSlip">, task: EventTask) {
    const { list_reward, progressBar, txt_count, txt_name } = row.ui;
    const done = this.records.doneOf(task);
    // Comes first because it fills list_reward, whose width decides where the text and the bar
    // begin.
    this.drawReward(row, task);
    list_reward.resizeToFit();
    const left = list_reward.x + list_reward.width + GAP;
    // Moves the left edge and keeps the right one. With left = 200, a part at x 180 that is 300
    // wide becomes 280 wide at x 200 and still ends at 480. The width has to be set first, as it
    // needs the old x.
    for (const part of [txt_name, progressBar]) {
      part.width += part.x - left;
      part.x = left;
    }
    txt_count.text = `${done}/${task.count}`;
    progressBar.max = task.count;
    progressBar.value = done;
  }

  /**
   * Serves both the task rows and the login stamps. The state is read once, so the click listener
   * acts on the state at drawing time until the next refresh.
   */
  private drawReward(row: Part<"ActTreasure/TaskSlip" | "ActTreasure/LoginStamp">, task: EventTask) {
    const { list_reward, txt_name } = row.ui;
    const state = this.records.stateOf(task);
    const isReady = state === TaskState.Ready;
    row.setPages({ state });
    txt_name.text = StringUtil.format(task.name, task.count);
    ItemCell.fill(list_reward, task.reward);
    for (const cell of list_reward.getRows())
      BindManager.bindItemCell(cell.ui.itemCell).setClickable(!isReady);
    // Whichever finished task is tapped, claim() takes the rewards of all of them, so no task is
    // passed on. States other than Ready and Open ignore the tap.
    row.addClickListener(() => {
      if (isReady) this.claim();
      else if (state === TaskState.Open) RollTips.show(DynamicConfigData.Desc.common_nofinish);
    });
  }
}

export abstract class EventPacksView extends eventWindowOf("ActTreasure/ActTreasureGiftView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected banner = "UI/ActTreasure/banner_1.png";

  protected abstract packs(): readonly EventPack[];
  protected abstract timesBought(id: number): number;

  override _initUI() {
    const { frame, lbl_time, list_gift, more, txt_time2 } = this.ui.win.ui;
    frame.icon = this.banner;
    list_gift.setArrow({ bottomArrowp: more });
    txt_time2.visible = !MoneyUtil.needChangeMoney();
    this.showTimeLeft(lbl_time);
    this.refreshGifts();
    // Done here and not in refreshGifts, so the window keeps this height when the packs are drawn
    // again.
    fitWindowToList(list_gift);
  }

  /**
   * Both callbacks of a row capture the number of purchases left at this moment, so this has to
   * run again whenever the counts change.
   */
  refreshGifts() {
    this.ui.win.ui.list_gift.fill(this.packs(), (row, pack, index) => {
      const left = purchasesLeft(pack, (id) => this.timesBought(id));
      row.setPages({ ground: "board" });
      showEventPack(row, pack, left, {
        buy: () => this.buy(pack, left),
        take: () => this.take(pack, left),
      });
      showPackPicture(row, pack, index === 0);
    });
  }

  /**
   * activityType and showName1 come after the spread and so replace those of the pack; showName1
   * falls back to the name if the pack has none.
   */
  protected buy(pack: EventPack, left: number) {
    const { name, showName1 = name } = pack;
    ModelManager.GiftModel.buy({ ...pack, activityType: this.shownType, showName1 }, left);
  }

  /**
   * Takes the same way as a purchase unless a subclass overrides it.
   */
  protected take(pack: EventPack, left: number) {
    this.buy(pack, left);
  }
}

export interface PrizeOdds {
  name: string;
  /** Percent, as text. Depending on the event, for all `rewards` together or for each one. */
  chance: string;
  rewards: readonly ResEntry[];
}

const MAX_PER_LINE = 6;
/**
 * Width that one prize takes up in its group, in UI units.
 */
const CELL_PITCH = 88;
/** Of a group's name and chance. */
const MIN_GROUP_WIDTH = 176;

/**
 * The first group is drawn as the grand one at its designed width, so odds() has to return it
 * first. The others are only as wide as their prizes need.
 */
export abstract class EventOddsView extends eventWindowOf("ActTreasure/ActTreasureRateView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected abstract readonly place: {
    /** Of the event's main window. */
    background: string;
    /** The y from which the background is visible. */
    top: number;
    /** By how much the list is higher than designed. */
    lift?: number;
    /** Height of the part below the list. */
    foreground: number;
    /** Below each prize. */
    ground: "flat" | "pad" | "shell" | "cloud";
    maxPerLine?: number;
  };

  protected abstract odds(): readonly PrizeOdds[];

  /** Below the list. */
  protected get note() {
    return DynamicConfigData.Desc.eventParts_certain;
  }

  override _initUI() {
    const { ActTreasure_desc1 } = DynamicConfigData.Desc;
    const { frame, list_reward, strip, txt_certain } = this.ui.win.ui;
    const { loader_bg } = frame.ui.view.ui;
    const { background, top, lift = 0, foreground, ground, maxPerLine = MAX_PER_LINE } = this.place;
    loader_bg.url = background;
    // Shifts the picture up, so that its part from y = top onwards begins at the view's upper
    // edge.
    loader_bg.y = -top;
    for (const part of [list_reward, strip, txt_certain]) part.y -= lift;
    txt_certain.text = this.note;
    withSyncInit(list_reward).fill(this.odds(), (row, { name, chance, rewards }, index) => {
      // Spreads the prizes evenly: 7 at up to 6 per line need 2 lines, and so 4 per line, giving 4
      // + 3 instead of 6 + 1. The minimum of one line avoids dividing 0 by 0 for an empty group.
      const lines = Math.max(1, Math.ceil(rewards.length / maxPerLine));
      const perLine = Math.ceil(rewards.length / lines);
      const isGrand = index === 0;
      row.setPages({ c1: isGrand ? "grand" : "common" });
      // Four per line give 352; a single prize would give 88 and is raised to 176 to leave room
      // for the texts.
      row.width = isGrand ? row.sourceWidth : Math.max(MIN_GROUP_WIDTH, perLine * CELL_PITCH);
      row.ui.txt_name.text = name;
      row.ui.txt_rate.text = StringUtil.format(ActTreasure_desc1, chance);
      ItemCell.fill(withSyncInit(row.ui.list_item), rewards);
      for (const cell of row.ui.list_item.getRows()) cell.setPages({ ground });
      resizeToFitPart(row, row.ui.list_item, heightOfRows(row.ui.list_item, perLine, rewards.length));
    });
    // The rows have just changed size, so the list must be laid out before its content height is
    // read.
    list_reward.ensureBoundsCorrect();
    const { contentHeight = list_reward.height } = list_reward.scrollPane ?? {};
    // Short content shrinks the window, but the list's present height is the limit: with a height
    // of 600 and a foreground of 50, content of 400 gives 450 and content of 580 gives 600.
    resizeToFitPart(this.ui.win, list_reward, Math.min(list_reward.height, contentHeight + foreground));
  }
}

export interface OddsRow {
  itemName: string;
  odds: string;
  prize: ResEntry;
}

/**
 * Fills a part it is given from any object with getData(). After exit() both references are gone,
 * and a late refreshList does nothing.
 */
export class OddsWin {
  constructor(
    private target: { getData(): readonly OddsRow[] } | undefined,
    private view: Part<"UIPublic/OddsTable"> | undefined,
  ) {}

  initVm() {
    if (!this.view) return;
    const { list_odds, more } = this.view.ui;
    list_odds.setArrow({ bottomArrowp: more });
  }

  refreshList() {
    this.view?.ui.list_odds.fill(this.target?.getData(), (row, { itemName, odds, prize }) => {
      row.ui.txt_item_name.text = itemName;
      row.ui.txt_odds.text = odds;
      BindManager.bindItemCell(row.ui.itemCell).setEntry(prize);
    });
  }

  exit() {
    this.target = this.view = undefined;
  }
}
