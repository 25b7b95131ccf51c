/** What the copies' screens have in common about tickets, videos and the day. */

import { StringUtil } from "#core";
import { BindManager, DynamicConfigData, GameResType, ItemType, ModelManager, TimeLib } from "#game";
import type { UILoader } from "#uikit";

/** As "2/3". */
export const videosText = (copyId: number) =>
  `${ModelManager.CopyModel.videosToWatch(copyId)}/${DynamicConfigData.t_CopyConst[copyId].frequency}`;

export const resetText = () =>
  StringUtil.format(
    DynamicConfigData.Desc.copy_resetTime,
    TimeLib.GetTimeFormatDay2(TimeLib.getDayResidueSecond()),
  );

/** The money or item that a copy is played for. */
export function showPrize(loader: UILoader, code: number) {
  const isMoney = DynamicConfigData.t_item[code].type === ItemType.Money;
  BindManager.bindCostIcon(loader).setData(isMoney ? GameResType.Money : GameResType.Item, code);
}
