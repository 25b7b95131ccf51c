import { settings } from "../settings";

/** The build's flavour. */
const isRelease = import.meta.env?.MODE === "release";

/** What kind of build this is. Development builds let players type an account and ask the servers behind the page. */
export const Agent = {
  agentCode: isRelease ? settings.agentCode : "test",
  channelId: settings.channelId,
  isTestApi: !isRelease,
  isSDKLogin: isRelease,
  /** Rewarded videos come from the host's SDK. */
  isSDkAd: isRelease,
};
