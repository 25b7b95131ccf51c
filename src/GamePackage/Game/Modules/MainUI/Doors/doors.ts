import { doorOf } from "#game";
import { host } from "#host";
import { AgentConfiger, LoginUtil, SDKUtil } from "#login";
import { LoadingConfig } from "../../../../../LoadingPackage/LoadingConfig";
import { values } from "../../../../../main/values";

/** Doors of features that the game doesn't have yet. Each takes its own along, into its `index.ts`, when it comes. */
export const awaitedDoors = [
  doorOf("Facebook", "MainUI_Facebook", {
    redType: "M_FACEBOOK",
    checkShowFunc: () =>
      !SDKUtil.isVerifyApp() &&
      (LoadingConfig.isOverseasGame() || values.__AGENT_CODE__ === "test") &&
      LoginUtil.getFacebook() === 1,
  }),
  doorOf("GameClub", () => "游戏圈", {
    redType: "M_GAME_CLUB",
    checkShowFunc: () =>
      host.kind !== "bytedance" &&
      Object.keys(LoadingConfig.publicSetting?.data ?? {}).length > 0 &&
      AgentConfiger.showGameClub(),
  }),
];
