import { ViewManager } from "#core";
import { runSafely } from "#engine";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { ItemType } from "../../../Configs/GameDefType/ItemType";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ItemRow } from "../../Types/ItemBase";
import type { Showcase } from "./HeroShowView";
import type { RewardEntry } from "./rewardEntries";

/** As the `type` of a reward's extra record, these give its items a showcase. */
export enum ShowcaseType {
  HeroPieces = 600,
  Mount = 601,
  HiddenWeapon = 602,
  BackDecoration = 603,
}

/** What a caller says about a reward besides its lines. */
export interface RewardExtra {
  /** The `GamePlayType` that it comes from, or a `ShowcaseType`. */
  type?: number;
  mountId?: number;
  weaponId?: number;
  backId?: number;
  /** The player has pressed the button of the award pop-up. */
  callback?(): void;
}

export interface RewardList {
  reward: readonly RewardEntry[];
  /** All its pop-ups are done. */
  closeCallBack?: (() => void) | null;
  autoCloseTime?: number | null;
  isShow?: boolean | null;
  exParam?: RewardExtra | null;
}

/** The `useType` of items that open as soon as they are received. */
const OPENS_ON_RECEIPT = 3;

/** Shows rewards in the order in which they came, each as a chain of pop-ups: its showcases, then all the rest. */
export class RewardQueue {
  /** Ready to be shown. */
  static readonly showRewardData: RewardList[] = [];
  /** Held back until their items that open on receipt, by code, have told what they held. */
  static readonly waitShowRewardData: (RewardList & { notShowItems: Map<number, RewardEntry> })[] = [];
  /** What is left of the running chain: pop-ups to open, and at last its callback. */
  private static readonly steps: (() => void)[] = [];

  static add(list: RewardList) {
    const unopened = list.reward.filter(opensOnReceipt);
    const notShowItems = new Map(unopened.map((line) => [line.code, line]));
    if (unopened.length > 0) RewardQueue.waitShowRewardData.push({ ...list, notShowItems });
    else if (list.reward.length > 0) RewardQueue.ready(list);
  }

  /** Puts an item's contents in its place, in the first list that waits for just that many of it. */
  static opened(code: number, amount: number, contents: readonly RewardEntry[]) {
    const waiting = RewardQueue.waitShowRewardData;
    const list = waiting.find(({ notShowItems }) => Number(notShowItems.get(code)?.amount) === amount);
    if (!list) return;
    list.notShowItems.delete(code);
    list.reward = list.reward.flatMap((line) => (isItem(line) && line.code === code ? contents : line));
    if (list.notShowItems.size > 0) return;
    waiting.splice(waiting.indexOf(list), 1);
    RewardQueue.ready(list);
  }

  /** The answer is whether a list was ready. */
  static startNext() {
    const list = RewardQueue.showRewardData.shift();
    if (list) RewardQueue.start(list);
    return list !== undefined;
  }

  static start(list: RewardList) {
    const isRunning = RewardQueue.steps.length > 0;
    RewardQueue.steps.push(...popupsOf(list), () => list.closeCallBack?.());
    if (!isRunning) RewardQueue.goOn();
  }

  /** Runs when what is up, and what belongs to it, is done. */
  static addStep(step: () => void) {
    RewardQueue.steps.push(step);
  }

  /** Opens the next pop-up, of this chain or of the next list. The pop-ups call it when they have closed. */
  static goOn() {
    while (!isPopupShown()) {
      const step = RewardQueue.steps.shift();
      if (step) runSafely("a step of showing a reward failed", step);
      else if (!RewardQueue.startNext()) return;
    }
  }

  /** Another player must not be shown what this one has gained. */
  static clear() {
    RewardQueue.showRewardData.length = 0;
    RewardQueue.waitShowRewardData.length = 0;
    RewardQueue.steps.length = 0;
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

/** What opens each of a list's pop-ups: heroes first, then the other showcases, then the remaining lines together. */
function popupsOf({ reward, exParam }: RewardList) {
  const extra = exParam ?? {};
  const heroes: Showcase[] = [];
  const others: Showcase[] = [];
  const rest: RewardEntry[] = [];
  for (const line of reward) {
    const showcase = isItem(line) ? showcaseOf(line, extra) : undefined;
    if (showcase) (showcase.heroId ? heroes : others).push(showcase);
    else rest.push(line);
  }
  const popups = [...heroes, ...others].map(
    (showcase) => () => void ViewManager.open("HeroShowView", showcase),
  );
  if (rest.length > 0) popups.push(() => void ViewManager.open("AwardShowView", { ...extra, reward: rest }));
  return popups;
}

function showcaseOf(
  line: RewardEntry,
  { type, mountId, weaponId, backId }: RewardExtra,
): Showcase | undefined {
  const itemType = DynamicConfigData.t_item[line.code]?.type;
  const hero = itemType === ItemType.Role ? ItemConfiger.getHeroInfoByItemCode(line.code) : undefined;
  if (hero) return { heroId: hero.id };
  if (type === ShowcaseType.HeroPieces && itemType === ItemType.RolePieces) return { heroPieces: line };
  if (type === ShowcaseType.Mount) return { mountId };
  if (type === ShowcaseType.HiddenWeapon) return { weaponId };
  if (type === ShowcaseType.BackDecoration) return { backId };
  return undefined;
}
