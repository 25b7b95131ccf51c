import { StringUtil } from "#core";
import { DynamicConfigData, displayName, ItemConfiger } from "#game";

export type ManorLogEntry = Records["ManorLogRecord"];

/** Types of the manor's log entries. */
export enum LogEventType {
  Harvested = 1,
  Sowed = 2,
  Manured = 3,
  Stole = 4,
  WasDrivenOut = 5,
  DroveOut = 6,
  WasRobbed = 7,
}

/** Whether an entry of the manor's log is news: the player's own work isn't. */
export const isNews = ({ id }: ManorLogEntry) => id > LogEventType.Manured;

export const isOwnTheft = ({ id }: ManorLogEntry) =>
  id === LogEventType.Stole || id === LogEventType.WasDrivenOut;

/** Returns whose garden an entry of the manor's log is about, how it ended, and its text. */
export function describeEntry({ id, params = [], name = "" }: ManorLogEntry) {
  const { Desc } = DynamicConfigData;
  const [first = 0, second = 0, third = 0] = params;
  const item = ItemConfiger.getItemNameByCode;
  const other = displayName({ name });
  const format = StringUtil.format;
  switch (id) {
    case LogEventType.Harvested:
      return {
        place: 0,
        luck: "none",
        text: format(Desc.manor_record1, first, item(second), third),
      } as const;
    case LogEventType.Sowed:
      return { place: 0, luck: "none", text: format(Desc.manor_record2, item(first)) } as const;
    case LogEventType.Manured:
      return {
        place: 0,
        luck: "none",
        text: format(Desc.manor_record3, item(first), second, third),
      } as const;
    case LogEventType.Stole:
      return { place: 1, luck: "good", text: format(Desc.manor_record4, other, first) } as const;
    case LogEventType.WasDrivenOut:
      return { place: 1, luck: "bad", text: format(Desc.manor_record5, other) } as const;
    case LogEventType.DroveOut:
      return { place: 2, luck: "good", text: format(Desc.manor_record6, other) } as const;
    case LogEventType.WasRobbed:
      return { place: 2, luck: "bad", text: format(Desc.manor_record7, other, first) } as const;
    default:
      return undefined;
  }
}
