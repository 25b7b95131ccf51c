import { lacksChineseFont } from "#engine";

const CHINESE = {
  slow: "网络较慢，请稍候…",
  reconnecting: "正在重新连接…",
  trouble: "网络异常",
  advice: "当前网络状况不佳，请在稳定的网络环境重试",
  retry: "重 试",
  noPicture: "这个浏览器无法显示游戏画面\n请在它的设置里开启硬件加速，或换一个较新的浏览器",
  lostPicture: "画面丢失了，点此重新进入",
};

const LATIN: typeof CHINESE = {
  slow: "The network is slow, please wait...",
  reconnecting: "Connecting again...",
  trouble: "No connection",
  advice: "Please try again on a steady network",
  retry: "Retry",
  noPicture:
    "This browser can't show the game.\nTurn on hardware acceleration in its settings, or use a newer one.",
  lostPicture: "The picture is lost. Tap to enter again.",
};

/**
 * Available before the text tables are loaded. In English if the device has no Chinese font, because the game's own
 * font might not load either.
 */
export const startupTexts = () => (lacksChineseFont() ? LATIN : CHINESE);
