// What the cards of all gifts have in common.

import { StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  MathUtil,
  ModelManager,
  MoneyType,
  type ResEntry,
  withSyncInit,
} from "#game";
import type { ListOf, Part, UILoader } from "#uikit";

export const giftPicture = (name: string) => name && `UI/Gift/${name}.png`;

export function showReturnRate(seal: Part<"UIPublic/ReturnRate">, giftValue: number) {
  seal.ui.txt_returnRate.text = StringUtil.format(DynamicConfigData.Desc.gift_returnRate, giftValue);
  seal.visible = giftValue > 0;
}

interface Card {
  returnRate: Part<"UIPublic/ReturnRate">;
  giftTag: Part<"UIPublic/GiftTag">;
  bgLoader: UILoader;
  iconLoader: UILoader;
}

export function showLooks(card: Card, gift: { giftValue: number; tag: number; bg: string; bgIcon: string }) {
  showReturnRate(card.returnRate, gift.giftValue);
  card.giftTag.setPages({ tagCtrl: gift.tag });
  card.giftTag.visible = gift.tag > 0;
  card.bgLoader.url = giftPicture(gift.bg);
  card.iconLoader.url = giftPicture(gift.bgIcon);
}

/** Diamonds are counted exactly. */
export const timesText = ({ code, amount }: ResEntry) =>
  `x${code === MoneyType.Diamond ? amount : MathUtil.toShortBigStr(amount)}`;

export function showWithoutAmount(cell: Part<"UIPublic/ItemCell">, line: ResEntry) {
  const itemCell = BindManager.bindItemCell(cell);
  itemCell.setEntry(line);
  itemCell.setNoAmount(true);
}

/** Each reward by its name; an item may ask to go without its amount, unless `countsAll`. */
export function fillContents(
  list: ListOf<"UIPublic/GiftLine">,
  rewards: readonly ResEntry[],
  countsAll = false,
) {
  withSyncInit(list).fill(rewards, ({ ui }, line) => {
    showWithoutAmount(ui.itemCell, line);
    const isCounted = countsAll || ItemConfiger.getInfoByCode(line.code)?.display !== 0;
    ui.txt_name.text =
      ItemConfiger.getItemNameByCode(line.code, line.type) + (isCounted ? timesText(line) : "");
  });
}

/** The picture floats, or stands still. */
export function setFloating(
  card: { getTransition(name: "t0"): { play(): void; stop(): void } | null },
  floats: unknown,
) {
  const movement = card.getTransition("t0");
  if (floats) movement?.play();
  else movement?.stop();
}

/** Milliseconds. */
const ARRIVAL = 500;

/** What comes unasked takes no tap at first that would close it: that may have been meant for something else. */
export class ArrivalGuard {
  private since = Number.POSITIVE_INFINITY;

  begin() {
    this.since = ModelManager.ServerTimeModel.getServerTimeMS();
  }

  get isOver() {
    return ModelManager.ServerTimeModel.getServerTimeMS() - this.since > ARRIVAL;
  }
}
