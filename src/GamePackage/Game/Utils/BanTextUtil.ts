import { StringUtil } from "#core";
import { host } from "#host";
import { HttpUtil } from "#net";
import { globals } from "../../../main/globals";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RollTips } from "../UI/RollTips";
import { StringFilterUtil } from "./StringFilterUtil";

/** Only their own text check is used, not the game's word list. */
const hostsThatDecide = ["alipay", "bytedance", "huawei"];

export class BanTextUtil {
  /** Distribution channels for which the same holds as for `hostsThatDecide`. */
  static channelsThatDecide: string[] = [];

  /**
   * Calls back with the unchanged text if it may be sent; otherwise without spaces and with stars in place of forbidden
   * words, or with a single star if the platform rejects the whole text. Never calls back for an empty text. `skipCheck`
   * is for names that come from the game's own lists.
   */
  static filterStringAsync(text: string, callback: (text: string) => void, skipCheck = false) {
    if (text === "") return;
    if (skipCheck) return callback(text);
    const checked = StringUtil.trim(text).replace("&", "");
    HttpUtil.checkWords(checked, (platformResult) => {
      const masked = usesOwnList() ? StringFilterUtil.filterString(platformResult) : platformResult;
      callback(masked === checked ? text : masked);
    });
  }

  static ifAllowed(name: string, onAllowed: () => void) {
    BanTextUtil.filterStringAsync(name, (filtered) =>
      filtered === name ? onAllowed() : RollTips.show(DynamicConfigData.Desc.input_tips3),
    );
  }
}

function usesOwnList() {
  return (
    !hostsThatDecide.includes(host.kind) && !BanTextUtil.channelsThatDecide.includes(globals.__AGENT_CODE__)
  );
}
