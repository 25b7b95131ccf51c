import { settings } from "../settings";

const isRelease = import.meta.env?.MODE === "release";

/**
 * Settings that differ between release and development builds. In development builds players type an account name, and
 * the server that served the page is the backend.
 */
export const Agent = {
  agentCode: isRelease ? settings.agentCode : "test",
  channelId: settings.channelId,
  isTestApi: !isRelease,
  isSDKLogin: isRelease,
  /** Rewarded videos come from the host's SDK. */
  isSDkAd: isRelease,
};
