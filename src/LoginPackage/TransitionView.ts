import { Dispatcher, LayerDepth, RollTipsUtil, viewOf } from "#core";
import { later } from "#engine";
import { host } from "#host";
import { LoadingScreen } from "../main/LoadingScreen";
import { stage } from "../main/stage";
import { AgentConfiger } from "./AgentConfiger";
import { FlowManager } from "./FlowManager";
import { LoginDesc } from "./LoginDesc";
import { LoginUtil } from "./LoginUtil";

/** Seconds in which the bar reaches what has been loaded, and its end, for which the game waits. */
const BAR_TIME = 1;
const LAST_TIME = 0.3;
/** So many seconds without anything new are worth a word to the player. */
const SLOW_NOTICE_DELAY = 6;

/** Shows on the way into the game how much of it has been loaded, and says when all of it has. */
export class TransitionView extends viewOf("Login/TransitionView") {
  override _rootDepth = LayerDepth.FaceWindow;
  private isFull = false;
  private stopWatch?: () => void;

  override _initUI() {
    stage.isThrottled = true;
    this.showLandscape();
    this.ui.logo.setURL(LoginUtil.logo);
    this.ui.logo.visible = LoginUtil.hasLogo;
    this.ui.pb_speed.max = 100;
    this.ui.pb_speed.value = 0;
    this.TransitionDegree_Update();
  }

  /** That of the loading screen. Whoever has been in the game before finds it gone, and gets it from the content server. */
  private showLandscape() {
    const { loader_bg } = this.ui;
    if (LoadingScreen.backgroundTexture) loader_bg.setTexture(LoadingScreen.backgroundTexture);
    else loader_bg.url = "loading/loading_bg.jpg";
  }

  override _initEvent() {
    this.ui.loader_back.addClickListener(() => FlowManager.backToLoading());
    this.ui.privacy.addClickListener(async () => {
      if (await host.copyText(AgentConfiger.PrivacyPolicyPath))
        RollTipsUtil.loginShow(LoginDesc.Privacy_Copy);
    });
  }

  TransitionDegree_UpdateStart() {
    this.ui.pb_speed.value = 0;
    this.TransitionDegree_Update();
  }

  TransitionDegree_Update() {
    const { TransitionModel } = LoginUtil;
    const share = TransitionModel.getTotal() > 0 ? TransitionModel.getNum() / TransitionModel.getTotal() : 0;
    this.showShare(this.ui.pb_speed.value);
    this.ui.pb_speed.tweenValue(share * 100, TransitionModel.isComplete() ? LAST_TIME : BAR_TIME, {
      onStep: (percent) => this.showShare(percent),
      onEnd: () => {
        this.isFull = TransitionModel.isComplete();
        this.finish();
      },
    });
    this.stopWatch?.();
    this.stopWatch = later(SLOW_NOTICE_DELAY, () => {
      this.ui.title.text = LoginDesc.login_slow;
    });
  }

  /** The number runs with the bar. */
  private showShare(percent: number) {
    this.ui.title.text = `${LoginDesc.Transition_text}${Math.floor(percent)}%)`;
  }

  Login_PlayerDataFinished() {
    this.finish();
  }

  /** The home screen stands, and comes to life behind this one. */
  TransitionDegree_close() {
    stage.isThrottled = false;
  }

  /** Without its player the game would show an empty world. Data that come again, after a lost line, end nothing more. */
  private finish() {
    if (!this.isFull || !LoginUtil.LoginModel.hasPlayerData) return;
    this.isFull = false;
    Dispatcher.dispatchEvent("TransitionDegree_UpdateEnd");
  }

  /** It ends by itself, and has a button for whoever has waited for too long. */
  override goBack() {}

  override _exit() {
    stage.isThrottled = false;
    this.stopWatch?.();
    Dispatcher.dispatchEvent("TransitionView_exit");
  }
}
