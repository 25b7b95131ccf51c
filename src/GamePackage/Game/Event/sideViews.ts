// The windows beside an event: its tasks, its packs, and how often its prizes come.
import { LayerDepth, StringUtil } from "#core";
import type { Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import { TaskState } from "../Types/TaskRecord";
import type { TaskRecords } from "../Types/TaskRecords";
import { fitPart, heightOfRows } from "../UI/fitting";
import { ItemCell } from "../UI/Global/ItemCell";
import { atOnce } from "../UI/lists";
import { MoneyUtil } from "../Utils/MoneyUtil";
import { eventWindowOf } from "./BaseActView";

/** A row of a task table. */
export interface EventTask {
  recordId: number;
  count: number;
  /** With "%s" for the count. */
  name: string;
  reward: readonly ResEntry[];
  sort: number;
}

const URGENCY = { [TaskState.Ready]: 0, [TaskState.Open]: 1, [TaskState.Claimed]: 2 };

/** What can be claimed first, what is claimed last. */
export const sortTasks = <Task extends EventTask>(tasks: readonly Task[], records: TaskRecords) =>
  tasks.toSorted((a, b) => URGENCY[records.stateOf(a)] - URGENCY[records.stateOf(b)] || a.sort - b.sort);

/** Tasks that pay what an event is played with. */
export abstract class EventTasksView extends eventWindowOf("ActTreasure/ActTreasureTaskView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected banner = "UI/ActTreasure/banner_2.png";

  protected abstract get records(): TaskRecords;
  protected abstract tasks(): readonly EventTask[];
  /** Claims all that is finished. */
  protected abstract claim(): void;

  override _initUI() {
    const { head, list_task, more } = this.ui.win.ui;
    head.ui.loader_title.url = this.banner;
    list_task.setArrow({ bottomArrowp: more });
    this.showTimeLeft(head.ui.lbl_time);
    this.refreshTask();
  }

  refreshTask() {
    const { records } = this;
    this.ui.win.ui.list_task.fill(sortTasks(this.tasks(), records), (row, task) =>
      BindManager.bindTaskRow(row).setData({
        task,
        records,
        words: StringUtil.format(task.name, task.count),
        claim: () => this.claim(),
      }),
    );
  }
}

/** A pack of an event: free, for things, or for money. */
export interface EventPack {
  id: number;
  name: string;
  price: number;
  newPrice?: number;
  cost?: readonly ResEntry[];
  limit: number;
  reward: readonly ResEntry[];
  /** The card that a free one asks for. */
  privilege?: number;
  showName1?: string;
}

export const isFreePack = ({ price, cost = [] }: EventPack) => price === 0 && cost.length === 0;

/** It is free for those who hold a card that this player lacks. */
export const lacksCard = ({ privilege = 0 }: EventPack) =>
  privilege > 0 && !ModelManager.PrivilegeModel.hasBuy(privilege);

/** `take` is the tap on one that is free. */
export function drawPack(
  row: Part<"UIPublic/EventPack">,
  pack: EventPack,
  left: number,
  { buy, take = buy }: { buy(): void; take?(): void },
) {
  const { btn_buy, btn_free, btn_cost, btn_buyed, list_item, txt_name, txt_times } = row.ui;
  const price = pack.cost?.[0];
  txt_name.text = pack.name;
  txt_times.text = `${left}/${pack.limit}`;
  ItemCell.fill(list_item, pack.reward);
  row.turn({
    buyCtrl: left > 0 ? "left" : "soldOut",
    typeCtrl: pack.price > 0 ? "paid" : price ? "things" : "free",
  });
  btn_buy.text = MoneyUtil.labelOf(pack);
  if (price) BindManager.bindCostItem(btn_cost.ui.cost).setData(price.type, price.code, price.amount, true);
  btn_free.ui.img_red.visible = !lacksCard(pack);
  btn_free.addClickListener(take);
  for (const button of [btn_buy, btn_cost, btn_buyed]) button.addClickListener(buy);
}

/** Packs of an event, those with purchases left first. */
export abstract class EventPacksView extends eventWindowOf("ActTreasure/ActTreasureGiftView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected banner = "UI/ActTreasure/banner_1.png";

  protected abstract packs(): readonly EventPack[];
  protected abstract timesBought(id: number): number;

  override _initUI() {
    const { head, list_gift, more, txt_time2 } = this.ui.win.ui;
    head.ui.loader_title.url = this.banner;
    list_gift.setArrow({ bottomArrowp: more });
    txt_time2.visible = !MoneyUtil.needChangeMoney();
    this.showTimeLeft(head.ui.lbl_time);
    this.refreshGifts();
  }

  refreshGifts() {
    this.ui.win.ui.list_gift.fill(this.packs(), (row, pack) => {
      const left = Math.max(0, pack.limit - this.timesBought(pack.id));
      drawPack(row, pack, left, {
        buy: () => this.buy(pack, left),
        take: () => this.take(pack, left),
      });
    });
  }

  protected buy(pack: EventPack, left: number) {
    const { name, showName1 = name } = pack;
    ModelManager.GiftModel.buy({ ...pack, activityType: this.shownType, showName1 }, left);
  }

  /** A free one. */
  protected take(pack: EventPack, left: number) {
    this.buy(pack, left);
  }
}

/** A group of prizes as the player is told of it. */
export interface Odds {
  name: string;
  /** In percent, as text. */
  share: string;
  rewards: readonly ResEntry[];
}

/** Prizes beside each other in a group. */
const PER_LINE = 5;

/** How often prizes come. */
export abstract class EventOddsView extends eventWindowOf("ActTreasure/ActTreasureRateView") {
  override _rootDepth = LayerDepth.PopWindow;

  protected abstract odds(): readonly Odds[];

  /** Below the list. */
  protected get note() {
    return DynamicConfigData.Desc.eventParts_certain;
  }

  override _initUI() {
    const { ActTreasure_desc1 } = DynamicConfigData.Desc;
    const { loader_bg, list_reward, txt_certain } = this.ui.win.ui;
    loader_bg.url = "UI/ActTreasure/bg2.png";
    txt_certain.text = this.note;
    atOnce(list_reward).fill(this.odds(), (row, { name, share, rewards }, index) => {
      row.turn({ c1: index === 0 ? "grand" : "common" });
      row.ui.txt_name.text = name;
      row.ui.txt_rate.text = StringUtil.format(ActTreasure_desc1, share);
      ItemCell.fill(atOnce(row.ui.list_item), rewards);
      fitPart(row, row.ui.list_item, heightOfRows(row.ui.list_item, PER_LINE, rewards.length));
    });
    list_reward.ensureBoundsCorrect();
    const { contentHeight = list_reward.height } = list_reward.scrollPane ?? {};
    fitPart(this.ui.win, list_reward, Math.min(list_reward.height, contentHeight));
  }
}

/** The chance of a single thing, both in words. */
export interface OddsRow {
  itemName: string;
  odds: string;
}

/** The list of a window that tells the chances of single things. */
export class OddsWin {
  constructor(
    private target: { getData(): readonly OddsRow[] } | undefined,
    private view: Part<"UIPublic/OddsTable"> | undefined,
  ) {}

  initVm() {
    if (this.view) this.view.ui.list_odds.isAsyncInit = false;
  }

  refreshList() {
    this.view?.ui.list_odds.fill(this.target?.getData(), (row, { itemName, odds }) => {
      row.ui.txt_item_name.text = itemName;
      row.ui.txt_odds.text = odds;
    });
  }

  exit() {
    this.target = this.view = undefined;
  }
}
