import { later, reportError } from "#engine";
import { host, type RewardedVideoAd } from "#host";
import { globals } from "../../main/globals";
import { settings } from "../../settings";

/**
 * Seconds after which another video may start, even if the app hasn't reported the end of the last one. Longer than any
 * video: a second one takes away the first one's reward.
 */
const END_TIMEOUT = 120;

/** Rewarded video ads of the host app, when the game runs as a mini-game. */
export class AdUtil {
  static rewardedVideoAd?: RewardedVideoAd;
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
    ad.onClose((result) => AdUtil.onClosed(result?.isEnded ?? true));
    if (host.kind === "bytedance") void AdUtil.load();
  }

  /** WeChat loads the next video by itself, but doesn't retry after a failure. */
  static async load() {
    try {
      await AdUtil.rewardedVideoAd?.load();
    } catch (error) {
      reportError("no ad", error);
    }
  }

  static getWxAdUnitId() {
    return settings.agentAdUnits[globals.__AGENT_CODE__] ?? settings.adUnits.wechat;
  }

  static async playAd(callback: (isWatched: boolean) => void, onFailed?: () => void) {
    const ad = AdUtil.rewardedVideoAd;
    if (AdUtil.playing || !ad) return;
    AdUtil.playing = true;
    AdUtil.closeCallback = callback;
    later(END_TIMEOUT, () => {
      if (AdUtil.closeCallback === callback) AdUtil.playing = false;
    });
    try {
      await showOrReload(ad);
    } catch (error) {
      AdUtil.playing = false;
      reportError("the ad was not shown", error);
      onFailed?.();
    }
  }

  private static onClosed(isWatched: boolean) {
    AdUtil.playing = false;
    // Until WeChat has loaded the next one.
    if (isWatched && host.kind === "wechat") AdUtil.adLoaded = false;
    const callback = AdUtil.closeCallback;
    AdUtil.closeCallback = undefined;
    callback?.(isWatched);
  }
}

async function showOrReload(ad: RewardedVideoAd) {
  try {
    await ad.show();
  } catch {
    await ad.load();
    await ad.show();
  }
}
