import { reportError } from "#engine";
import { host, type RewardedVideoAd } from "#host";
import { globals } from "../../main/globals";
import { settings } from "../../settings";

/** The rewarded video of an app that runs the client as a mini-game. */
export class AdUtil {
  static rewardedVideoAd?: RewardedVideoAd;
  /** A video is ready to be shown. */
  static adLoaded = false;
  static playing = false;
  private static closeCallback?: (isWatched: boolean) => void;

  static init() {
    const unit = host.kind === "wechat" ? AdUtil.getWxAdUnitId() : settings.adUnits[host.kind];
    if (AdUtil.rewardedVideoAd || !unit) return;
    const ad = host.app?.createRewardedVideoAd?.({ adUnitId: unit });
    if (!ad) return;
    AdUtil.rewardedVideoAd = ad;
    ad.onLoad(() => {
      AdUtil.adLoaded = true;
    });
    ad.onError((error) => reportError("no ad", error));
    ad.onClose((result) => AdUtil.closed(result?.isEnded ?? true));
    if (host.kind === "bytedance") AdUtil.load();
  }

  /** The other app begins by itself, but doesn't try again. */
  static load() {
    void AdUtil.rewardedVideoAd?.load().catch((error) => reportError("no ad", error));
  }

  static getWxAdUnitId() {
    return settings.agentAdUnits[globals.__AGENT_CODE__] ?? settings.adUnits.wechat;
  }

  /**
   * Tells whether the video was watched to its end. One that can't be shown is loaded anew and tried once more; if it
   * still can't, `onFailed` hears of it.
   */
  static async playAd(callback: (isWatched: boolean) => void, onFailed?: () => void) {
    const ad = AdUtil.rewardedVideoAd;
    if (AdUtil.playing || !ad) return;
    AdUtil.playing = true;
    AdUtil.closeCallback = callback;
    try {
      await ad.show().catch(() => ad.load().then(() => ad.show()));
    } catch (error) {
      AdUtil.playing = false;
      reportError("the ad was not shown", error);
      onFailed?.();
    }
  }

  private static closed(isWatched: boolean) {
    AdUtil.playing = false;
    // This app loads the next one by itself and says when it is there.
    if (isWatched && host.kind === "wechat") AdUtil.adLoaded = false;
    AdUtil.closeCallback?.(isWatched);
  }
}
