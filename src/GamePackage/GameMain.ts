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

  /** The main screen is built or being built. */
  var __ENTER_GAME__: boolean;
}

registerFeature({ models: { ServerTimeModel }, views: { RollTipsView } });

/** Stay open if the player is already in the game when loading ends. */
const keptViews = { GuideView: true, MainUIPrepareView: true, TransitionView: true, BattleBeginView: true };

/** Starts the game once its tables are loaded, and again when a player has left it for the login. */
export class GameMain extends BasePackage {
  override atPackage = "GamePackage";
  _isInitGameState = false;

  override exportToWindow() {
    publish({ ...classes, Desc: DynamicConfigData.Desc });
  }

  initPackage() {
    ControllerManager.register("TransitionController", LoginUtil.TransitionController);
    ControllerManager.register("LoginController", LoginUtil.LoginController);
    ModelManager.register("TransitionModel", LoginUtil.TransitionModel);
    ModelManager.register("LoginModel", LoginUtil.LoginModel);
    ModelManager.register("ServiceCommitModel", LoginUtil.ServiceCommitModel);
  }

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
    // On a slow connection, the player's data may arrive before the models are created, and loading may end before this
    // bundle runs.
    if (LoginUtil.LoginModel.isEntering) Dispatcher.replayToNewListeners();
  }

  onUILoaded() {
    if (!this._isInitGameState) this.initGame();
    publish({ Desc: DynamicConfigData.Desc });
    if (globalThis.__ENTER_GAME__) ViewManager.backToMainView(keptViews);
    else FlowManager.enterGameScene();
    // Screens listen only once they are built. The home screen takes the longest.
    const replayEvents = () => Scheduler.scheduleNextFrame(() => Dispatcher.goDischarge());
    const home = ViewManager.getView<string>("MainUIView");
    if (home) home.whenBuilt(replayEvents);
    else replayEvents();
  }

  /** Returns to the login without reloading the page. All data of the player must be removed. */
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
    RedManager.clear(); // removing the models may have changed the red dots
    SoundManager.stopAll();
    Dispatcher.clear();
    NetWork.getInstance.addEvent();
    LoginUtil.listen();
    this.listen();
    this.initPackage();
    this.initGame();
    // Open the login screen before unused pictures are unloaded, so that its own are kept: without a connection they
    // couldn't be loaded again.
    ModelManager.LoginModel.openLoginView();
    UIPackageManager.clearUnusedAssets(true);
  }
}

/** For classes in the bundles that were loaded before the game. */
function handDownModels() {
  const { PlayerModel, PlayerRoleModel, BlessModel, GuildModel, ServerTimeModel } = ModelManager;
  const { ChapterModel, RechargeModel, LoginModel } = ModelManager;
  const common = { PlayerModel, PlayerRoleModel, BlessModel, GuildModel, ServerTimeModel };
  Object.assign(SDKUtil, { ...common, ChapterModel, RechargeModel } satisfies Partial<typeof SDKUtil>);
  Object.assign(PHPUtil, { ...common, LoginModel } satisfies Partial<typeof PHPUtil>);
  Object.assign(LoginUtil, { PlayerModel });
}

publish({ GameMain });
