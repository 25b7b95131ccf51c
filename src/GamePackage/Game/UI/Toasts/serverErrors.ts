/*
 * Turns a server's error reply into a text to show, or into undefined if nothing should appear.
 * The order of the checks matters: a lacking item comes first, then codes without a text, then
 * replies with a detail, and only then the silent codes.
 */
import { globals } from "../../../../main/globals";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ErrorCode } from "../../../Configs/GameDefType/ErrorCode";
import { toLocalHours } from "../../Utils/ServerTimeModel";

/** Fields of a server's reply. */
export interface ServerError {
  repError?: number;
  repErrorStr?: string;
  rpcName?: string;
}

/** Only logged, unless the server adds a detail. */
const SILENT: number[] = [ErrorCode.Common_NotOpen, ErrorCode.Timeout];
/** Text of `ErrorCode.ParamError`. */
const WRONG_PARAMETER = "参数错误";

export function serverErrorText({ repError = 0, repErrorStr: detail, rpcName }: ServerError) {
  const text: string | undefined = DynamicConfigData.ErrorCodeDict?.[repError]?.desc;
  if (detail && repError === ErrorCode.ShowItemNotEnough) {
    // Here the detail is the key of an item, whose name is put before the text. If either is
    // unknown, the detail itself is shown.
    const item = DynamicConfigData.t_item?.[detail];
    return item && text !== undefined ? item.name + text : detail;
  }
  if (text === undefined) return `erroe code = ${repError}`;
  // A function is passed because replace would interpret patterns such as $& in a plain string.
  if (detail) return text.replace("%s", () => toLocalHours(detail));
  if (SILENT.includes(repError)) return undefined;
  return text === WRONG_PARAMETER && rpcName && !globals.__IS_RELEASE__ ? `${text}__${rpcName}` : text;
}
