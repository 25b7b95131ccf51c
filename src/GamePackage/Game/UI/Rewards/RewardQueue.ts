import { ViewManager } from "#core";
import { runSafely } from "#engine";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { ItemType } from "../../../Configs/GameDefType/ItemType";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ItemRow } from "../../Types/ItemBase";
import type { Showcase } from "./HeroShowView";
import type { RewardEntry } from "./rewardEntries";

/** Items that are presented in a pop-up of their own. */
export enum ShowcaseType {
  HeroPieces = 600,
  Mount = 601,
  HiddenWeapon = 602,
  BackDecoration = 603,
}

export interface RewardExtra {
  /** Where the reward comes from (a `GamePlayType`), or how it is presented (a `ShowcaseType`). */
  type?: number;
  mountId?: number;
  weaponId?: number;
  backId?: number;
  /** Called when the player has pressed the button of `AwardShowView`. */
  callback?(): void;
}

export interface RewardList {
  reward: readonly RewardEntry[];
  /** Called when the reward's last pop-up has closed. */
  closeCallBack?: (() => void) | null;
  autoCloseTime?: number | null;
  isShow?: boolean | null;
  exParam?: RewardExtra | null;
}

/** A `useType`. */
const OPENS_ON_RECEIPT = 3;

/**
 * Shows one reward after the other. Each is a sequence of pop-ups: first those for single special items, then one for
 * everything else.
 */
export class RewardQueue {
  static readonly showRewardData: RewardList[] = [];
  /**
   * Rewards with items that open as soon as they are received. They wait until the contents of these items are known.
   * `notShowItems`: those still unknown, by item code.
   */
  static readonly waitShowRewardData: (RewardList & { notShowItems: Map<number, RewardEntry> })[] = [];
  /** Once the player has seen the reward for their first payment, a guide starts as soon as no more rewards follow. */
  static isGuideDue = false;
  /** What remains to be done for the current reward. */
  private static readonly steps: (() => void)[] = [];

  static add(list: RewardList) {
    const unopened = list.reward.filter(opensOnReceipt);
    const notShowItems = new Map(unopened.map((entry) => [entry.code, entry]));
    if (unopened.length > 0) RewardQueue.waitShowRewardData.push({ ...list, notShowItems });
    else if (list.reward.length > 0) RewardQueue.ready(list);
  }

  /** In the first queued reward that waits for exactly this amount of the item. */
  static replaceWithContents(code: number, amount: number, contents: readonly RewardEntry[]) {
    const waiting = RewardQueue.waitShowRewardData;
    const list = waiting.find(({ notShowItems }) => Number(notShowItems.get(code)?.amount) === amount);
    if (!list) return;
    list.notShowItems.delete(code);
    list.reward = list.reward.flatMap((entry) => (isItem(entry) && entry.code === code ? contents : entry));
    if (list.notShowItems.size > 0) return;
    waiting.splice(waiting.indexOf(list), 1);
    RewardQueue.ready(list);
  }

  static startNext() {
    const list = RewardQueue.showRewardData.shift();
    if (list) RewardQueue.start(list);
    return list !== undefined;
  }

  static start(list: RewardList) {
    const isRunning = RewardQueue.steps.length > 0;
    RewardQueue.steps.push(...popupsOf(list), () => list.closeCallBack?.());
    if (!isRunning) RewardQueue.runSteps();
  }

  /** Runs when the current reward's pop-ups have closed. */
  static addStep(step: () => void) {
    RewardQueue.steps.push(step);
  }

  static runSteps() {
    while (!isPopupShown()) {
      const step = RewardQueue.steps.shift();
      if (step) runSafely("a step of showing a reward failed", step);
      else if (!RewardQueue.startNext()) return;
    }
  }

  static clear() {
    RewardQueue.showRewardData.length = 0;
    RewardQueue.waitShowRewardData.length = 0;
    RewardQueue.steps.length = 0;
    RewardQueue.isGuideDue = false;
  }

  private static ready(list: RewardList) {
    RewardQueue.showRewardData.push(list);
    if (RewardQueue.steps.length === 0 && !isPopupShown()) RewardQueue.startNext();
  }
}

export const isPopupShown = () => ViewManager.isShow("AwardShowView") || ViewManager.isShow("HeroShowView");

function opensOnReceipt({ code }: RewardEntry) {
  const item: ItemRow | undefined = DynamicConfigData.t_item[code];
  return item?.useType === OPENS_ON_RECEIPT;
}

const isItem = ({ type }: RewardEntry) => type === GameResType.Item;

/** Each function opens one. */
function popupsOf({ reward, exParam }: RewardList) {
  const extra = exParam ?? {};
  const heroes: Showcase[] = [];
  const others: Showcase[] = [];
  const rest: RewardEntry[] = [];
  for (const entry of reward) {
    const showcase = isItem(entry) ? showcaseOf(entry, extra) : undefined;
    if (showcase) (showcase.heroId ? heroes : others).push(showcase);
    else rest.push(entry);
  }
  const popups = [...heroes, ...others].map(
    (showcase) => () => void ViewManager.open("HeroShowView", showcase),
  );
  if (rest.length > 0) popups.push(() => void ViewManager.open("AwardShowView", { ...extra, reward: rest }));
  return popups;
}

function showcaseOf(
  entry: RewardEntry,
  { type, mountId, weaponId, backId }: RewardExtra,
): Showcase | undefined {
  const itemType = DynamicConfigData.t_item[entry.code]?.type;
  const hero = itemType === ItemType.Role ? ItemConfiger.getHeroInfoByItemCode(entry.code) : undefined;
  if (hero) return { heroId: hero.id };
  if (type === ShowcaseType.HeroPieces && itemType === ItemType.RolePieces) return { heroPieces: entry };
  if (type === ShowcaseType.Mount) return { mountId };
  if (type === ShowcaseType.HiddenWeapon) return { weaponId };
  if (type === ShowcaseType.BackDecoration) return { backId };
  return undefined;
}
