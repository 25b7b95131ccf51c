/*
 * Helpers shared by the dungeon screens: two build texts from the model, the tables and the clock,
 * and two bind an icon or a ticket count to an element. They keep no state, so a screen calls the
 * text helpers again to update what it shows.
 */
import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, GameResType, ItemType, ModelManager, TimeLib } from "#game";
import type { Part, UILoader } from "#uikit";

export const videosText = (copyId: number) =>
  `${ModelManager.CopyModel.videosToWatch(copyId)}/${DynamicConfigData.t_CopyConst[copyId].frequency}`;

export const resetText = () =>
  StringUtil.format(
    DynamicConfigData.Desc.copy_resetTime,
    TimeLib.GetTimeFormatDay2(TimeLib.getDayResidueSecond()),
  );

/** Taps go to the button behind it. */
export function showTickets(item: Part<"UIPublic/MoneyItemTries">, code: number, max: number) {
  const tickets = BindManager.bindMoneyItem(item);
  tickets.setData(code, GameResType.Item);
  tickets.setMaxNum(max);
  item.touchable = false;
}

export function showPrize(loader: UILoader, code: number) {
  // The code needs a row in `t_item`, or reading its type throws.
  const isMoney = DynamicConfigData.t_item[code].type === ItemType.Money;
  BindManager.bindCostIcon(loader).setData(isMoney ? GameResType.Money : GameResType.Item, code);
}
