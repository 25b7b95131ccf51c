import { Dispatcher, LayerDepth, viewOf } from "#core";
import { later } from "#engine";
import { LoadingScreen } from "../main/LoadingScreen";
import { stage } from "../main/stage";
import { AgentConfiger } from "./AgentConfiger";
import { copyAndTell } from "./copyAndTell";
import { FlowManager } from "./FlowManager";
import { LoginDesc } from "./LoginDesc";
import { LoginUtil } from "./LoginUtil";

/**
 * In `BAR_SECONDS` the bar catches up with the loading progress, in `LAST_BAR_SECONDS` it fills up at the end. The game
 * only waits for the latter.
 */
const BAR_SECONDS = 1;
const LAST_BAR_SECONDS = 0.15;
/** Seconds without progress. */
const SLOW_NOTICE_DELAY = 6;

/** Progress screen while entering the game. */
export class TransitionView extends viewOf("Login/TransitionView") {
  override _rootDepth = LayerDepth.FaceWindow;
  private isFull = false;
  private cancelSlowNotice?: () => void;

  override _initUI() {
    stage.isThrottled = true;
    this.showBackground();
    this.ui.logo.setURL(LoginUtil.logo);
    this.ui.logo.visible = LoginUtil.hasLogo;
    this.ui.pb_speed.max = 100;
    this.ui.pb_speed.value = 0;
    this.TransitionDegree_Update();
  }

  /** Loads the picture again if the player was in the game before, which has freed it. */
  private showBackground() {
    const { loader_bg } = this.ui;
    if (LoadingScreen.backgroundTexture) loader_bg.setTexture(LoadingScreen.backgroundTexture);
    else loader_bg.url = "loading/loading_bg.jpg";
  }

  override _initEvent() {
    this.ui.loader_back.addClickListener(() => FlowManager.backToLoading());
    this.ui.privacy.addClickListener(() =>
      copyAndTell(AgentConfiger.PrivacyPolicyPath, LoginDesc.Privacy_Copy),
    );
  }

  TransitionDegree_UpdateStart() {
    this.ui.pb_speed.value = 0;
    this.TransitionDegree_Update();
  }

  TransitionDegree_Update() {
    const { TransitionModel } = LoginUtil;
    const progress =
      TransitionModel.getTotal() > 0 ? TransitionModel.getNum() / TransitionModel.getTotal() : 0;
    this.showProgress(this.ui.pb_speed.value);
    this.ui.pb_speed.tweenValue(
      progress * 100,
      TransitionModel.isComplete() ? LAST_BAR_SECONDS : BAR_SECONDS,
      {
        onStep: (percent) => this.showProgress(percent),
        onEnd: () => {
          this.isFull = TransitionModel.isComplete();
          this.finish();
        },
      },
    );
    this.cancelSlowNotice?.();
    this.cancelSlowNotice = later(SLOW_NOTICE_DELAY, () => {
      this.ui.title.text = LoginDesc.login_slow;
    });
  }

  private showProgress(percent: number) {
    this.ui.title.text = `${LoginDesc.Transition_text}${Math.floor(percent)}%)`;
  }

  Login_PlayerDataFinished() {
    this.finish();
  }

  /** From now on the game runs at full frame rate behind the progress screen. */
  TransitionDegree_close() {
    stage.isThrottled = false;
  }

  private finish() {
    if (!this.isFull || !LoginUtil.LoginModel.hasPlayerData) return;
    this.isFull = false;
    Dispatcher.dispatchEvent("TransitionDegree_UpdateEnd");
  }

  /** The screen closes by itself, and has a button of its own that leads back. */
  override goBack() {}

  override _exit() {
    stage.isThrottled = false;
    this.cancelSlowNotice?.();
    Dispatcher.dispatchEvent("TransitionView_exit");
  }
}
