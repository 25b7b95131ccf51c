import { lacksChineseFont } from "#engine";

const CHINESE = {
  slow: "网络较慢，请稍候…",
  reconnecting: "正在重新连接…",
  trouble: "网络异常",
  advice: "当前网络状况不佳，请在稳定的网络环境重试",
  retry: "重 试",
};

const LATIN: typeof CHINESE = {
  slow: "The network is slow, please wait...",
  reconnecting: "Connecting again...",
  trouble: "No connection",
  advice: "Please try again on a steady network",
  retry: "Retry",
};

/** What the loading screen says. It speaks when the network fails, so it can't fetch a font that the device lacks. */
export const firstWords = () => (lacksChineseFont() ? LATIN : CHINESE);
