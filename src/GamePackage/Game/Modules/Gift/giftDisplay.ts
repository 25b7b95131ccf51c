/*
 * Holds the drawing steps that gift cards and windows share: picture paths, the return rate seal,
 * tags, reward lines and amounts. The functions keep no state and write straight to the controls
 * they are given. The one class here does keep state, a start time from which it tells whether a
 * newly opened window may be closed by a tap.
 */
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

/**
 * An empty name is returned as it is, so a loader is cleared instead of being sent to a path
 * without a file name.
 */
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

export function showGiftCard(
  card: Card,
  gift: { giftValue: number; tag: number; bg: string; bgIcon: string },
) {
  showReturnRate(card.returnRate, gift.giftValue);
  card.giftTag.setPages({ tagCtrl: gift.tag });
  // Tag 0 means no tag.
  card.giftTag.visible = gift.tag > 0;
  card.bgLoader.url = giftPicture(gift.bg);
  card.iconLoader.url = giftPicture(gift.bgIcon);
}

/**
 * Diamonds are written out in full; other amounts are shortened.
 */
export const amountText = ({ code, amount }: ResEntry) =>
  `x${code === MoneyType.Diamond ? amount : MathUtil.toShortBigStr(amount)}`;

export function showWithoutAmount(cell: Part<"UIPublic/ItemCell">, entry: ResEntry) {
  const itemCell = BindManager.bindItemCell(cell);
  itemCell.setEntry(entry);
  itemCell.setNoAmount(true);
}

/** Items can be configured to hide their amount. */
export function fillContents(
  list: ListOf<"UIPublic/GiftLine">,
  rewards: readonly ResEntry[],
  showsAllAmounts = false,
) {
  withSyncInit(list).fill(rewards, ({ ui }, entry) => {
    showWithoutAmount(ui.itemCell, entry);
    // Only a display of exactly 0 hides the amount. An item without info still shows it.
    const isCounted = showsAllAmounts || ItemConfiger.getInfoByCode(entry.code)?.display !== 0;
    ui.txt_name.text =
      ItemConfiger.getItemNameByCode(entry.code, entry.type) + (isCounted ? amountText(entry) : "");
  });
}

export function setFloating(
  card: { getTransition(name: "t0"): { play(): void; stop(): void } | null },
  floats: unknown,
) {
  const movement = card.getTransition("t0");
  if (floats) movement?.play();
  else movement?.stop();
}

const TAP_BLOCK_MS = 500;

/**
 * For windows that open by themselves: they ignore closing taps at first, which may have been meant for something else.
 */
export class ArrivalGuard {
  /**
   * Infinity makes the elapsed time negative, so isOver stays false until begin is called.
   */
  private since = Number.POSITIVE_INFINITY;

  begin() {
    this.since = ModelManager.ServerTimeModel.getServerTimeMS();
  }

  get isOver() {
    // Taps are still ignored at exactly 500 ms and count from 501.
    return ModelManager.ServerTimeModel.getServerTimeMS() - this.since > TAP_BLOCK_MS;
  }
}
