import { type LayerDepth, RollTipsUtil } from "#core";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ErrorCode } from "../../Configs/GameDefType/ErrorCode";

/** What a reply says of the error that it reports. */
interface ServerError {
  repError?: number;
  repErrorStr?: string;
}

/** The player need not know: the client has asked for something it should not have. */
const silent: number[] = [ErrorCode.Common_NotOpen, ErrorCode.Timeout];

/** Tells the player in a few words what has just happened, or why something hasn't. */
export class RollTips {
  static show(text: string | number, time = 1, depth?: LayerDepth, lowerBy = 0) {
    if (text !== "ok") RollTipsUtil.show(text, time, depth, lowerBy);
  }

  /** Words the refusal of a request. */
  static showError({ repError = 0, repErrorStr: detail }: ServerError) {
    const text = DynamicConfigData.ErrorCodeDict?.[repError]?.desc;
    const item = detail ? DynamicConfigData.t_item?.[detail] : undefined;
    if (text === undefined) RollTips.show(`erroe code = ${repError}`);
    else if (detail && repError === ErrorCode.ShowItemNotEnough)
      RollTips.show(item ? item.name + text : detail);
    else if (detail) RollTips.show(text.replace("%s", () => detail));
    else if (silent.includes(repError)) console.error(`the server answered ${repError}`);
    else RollTips.show(text);
  }
}
