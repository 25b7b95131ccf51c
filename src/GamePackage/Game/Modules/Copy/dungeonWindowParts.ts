/** Tickets, videos and the daily reset, for all dungeon windows. */

import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, GameResType, ItemType, ModelManager, TimeLib } from "#game";
import type { Part, UILoader } from "#uikit";

/** Returns the number of videos left today for a dungeon, as "2/3". */
export const videosText = (copyId: number) =>
  `${ModelManager.CopyModel.videosToWatch(copyId)}/${DynamicConfigData.t_CopyConst[copyId].frequency}`;

export const resetText = () =>
  StringUtil.format(
    DynamicConfigData.Desc.copy_resetTime,
    TimeLib.GetTimeFormatDay2(TimeLib.getDayResidueSecond()),
  );

/** Shows the number of a dungeon's tickets and their daily maximum. Taps on it go to the button below it. */
export function showTickets(item: Part<"UIPublic/MoneyItemTries">, code: number, max: number) {
  const tickets = BindManager.bindMoneyItem(item);
  tickets.setData(code, GameResType.Item);
  tickets.setMaxNum(max);
  item.touchable = false;
}

/** Shows the icon of the currency or item that a dungeon pays. */
export function showPrize(loader: UILoader, code: number) {
  const isMoney = DynamicConfigData.t_item[code].type === ItemType.Money;
  BindManager.bindCostIcon(loader).setData(isMoney ? GameResType.Money : GameResType.Item, code);
}
