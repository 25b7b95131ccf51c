import { SoundManager, ViewManager } from "#core";
import { publish } from "#engine";
import { host } from "#host";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import { SDKHelp } from "./Utils/SDKHelp";

/** Switches between the login and the game. */
export class FlowManager {
  static init() {}

  /** Builds the main screen, hidden. The login shows it when its own screens close. */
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

  /** With `logout`, the player is also logged out of a native app's SDK. */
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
