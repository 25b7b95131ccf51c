import { StringUtil } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ServerTimeModel } from "../Utils/ServerTimeModel";
import { TimeLib } from "../Utils/TimeLib";

const NAMES_HOUR = /\d:\d\d|[天日上一五]\d+点/;

/** Hours are the server's: below a text that names some, whoever lives by another clock reads so. */
export function withClock(text: string) {
  const clock = ServerTimeModel.current;
  if (!clock.isElsewhere || !NAMES_HOUR.test(text)) return text;
  const now = TimeLib.formatTime(clock.getTodaySeconds(), true, true);
  return `${text}\n${StringUtil.format(DynamicConfigData.Desc.common_serverClock, now)}`;
}
