/*
 * Turns an entry of the garden's log into the text, place and outcome for one row. The id picks a
 * template from Desc, and the parameters fill it by position, with a meaning that depends on the
 * id.
 */
import { StringUtil } from "#core";
import { DynamicConfigData, displayName, ItemConfiger } from "#game";
import { ManorLogType } from "./sharedWithServer";

export type ManorLogEntry = Records["ManorLogRecord"];

/**
 * Covers both ways in which the player's own theft can end.
 */
export const isOwnTheft = ({ id }: ManorLogEntry) =>
  id === ManorLogType.Stole || id === ManorLogType.WasDrivenOut;

/** `place`: 0 for the player's own work, 1 for their thefts, 2 for thieves in their garden. `luck`: how it ended. */
export function describeEntry({ id, params = [], name = "" }: ManorLogEntry) {
  const { Desc } = DynamicConfigData;
  // Missing parameters count as 0, so a short entry still gives a text.
  const [first = 0, second = 0, third = 0] = params;
  const item = ItemConfiger.getItemNameByCode;
  const other = displayName({ name });
  const about = (place: 0 | 1 | 2, luck: "none" | "good" | "bad", text: string, ...values: unknown[]) => ({
    place,
    luck,
    text: StringUtil.format(text, ...values),
  });
  switch (id) {
    case ManorLogType.Harvested:
      // Parameters [3, code, 2] fill the template with 3, the name of the item with that code, and
      // 2.
      return about(0, "none", Desc.manor_record1, first, item(second), third);
    case ManorLogType.Sowed:
      return about(0, "none", Desc.manor_record2, item(first));
    case ManorLogType.Manured:
      return about(0, "none", Desc.manor_record3, item(first), second, third);
    case ManorLogType.Stole:
      return about(1, "good", Desc.manor_record4, other, first);
    case ManorLogType.WasDrivenOut:
      return about(1, "bad", Desc.manor_record5, other);
    case ManorLogType.DroveOut:
      return about(2, "good", Desc.manor_record6, other);
    case ManorLogType.WasRobbed:
      return about(2, "bad", Desc.manor_record7, other, first);
    default:
      // Callers must expect this for ids without a text.
      return undefined;
  }
}
