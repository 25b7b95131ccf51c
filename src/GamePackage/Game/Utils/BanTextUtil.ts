import { StringUtil } from "#core";
import { host } from "#host";
import { HttpUtil } from "#net";
import { globals } from "../../../main/globals";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { RollTips } from "../UI/RollTips";
import { StringFilterUtil } from "./StringFilterUtil";

/** Hosts whose own check is the only one. */
const hostsThatDecide = ["alipay", "bytedance", "huawei"];

/** The one check that a player's text passes before it is sent. */
export class BanTextUtil {
  /** Distribution channels whose platform's check is the only one. */
  static channelsThatDecide: string[] = [];

  /**
   * Answers with the very text when it may be sent, else with stars for what may not. An empty text gets no
   * answer. `skipCheck` is for names that come from the game's own lists.
   */
  static filterStringAsync(text: string, callback: (text: string) => void, skipCheck = false) {
    if (text === "") return;
    if (skipCheck) return callback(text);
    const checked = StringUtil.trim(text).replace("&", "");
    HttpUtil.checkWords(checked, (answer) => {
      const masked = usesOwnList() ? StringFilterUtil.filterString(answer) : answer;
      callback(masked === checked ? text : masked);
    });
  }

  /** For a name: either it may be sent as it is, or the player reads that it may not. */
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
