import { Controller, Dispatcher, PreloadUtil } from "#core";
import { published } from "#engine";
import { DynamicConfigData } from "#game";
import { AdState } from "#login";
import { LoadingPHPUtil, RPCReq } from "#net";

declare global {
  interface EventNames {
    /** The player has opened a screen. If it offers a video, the game server is told. */
    openView_mark: [view: string, index?: number];
  }
}

/** The player has seen a button that offers a video. The other values are in `AdState`. */
const OFFERED = 4;
/** The operators have changed the version information. */
const VERSION_RECORD = 1;

const ignored = () => {};

export class VideoAndShareReports extends Controller {
  PlayAd_State(_event: string, { adId, state }: { adId: number | string; state: AdState }) {
    const report = { id: String(adId), type: state };
    if (state === AdState.Watched) RPCReq.sendReliably("Player_ViewAdvert", report);
    else RPCReq.sendNow("Player_ViewAdvert", report, ignored);
  }

  openView_mark(_event: string, view: string, index = 1) {
    const mark = DynamicConfigData.t_ViewMark?.[view]?.[index];
    if (mark) RPCReq.sendNow("Player_ViewAdvert", { id: String(mark.adId), type: OFFERED }, ignored);
  }

  /** The connection may have died while the player was in the other app. */
  Player_WeChatShare() {
    RPCReq.sendReliably("Player_WeChatShare", {});
  }

  Player_WeChatSubscribe(_event: string, subscription: Requests["Player_WeChatSubscribe"]["request"]) {
    RPCReq.sendReliably("Player_WeChatSubscribe", subscription);
  }

  Player_OpTypeInformRefresh(_event: string, { type }: Pushes["Player_OpTypeInformRefresh"]) {
    if (type !== VERSION_RECORD) return;
    LoadingPHPUtil.getVersion(({ data }) => {
      const config = published("LoadingConfig");
      if (!config || !data) return;
      config.getVerData = data;
      Dispatcher.dispatchEvent("PhpInfo_Update");
    });
  }

  Guide_stepRecord(_event: string, step: number | string) {
    PreloadUtil.loadPreloadAssetByLevel(step);
  }
}
