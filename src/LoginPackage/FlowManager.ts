import { SoundManager, ViewManager } from "#core";
import { publish } from "#engine";
import { host } from "#host";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import { SDKHelp } from "./Utils/SDKHelp";

/** The client's large steps: into the game's world, and all the way back. */
export class FlowManager {
  static init() {}

  /** The main screen is built unseen; the login shows it when it goes itself. */
  static enterGameScene() {
    LoginUtil.LoginModel.reach(LoginPhase.BuildingMainScreen);
    ViewManager.open("MainUIView", {}, () => ViewManager.hide("MainUIView"));
    ViewManager.open("BroadcastView");
  }

  /** Starts the client anew, from its first scene. */
  static backToLoading() {
    SDKHelp.logout();
    SoundManager.stopAll();
    host.restart();
  }

  /** The same after a logout; the host's SDK is logged out when asked. */
  static backToLogin(logout = false) {
    if (logout) return FlowManager.backToLoading();
    SoundManager.stopAll();
    host.restart();
  }
}

declare global {
  interface PublishedClasses {
    FlowManager: typeof FlowManager;
  }
}

publish({ FlowManager });
