import { SoundManager, ViewManager } from "#core";
import { publish } from "#engine";
import { host } from "#host";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import { SDKHelp } from "./Utils/SDKHelp";

export class FlowManager {
  static init() {}

  /** The login shows the main screen when its own screens close. */
  static enterGameScene() {
    LoginUtil.LoginModel.reach(LoginPhase.BuildingMainScreen);
    ViewManager.open("MainUIView", {}, () => ViewManager.hide("MainUIView"));
    ViewManager.open("BroadcastView");
  }

  static backToLoading() {
    SDKHelp.logout();
    SoundManager.stopAll();
    host.restart();
  }

  /** `logout`: also logs out of a native app's SDK. */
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
