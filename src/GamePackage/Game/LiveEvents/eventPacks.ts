/*
 * Decides which packs of an event can be had, in which order they are listed, and how a row shows
 * them. Nothing is stored here: callers pass `timesBought`, which gives the purchases so far for a
 * pack's id, and the remaining number follows from it. `fillPacks` works that number out for a row
 * and hands it to `showEventPack`, which sets texts, pages, buttons and the red dot.
 * `showPackPicture` adds the picture and must run after `showEventPack`, because it reads that
 * dot.
 */
import { StringUtil } from "#core";
import type { ListOf, Part } from "#uikit";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import { ItemCell } from "../UI/Global/ItemCell";
import { MoneyUtil } from "../Utils/MoneyUtil";

export interface EventPack {
  id: number;
  name: string;
  price: number;
  newPrice?: number;
  cost?: readonly ResEntry[];
  limit: number;
  reward: readonly ResEntry[];
  /** Id of the privilege card that a free pack requires. */
  privilege?: number;
  showName1?: string;
}

/**
 * A price of 0 isn't enough: a pack paid for with items also has price 0, but a `cost` that isn't
 * empty.
 */
export const isFreePack = ({ price, cost = [] }: EventPack) => price === 0 && cost.length === 0;

/**
 * A `privilege` that is missing or 0 means that no card is needed.
 */
export const lacksCard = ({ privilege = 0 }: EventPack) =>
  privilege > 0 && !ModelManager.PrivilegeModel.hasBuy(privilege);

type TimesBought = (id: number) => number;

/**
 * Never negative: with a limit of 3 and 5 purchases the result is 0. A limit of 0 therefore means
 * sold out here, unlike in `Goods`, where it means no limit.
 */
export const purchasesLeft = ({ id, limit }: Pick<EventPack, "id" | "limit">, timesBought: TimesBought) =>
  Math.max(0, limit - timesBought(id));

export const purchaseLimitText = (left: number, limit: number) =>
  StringUtil.format(DynamicConfigData.Desc.Seven_Day_Gife_Limit, left, limit);

export const sortPacks = <Pack extends EventPack & { sort: number }>(
  packs: readonly Pack[],
  timesBought: TimesBought,
) => {
  const isSoldOut = (pack: Pack) => Number(purchasesLeft(pack, timesBought) === 0);
  // Sold-out packs go last, whatever their `sort`: a sold-out pack with sort 1 compares as 1 - 0 =
  // 1 with an available one with sort 5, and comes after it. `toSorted` returns a copy, so the
  // rows of the design table keep their order.
  return packs.toSorted((a, b) => isSoldOut(a) - isSoldOut(b) || a.sort - b.sort);
};

/** An event can have other packs each time it is held: `edition` says which. */
export const packsOnSale = (type: number, edition: number, timesBought: TimesBought) =>
  sortPacks(Object.values(DynamicConfigData.t_ActivityGift[type]?.[edition] ?? {}), timesBought);

/**
 * Agrees with the red dot on a free pack's row, which also needs a purchase left and the card, if
 * there is one to have.
 */
export const hasFreePack = (packs: readonly EventPack[], timesBought: TimesBought) =>
  packs.some((pack) => isFreePack(pack) && !lacksCard(pack) && purchasesLeft(pack, timesBought) > 0);

export function showEventPack(
  row: Part<"UIPublic/EventPack">,
  pack: EventPack,
  left: number,
  { buy, take = buy }: { buy(): void; take?(): void },
) {
  const { btn_buy, btn_free, btn_cost, btn_buyed, list_item, txt_name, txt_times } = row.ui;
  // Only the first entry of the cost is displayed. Without one, the cost button's cell isn't
  // filled at all.
  const price = pack.cost?.[0];
  txt_name.text = pack.name;
  txt_times.text = purchaseLimitText(left, pack.limit);
  ItemCell.fill(list_item, pack.reward);
  // Money takes precedence: a pack with both a price and a cost is shown as "paid".
  row.setPages({
    buyCtrl: left > 0 ? "left" : "soldOut",
    typeCtrl: pack.price > 0 ? "paid" : price ? "things" : "free",
  });
  btn_buy.text = MoneyUtil.labelOf(pack);
  if (price) BindManager.bindCostItem(btn_cost.ui.cost).setData(price.type, price.code, price.amount, true);
  btn_free.ui.img_red.visible = left > 0 && !lacksCard(pack);
  // Without a `take` of its own, the free button does the same as the buy buttons.
  btn_free.addClickListener(take);
  for (const button of [btn_buy, btn_cost, btn_buyed]) button.addClickListener(buy);
}

/** Size of the pile in a pack's picture, by the price in yuan. */
const HEAPS = [
  { price: 68, heap: 5 },
  { price: 30, heap: 4 },
  { price: 6, heap: 3 },
];

/** If the first pack of the list can be taken for free, its button is highlighted. */
export function showPackPicture(row: Part<"UIPublic/EventPack">, pack: EventPack, isFirst: boolean) {
  const { price, cost = [], reward } = pack;
  const { btn_free, pic_gold, pic_heap } = row.ui;
  // The heaps are sorted by falling price, so the first match is the largest: 30 fails at 68,
  // matches at 30 and gives 4. Below 6 nothing matches, and the pack gets 2 if it costs items,
  // otherwise 1.
  const heap = HEAPS.find((one) => price >= one.price)?.heap ?? (cost.length > 0 ? 2 : 1);
  pic_heap.url = `UI/Packs/${reward[0]?.code}_${heap}.png`;
  const isLargest = heap === HEAPS[0]?.heap;
  if (isLargest) pic_gold.url = "UI/Packs/gold.png";
  row.setPages({ heap: isLargest ? "most" : "some" });
  btn_free.setPages({ calls: isFirst && btn_free.ui.img_red.visible ? "yes" : "no" });
}

export const fillPacks = (
  list: ListOf<"UIPublic/EventPack">,
  packs: readonly Tables["t_ActivityGift"][number][number][],
  timesBought: TimesBought,
) =>
  list.fill(packs, (row, pack) => {
    // Fixed when the row is filled, and used for both the label and the purchase, so the list has
    // to be filled again after a purchase to show and pass on the new number.
    const left = purchasesLeft(pack, timesBought);
    showEventPack(row, pack, left, { buy: () => ModelManager.GiftModel.buy(pack, left) });
  });
