/** What the copies' screens have in common about tickets, videos and the day. */

import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, GameResType, ItemType, ModelManager, TimeLib } from "#game";
import type { Part, UILoader } from "#uikit";

/** As "2/3". */
export const videosText = (copyId: number) =>
  `${ModelManager.CopyModel.videosToWatch(copyId)}/${DynamicConfigData.t_CopyConst[copyId].frequency}`;

export const resetText = () =>
  StringUtil.format(
    DynamicConfigData.Desc.copy_resetTime,
    TimeLib.GetTimeFormatDay2(TimeLib.getDayResidueSecond()),
  );

/** How many tickets are left of how many. The tap is the button's, on which they stand. */
export function showTickets(item: Part<"UIPublic/MoneyItemTries">, code: number, most: number) {
  const tickets = BindManager.bindMoneyItem(item);
  tickets.setData(code, GameResType.Item);
  tickets.setMaxNum(most);
  item.touchable = false;
}

/** The money or item that a copy is played for. */
export function showPrize(loader: UILoader, code: number) {
  const isMoney = DynamicConfigData.t_item[code].type === ItemType.Money;
  BindManager.bindCostIcon(loader).setData(isMoney ? GameResType.Money : GameResType.Item, code);
}
