import {
  ConfigManager,
  Dispatcher,
  RollTipsView,
  Scheduler,
  SoundManager,
  StringUtil,
  UIPackageManager,
  ViewManager,
} from "#core";
import { Clock, publish } from "#engine";
import { FlowManager, type LoginModel, LoginUtil, SDKUtil, type TransitionModel } from "#login";
import { LoadingPHPUtil, NetWork, PHPUtil, ReportStepType } from "#net";
import { BasePackage } from "../LoadingPackage/BasePackage";
import { DynamicConfigData } from "./Configs/DynamicConfigData";
import { ActivityMap } from "./Game/FMVC/Core/ActivityMap";
import { ControllerManager } from "./Game/FMVC/Core/ControllerManager";
import { ModelManager } from "./Game/FMVC/Core/ModelManager";
import { registerFeature } from "./Game/FMVC/Core/registerFeature";
import { ViewGroup } from "./Game/FMVC/Core/ViewGroup";
import { RedManager } from "./Game/Manager/RedManager";
import { SpinePool } from "./Game/Manager/SpinePool";
import { ModuleUtil } from "./Game/Utils/ModuleUtil";
import { ServerTimeModel } from "./Game/Utils/ServerTimeModel";
import { StringFilterUtil } from "./Game/Utils/StringFilterUtil";
import { classes } from "./published";

declare global {
  interface PublishedClasses {
    GameMain: typeof GameMain;
  }

  interface Views {
    RollTipsView: RollTipsView;
  }

  interface Models {
    LoginModel: LoginModel;
    ServiceCommitModel: typeof LoginUtil.ServiceCommitModel;
    TransitionModel: TransitionModel;
    ServerTimeModel: ServerTimeModel;
  }

  /** The game's world has been entered since the client started or last went back to the login. */
  var __ENTER_GAME__: boolean;
}

registerFeature({ models: { ServerTimeModel }, views: { RollTipsView } });

/** Screens that stay when the player comes back to the game from a reload of its resources. */
const staying = { GuideView: true, MainUIPrepareView: true, TransitionView: true, BattleBeginView: true };

/** The game bundle's way in: starts the game when its tables are there, and anew after every return to the login. */
export class GameMain extends BasePackage {
  override atPackage = "GamePackage";
  _isInitGameState = false;

  override exportToWindow() {
    publish({ ...classes, Desc: DynamicConfigData.Desc });
  }

  /** The login's own models and controllers are the game's too. */
  initPackage() {
    ControllerManager.register("TransitionController", LoginUtil.TransitionController);
    ControllerManager.register("LoginController", LoginUtil.LoginController);
    ModelManager.register("TransitionModel", LoginUtil.TransitionModel);
    ModelManager.register("LoginModel", LoginUtil.LoginModel);
    ModelManager.register("ServiceCommitModel", LoginUtil.ServiceCommitModel);
  }

  /** The tables may have come before the bundle. */
  startGame() {
    this.listen();
    if (ConfigManager.isLoadComplete) this.initGame();
    else Dispatcher.addEventListener("Config_loadEnd", () => this.initGame(), this);
  }

  private listen() {
    Clock.onResume = () => Dispatcher.dispatchEvent("APP_ENTER_FOREGROUND");
    Dispatcher.addEventListener("game_restart", () => this.game_restart(), this);
    Dispatcher.addEventListener("TransitionDegree_UpdateEnd", () => this.onUILoaded(), this);
    Dispatcher.addEventListener("clear_SpineAllPool", () => SpinePool.clear(), this);
  }

  initGame() {
    this._isInitGameState = true;
    LoadingPHPUtil.reportStep(ReportStepType.GAME_INIT_START);
    StringUtil.Desc = DynamicConfigData.Desc;
    ControllerManager.init();
    ActivityMap.initConfig();
    ModelManager.init();
    ViewManager.setData({ mViewGroup: ViewGroup, mModuleUtil: ModuleUtil });
    SoundManager.UISoundConfig = DynamicConfigData.t_sound;
    StringFilterUtil.loadFilterData();
    RedManager.isModuleOpen = ModuleUtil.hasModuleOpen;
    RedManager.start();
    LoadingPHPUtil.reportStep(ReportStepType.GAME_INIT_END);
    handDownModels();
    // On a slow line the player's data have come before the models, and the end of the progress before this bundle.
    if (LoginUtil.LoginModel.isEntering) Dispatcher.replayToNewListeners();
  }

  /** Everything is there: into the world, or back to its main screen. */
  onUILoaded() {
    if (!this._isInitGameState) this.initGame();
    publish({ Desc: DynamicConfigData.Desc });
    if (globalThis.__ENTER_GAME__) ViewManager.backToMainView(staying);
    else FlowManager.enterGameScene();
    // What has happened so far is for the main screen too, once its longest frame is over.
    const discharge = () => Scheduler.scheduleNextFrame(() => Dispatcher.goDischarge());
    const home = ViewManager.getView<string>("MainUIView");
    if (home) home.whenBuilt(discharge);
    else discharge();
  }

  /** Back to the login without a reload. Nothing that belongs to the player may stay. */
  game_restart() {
    LoginUtil.LoginModel.goBack();
    NetWork.getInstance.close();
    ModuleUtil.clear();
    ViewManager.clear();
    ViewManager.clearData();
    Scheduler.unscheduleAll();
    RedManager.clear();
    ControllerManager.clear();
    ModelManager.clear();
    RedManager.clear(); // models may have published a last change
    SoundManager.stopAll();
    Dispatcher.clear();
    NetWork.getInstance.addEvent();
    LoginUtil.listen();
    this.listen();
    this.initPackage();
    this.initGame();
    // First: the login screen keeps its package, which a device without files couldn't fetch while the servers are gone.
    ModelManager.LoginModel.openLoginView();
    UIPackageManager.clearUnusedAssets(true);
  }
}

/** The bundles below read some of the game's models. */
function handDownModels() {
  const { PlayerModel, PlayerRoleModel, BlessModel, GuildModel, ServerTimeModel } = ModelManager;
  const { ChapterModel, RechargeModel, LoginModel } = ModelManager;
  const common = { PlayerModel, PlayerRoleModel, BlessModel, GuildModel, ServerTimeModel };
  Object.assign(SDKUtil, { ...common, ChapterModel, RechargeModel } satisfies Partial<typeof SDKUtil>);
  Object.assign(PHPUtil, { ...common, LoginModel } satisfies Partial<typeof PHPUtil>);
  Object.assign(LoginUtil, { PlayerModel });
}

publish({ GameMain });
