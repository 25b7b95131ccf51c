import { settings } from "../settings";

const isRelease = import.meta.env?.MODE === "release";

/**
 * The build's store channel, and what differs between release and development builds. In development builds players
 * type an account name, and the server that served the page is the backend, unless `forceUrl` names another one.
 */
export const Agent = {
  agentCode: isRelease ? settings.agentCode : "test",
  channelId: settings.channelId,
  isTestApi: !isRelease,
  isSDKLogin: isRelease,
  /** In native apps, rewarded videos come from the SDK. */
  isSDkAd: isRelease,
};
