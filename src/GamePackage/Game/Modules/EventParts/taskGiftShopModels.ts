// Models of the tasks, packs and shops that accompany a draw event or a festival.
import {
  ActTaskModel,
  DynamicConfigData,
  type EventPack,
  type EventTask,
  isFreePack,
  ModelManager,
  type ResEntry,
  TaskState,
} from "#game";
import { RPCReq } from "#net";

type TaskRow = Tables["t_ActivityTask"][number] & EventTask;

/** Settings from the server. */
interface Content {
  activeBg?: string;
  titleSrc?: string;
  bannerSrc?: string;
  /** Of tasks. They replace those in the data table. */
  rewards?: { id: number; reward: ResEntry[] }[];
  gifts?: EventPack[];
  datas?: ShopArticle[];
  shopName?: string;
}

/**
 * Gives access to the server's settings for an event. The pictures fall back to a name chosen by
 * the caller.
 */
abstract class ListModel extends ActTaskModel {
  getContent() {
    // The empty object lets callers read settings when there is no content: each one is then
    // undefined and its default applies.
    return (this.getShowContent() ?? {}) as Content;
  }

  private picture(name: "activeBg" | "titleSrc" | "bannerSrc", byDefault: string) {
    return this.getContent()[name] ?? byDefault;
  }

  getBg(byDefault: string) {
    return this.picture("activeBg", byDefault);
  }

  getTitle(byDefault: string) {
    return this.picture("titleSrc", byDefault);
  }

  getBanner(byDefault: string) {
    return this.picture("bannerSrc", byDefault);
  }

  /**
   * Undefined if the banner is missing or its name is empty, so that a view can keep its own
   * picture with ??.
   */
  get bannerPath() {
    const name = this.getBanner("");
    return name ? `UI/ActFestival/${name}.png` : undefined;
  }
}

export class ActPrayLotteryTaskModel extends ListModel {
  /**
   * Rewards by task id. Empty until updateData has run; until then the rewards of the data table
   * apply.
   */
  private actTaskReplease = new Map<number, ResEntry[]>();

  /** The model that claims the tasks' rewards. */
  getModel() {
    return ModelManager.ActPrayLotteryModel;
  }

  /**
   * Builds a new map each time, so rewards that the server no longer sends are dropped. Call it
   * before reading tasks whose rewards may have changed.
   */
  updateData() {
    this.moduleId = -1;
    const { rewards = [] } = this.getContent();
    this.actTaskReplease = new Map(rewards.map(({ id, reward }) => [id, reward]));
  }

  getTaskReward(id: number) {
    return this.actTaskReplease.get(id);
  }

  /**
   * Copies each row, because the rows belong to the shared data table and mustn't be changed. A
   * reward from the server replaces the row's whole list and isn't added to it.
   */
  tasks(): TaskRow[] {
    const rows = Object.values(DynamicConfigData.t_ActivityTask[this.getModuleID()] ?? {});
    return rows.map((row) => ({ ...row, reward: this.getTaskReward(row.id) ?? row.reward }));
  }

  /**
   * isFinish stays true after claiming, so a reward is waiting only if isFinish is true and isGot
   * is false, which is what updateRed tests.
   */
  getTaskList(isSorted = false) {
    const tasks = isSorted ? this.records.inOrder(this.tasks()) : this.tasks();
    return tasks.map((config) => {
      const state = this.records.stateOf(config);
      return {
        config,
        recordInfo: this.getRecord(config.recordId),
        isFinish: state !== TaskState.Open,
        isGot: state === TaskState.Claimed,
      };
    });
  }

  override updateRed() {
    this.setRedDot(this.getTaskList().some(({ isFinish, isGot }) => isFinish && !isGot));
  }
}

/**
 * The numbers matter: getGiftList subtracts them to put available articles before sold-out ones.
 */
export enum StockState {
  Available = 0,
  SoldOut = 1,
}

interface LimitedArticle {
  id: number;
  limit: number;
}

/**
 * Common rules for things with a purchase limit. A subclass supplies the stock, and the states
 * follow from comparing the purchases with the limit.
 */
abstract class StockModel<Sold extends LimitedArticle> extends ListModel {
  protected abstract stock(): Sold[];

  /** `isSorted`: the available ones first. */
  getGiftList(isSorted = false) {
    const all = this.stock();
    // The id decides between articles in the same state. If 3 is sold out while 5 and 7 are
    // available, the order is 5, 7, 3.
    if (isSorted) all.sort((a, b) => this.getTaskStateType(a) - this.getTaskStateType(b) || a.id - b.id);
    return all;
  }

  getBuyTime(id: number) {
    return (this.getReward?.[id] as Records["GiftCount"] | undefined)?.times ?? 0;
  }

  /**
   * A limit of 0 counts as sold out here, since 0 >= 0. The shop model overrides this.
   */
  getTaskStateType({ id, limit }: LimitedArticle) {
    return this.getBuyTime(id) >= limit ? StockState.SoldOut : StockState.Available;
  }
}

/** Free packs, and ones sold for diamonds or money. */
export class ActPrayLotteryGiftModel extends StockModel<EventPack> {
  protected stock() {
    return this.getContent().gifts ?? [];
  }

  reqTake(id: number) {
    RPCReq.sendConcurrently("Activity_ActivityGift_GetReward", {
      activityType: this.activityType ?? 0,
      id,
      num: 1,
    });
  }

  override updateRed() {
    // Only the first available pack, in unsorted order, decides. If that one isn't free, the dot
    // stays off whatever follows it.
    const next = this.getGiftList().find((pack) => this.getTaskStateType(pack) === StockState.Available);
    this.setRedDot(next !== undefined && isFreePack(next));
  }
}

export interface ShopArticle extends LimitedArticle {
  name: string;
  cost: ResEntry[];
  reward: ResEntry[];
}

export class ActPrayLotteryShopModel extends StockModel<ShopArticle> {
  /** False once the player has opened the shop. */
  private showRed = true;

  protected stock() {
    return this.getContent().datas ?? [];
  }

  getShopName() {
    return this.getContent().shopName ?? "";
  }

  /**
   * In a shop, a limit of 0 or less means unlimited, so such an article never sells out and is
   * sorted with the available ones.
   */
  override getTaskStateType(article: LimitedArticle) {
    return article.limit > 0 ? super.getTaskStateType(article) : StockState.Available;
  }

  /**
   * Without an argument, as ActShopView calls it, this turns the dot off, and updateRed then keeps
   * it off until this is called with true.
   */
  setShowRed(isShown = false) {
    this.showRed = isShown;
    this.setRedDot(isShown);
  }

  /** Each draw earns some of the shop's currency. */
  money_change() {
    // Once showRed is false a change of currency can't light the dot, so the stock needn't be
    // searched.
    if (this.showRed && this.hasActivity(this.activityType ?? 0)) this.updateRed();
  }

  override updateRed() {
    // Takes both stock and enough currency: an affordable article that is sold out doesn't light
    // the dot.
    const canBuy = (article: ShopArticle) =>
      this.getTaskStateType(article) === StockState.Available &&
      ModelManager.PlayerModel.canPay(article.cost);
    this.setRedDot(this.showRed && this.getGiftList().some(canBuy));
  }
}
