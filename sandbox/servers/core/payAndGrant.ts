/*
 * Takes costs from a player and hands out rewards, both given as lists of money, items and
 * experience. Each list is merged and split by kind, then moneys change before items. Rewards pass
 * through one step before that: boxes that open on receipt are replaced by their contents. Telling
 * the player about a reward in a pop-up is a separate call, because granting only returns what
 * arrived.
 */
import { addItems, itemRow, itemTypeRules, removeItems, sendItemChanges, stacksOf } from "./bags";
import { increaseCounter } from "./counters";
import { CodeType, GamePlayType, GameResType, MoneyType } from "./enums";
import type { GoalGroup } from "./hooks";
import { gainExp } from "./level";
import { changeMoneys, moneyOf } from "./moneys";
import type { Player } from "./Player";
import {
  exactAmount,
  mergeAmounts,
  multiplyAmounts,
  type Reason,
  type ResourceAmount,
  resEntries,
} from "./priceAndRewardAmounts";
import { refuse } from "./refusal";

/** Value of an item's `useType`. */
const OPENS_ON_RECEIPT = 3;

/** Value of `show` in `Agent_PostGameRewardRes`. */
const POPUP = 1;

export function ownedAmount(player: Player, { type, code }: Pick<ResourceAmount, "type" | "code">): bigint {
  if (type === GameResType.Money) return moneyOf(player, code);
  return BigInt(stacksOf(player, code).reduce((sum, { amount }) => sum + amount, 0));
}

export function canPay(player: Player, resources: readonly ResourceAmount[], times = 1) {
  // Entries of the same resource are added up before the comparison. With 100 gold, two entries of
  // 60 would each pass alone, but their sum of 120 doesn't.
  return mergeAmounts(multiplyAmounts(resources, times)).every(
    (resource) => ownedAmount(player, resource) >= resource.amount,
  );
}

/** Refuses the request if the player can't pay. */
export function pay(player: Player, resources: readonly ResourceAmount[], reason: Reason, times = 1) {
  const { moneys, items, experience } = groupByType(multiplyAmounts(resources, times));
  // Experience can't be spent. This is refused before the first change, so nothing has been taken
  // yet.
  if (experience.length > 0) refuse("ParamError");
  const costs = moneys.map(({ code, amount }) => ({ code, amount: -amount }));
  changeMoneys(player, costs, reason);
  const changes = items.flatMap(({ code, amount }) => removeItems(player, code, Number(amount)));
  sendItemChanges(player, changes, reason);
  for (const { code, amount } of [...moneys, ...items])
    increaseCounter(player, "ItemCost", Number(amount), code);
  increaseCounter(
    player,
    "UseDiamond",
    Number(moneys.find(({ code }) => code === MoneyType.Diamond)?.amount ?? 0),
  );
}

/** Without a pop-up. Returns what arrived, with boxes opened, as replies contain it. */
export function grant(player: Player, resources: readonly ResourceAmount[], reason: Reason) {
  const received = openBoxes(player, resources);
  const { moneys, items, experience } = groupByType(received);
  changeMoneys(player, moneys, reason);
  const changes = addItems(
    player,
    items.map(({ code, amount }) => ({ code, amount: Number(amount) })),
  );
  sendItemChanges(player, changes, reason);
  for (const { amount } of experience) gainExp(player, Number(amount));
  // The rules for received items run last, when the moneys, items and experience of the whole
  // grant are already in place.
  for (const { item } of changes) {
    const row = itemRow(player, item.code);
    itemTypeRules(player, row).received?.(player, row, item);
  }
  return resEntries(received);
}

/** After the reply. Not needed where the client shows the reward itself. `kept`: what the player only gets later. */
export function showReward(
  player: Player,
  resources: readonly ResourceAmount[],
  from?: GoalGroup,
  kept: readonly ResourceAmount[] = [],
) {
  // Kept resources have amount 0 and their real number in amountEx: 5 pieces for later become
  // amount 0, amountEx 5.
  const later = resEntries(mergeAmounts(kept)).map((entry) => ({
    ...entry,
    amount: 0,
    amountEx: entry.amount,
  }));
  const reward = [...resEntries(mergeAmounts(resources)), ...later];
  if (reward.length > 0)
    player.pushAfterReply("Agent_PostGameRewardRes", {
      type: from && GamePlayType[from],
      show: POPUP,
      reward,
    });
}

export function boxContents(player: Player, code: number, amount: number, choice?: number) {
  const row = itemRow(player, code);
  return (itemTypeRules(player, row).open ?? refuse("ItemUseError"))(player, row, amount, choice);
}

/**
 * Searches the contents of each opened box again, so a box inside a box opens too. Entries of
 * amount 0 are dropped first, so they never reach the rule that opens a box.
 */
function openBoxes(player: Player, resources: readonly ResourceAmount[]): ResourceAmount[] {
  return resources.flatMap((resource) => {
    const amount = exactAmount(resource);
    if (amount === 0n) return [];
    const row = resource.type === GameResType.Item ? itemRow(player, resource.code) : undefined;
    const opens = row && "useType" in row && row.useType === OPENS_ON_RECEIPT;
    return opens ? openBoxes(player, boxContents(player, resource.code, Number(amount))) : resource;
  });
}

function groupByType(resources: readonly ResourceAmount[]) {
  const sums = mergeAmounts(resources);
  const kinds = [CodeType.MONEY, CodeType.ITEM, CodeType.EXP];
  if (sums.some(({ type }) => !kinds.includes(type))) refuse("ParamError");
  // The order of the names must match the order of kinds. Other types were refused above, unless
  // their amount was 0 and merging dropped them.
  const [moneys, items, experience] = kinds.map((kind) => sums.filter(({ type }) => type === kind));
  return { moneys, items, experience };
}
