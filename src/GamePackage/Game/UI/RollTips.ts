/*
 * Static entry points through which other code shows short messages to the player. Toasts go to
 * `RollTipsUtil`, either directly or one by one through a `ToastQueue`. Rewards go to
 * `RewardQueue`, which decides when their pop-ups open. The rest prepares arguments and opens a
 * view through `ViewManager`. The only state held here is the toast queue and the two replaceable
 * switches, `isSilent` and `hidesRewards`.
 */
import { Dispatcher, type LayerDepth, RollTipsUtil, ViewManager } from "#core";
import type { Point } from "#engine";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { ResEntry } from "../Types/ResEntry";
import { type BigNumLike, BigNumUtil } from "../Utils/BigNumUtil";
import type { PowerChange } from "./Growth/FightPointAddView";
import type { LevelRewards } from "./Rewards/CohesionRewardView";
import { type RewardList, RewardQueue } from "./Rewards/RewardQueue";
import type { RewardEntry } from "./Rewards/rewardEntries";
import { type Anchor, anchorOf } from "./Tips/positionBubble";
import { type Attributes, attributeChanges } from "./Toasts/compareAttributes";
import { type ServerError, serverErrorText } from "./Toasts/serverErrors";
import { ToastQueue } from "./Toasts/ToastQueue";
import { gainText, type ToastText } from "./Toasts/toastTexts";

/** Source of a toast. */
export enum RollTipsType {
  Client = 1,
  Server = 2,
  PHP = 3,
}

/** In UI units. */
const QUEUED_LOWER_BY = 300;

type RewardOption<Name extends keyof RewardList> = RewardList[Name] | null;

/** Toasts, rewards, changes in combat power, item descriptions and help texts. */
export class RollTips {
  static readonly RollTipsType = RollTipsType;

  /**
   * Queued toasts go straight to `RollTipsUtil`, so neither `isSilent` nor the check for repeated
   * texts in `show` applies to them here.
   */
  private static readonly toasts = new ToastQueue(({ text, time, depth, tipFrom }) =>
    RollTipsUtil.show(text, time, depth, tipFrom),
  );

  /** Features that silence the toasts or the rewards for a while replace these. */
  static isSilent = () => false;
  /**
   * Only `showReward` asks this. `showRewardHandler` and `showNextReward` open rewards regardless.
   */
  static hidesRewards = () => false;

  // Toasts

  /** `tipFrom`: units below the usual position. */
  static show(text: string | number, time = 1, depth?: LayerDepth, tipFrom = 0) {
    if (RollTips.isSilent()) return;
    // The text "ok" is never displayed. If `extendIfRepeated` returns true, no second toast is
    // created for the same text.
    if (text !== "ok" && !RollTipsUtil.extendIfRepeated(text)) RollTipsUtil.show(text, time, depth, tipFrom);
  }

  /** Over the home screen's bottom bar, where the toast covers nothing of the window that is open or about to open. */
  static showAtFoot(text: string) {
    RollTips.show(text, 1, undefined, Number.POSITIVE_INFINITY);
  }

  static close(viewName: string) {
    RollTipsUtil.close(viewName);
  }

  /**
   * An error without a text is only logged, so the player sees nothing of it.
   */
  static showError(error: ServerError) {
    const text = serverErrorText(error);
    if (text === undefined) console.error(`the server refused a request with error ${error.repError}`);
    // The last argument (2) lowers the toast by 2 units, which nobody notices. It lets a patch script that replaces
    // `show` recognise the server's toasts.
    else RollTips.show(text, 1, undefined, RollTipsType.Server);
  }

  static add2RollTipsQueue(text: string, time = 0.2, depth?: LayerDepth, tipFrom = QUEUED_LOWER_BY) {
    RollTips.toasts.add({ text, time, depth, tipFrom });
  }

  /** @published */
  static addTipsGetRewardList2RollTipsQueue(entries: readonly RewardEntry[]) {
    // Three entries make three toasts, in the order of the entries.
    for (const entry of entries) RollTips.add2RollTipsQueue(gainText(entry), 0.5);
  }

  /** @published */
  static setRollTipsQueueInterval(seconds: number) {
    RollTips.toasts.setInterval(seconds);
  }

  static clearRollTipsQueue() {
    RollTips.toasts.clear();
  }

  /** At once, one above the other. */
  static showTipsList(texts: readonly ToastText[]) {
    ViewManager.open("RollTipsListView", { entries: texts });
  }

  static showTipsGetRewardList(entries: readonly RewardEntry[]) {
    ViewManager.open("RollTipsGetRewardListView", { entries });
  }

  // Rewards

  static showReward(
    reward: readonly RewardEntry[],
    closeCallBack?: RewardOption<"closeCallBack">,
    autoCloseTime?: RewardOption<"autoCloseTime">,
    isShow?: RewardOption<"isShow">,
    exParam?: RewardOption<"exParam">,
  ) {
    // A hidden reward is dropped, not postponed, and its `closeCallBack` is never called. Don't
    // rely on that callback for anything that has to happen.
    if (RollTips.hidesRewards()) return;
    // An empty `reward` is ignored by the queue, again without a call of `closeCallBack`.
    RewardQueue.add({ reward, closeCallBack, autoCloseTime, isShow, exParam });
  }

  /** Ahead of those in the queue. @published */
  static showRewardHandler(...[reward, closeCallBack, autoCloseTime, isShow, exParam]: RewardArguments) {
    // `start` skips the queue and the wait for items that open on receipt. If another reward is in
    // progress, the new pop-ups follow its remaining steps. Unlike in `showReward`, an empty
    // `reward` still gets its `closeCallBack` called when its turn comes.
    RewardQueue.start({ reward, closeCallBack, autoCloseTime, isShow, exParam });
  }

  /** @published */
  static showNextReward() {
    // False if no reward was queued.
    return RewardQueue.startNext();
  }

  /** @published For an item that was opened as soon as it was received. */
  static onUserItemResult(code: number, amount: number, contents: readonly RewardEntry[]) {
    // While a reward waits for its items to be opened, the contents take the item's place in it,
    // so that the player sees one combined reward. Otherwise they are shown as a reward of their
    // own.
    if (RewardQueue.waitShowRewardData.length > 0) RewardQueue.replaceWithContents(code, amount, contents);
    else RollTips.showReward(contents);
  }

  /** @published */
  static clearRewardData() {
    // Drops only the rewards that are ready but not started. Those waiting for the contents of
    // items stay, as do the remaining steps of the current one; `RewardQueue.clear` removes these
    // too.
    RewardQueue.showRewardData.length = 0;
  }

  /** @published */
  static showCohesionRewardView(reward: LevelRewards) {
    ViewManager.open("CohesionRewardView", { reward });
  }

  // Combat power and attributes

  static showPlayerAddFightPointNew(oldPower: BigNumLike, newPower: BigNumLike, isCentered = false) {
    // Returns whether there was a change to show. With equal powers, no view opens and no event is
    // sent.
    const change = powerChange(oldPower, newPower, isCentered);
    if (!change) return false;
    ViewManager.open("FightPointAddView", change);
    Dispatcher.dispatchEvent("chapter_playFightPointAdd");
    return true;
  }

  /** @published */
  static showAddFightPoint(
    oldPower: BigNumLike,
    added: BigNumLike,
    isCentered = false,
    total: BigNumLike = 0,
  ) {
    // Any `total` other than zero makes this call do nothing.
    if (BigNumUtil.BigNumCompare(total, 0) !== 0) return;
    // Takes the gain instead of the new power: 1000 with 50 added is shown as a change from 1000
    // to 1050.
    const change = powerChange(oldPower, BigNumUtil.BigNumAdd(oldPower, added), isCentered);
    if (change) ViewManager.open("FightPointAddView", change);
  }

  /** @published */
  static showPlayerAddFightPoint() {
    return true;
  }

  static showAttrTips(before: Attributes, now: Attributes) {
    const changes = attributeChanges(before, now);
    if (changes.length > 0) ViewManager.open("AttrTipsView", { changes });
  }

  // Descriptions and help

  /** A text bubble that points at the object. */
  static showTips(desc: string, target: UIObject) {
    ViewManager.open("GameTipsView", { desc, ...anchorOf(target) });
  }

  /** @published */
  static showTips2(desc: string, target: UIObject) {
    // The middle of the object's top edge: for a width of 80, the local point (40, 0). `pos`
    // stands after the spread below so that it wins over a `pos` from `anchorOf`.
    const pos = target.localToGlobal(target.width / 2, 0);
    ViewManager.open("GameTipsView", { desc, ...anchorOf(target), pos });
  }

  static showHelp(title: string, desc: string) {
    ViewManager.open("GameHintView", { title, desc, noHideLast: true });
  }

  static showGameHelp(desc: string, winType?: string | null) {
    ViewManager.open("GameHelpView", { desc, winType });
  }

  /** @published */
  static showPicHelp(picUrl: string, fromPos?: Point) {
    ViewManager.open("PublicPicHelpPanel", { picUrl, fromPos });
  }

  static showItemTips(item: Pick<ResEntry, "type" | "code"> & Partial<Anchor>, withoutSources = false) {
    // `Object.keys` counts the sources of an array and of a keyed object alike. An item without a
    // row or without sources gets the plain view.
    const hasSources = Object.keys(DynamicConfigData.t_item[item.code]?.source ?? []).length > 0;
    if (hasSources && !withoutSources) ViewManager.open("NewItemTipsView", item);
    else ViewManager.open("ItemTipsView", item);
  }
}

/**
 * Derived from `showReward`, so that both methods keep the same parameters.
 */
type RewardArguments = Parameters<typeof RollTips.showReward>;

function powerChange(before: BigNumLike, now: BigNumLike, isCentered: boolean): PowerChange | undefined {
  const [oldNum, newNum] = [BigNumUtil.strToBig(before), BigNumUtil.strToBig(now)];
  const direction = BigNumUtil.BigNumCompare(newNum, oldNum);
  if (direction === 0) return undefined;
  const isAdd = direction > 0;
  // `addNum` is the size of the change and never negative; `isAdd` holds the direction. From 1000
  // to 900 it is 100, with `isAdd` false.
  const addNum = isAdd ? BigNumUtil.BigNumSub(newNum, oldNum) : BigNumUtil.BigNumSub(oldNum, newNum);
  return { oldNum, newNum, addNum, isAdd, pos: isCentered ? "center" : "left" };
}
