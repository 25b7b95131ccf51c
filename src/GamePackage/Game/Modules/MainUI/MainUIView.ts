import {
  AssetFileCacheManager,
  blockTapsBehind,
  COVER_SECONDS,
  ConfigManager,
  Dispatcher,
  DownloadManager,
  FileCacheManager,
  ignoreTouches,
  LayerDepth,
  PreloadUtil,
  runInSteps,
  type Steps,
  UICacheManager,
  UIPackageManager,
  ViewManager,
  warmUpScreen,
} from "#core";
import { withTimeout } from "#engine";
import {
  BindManager,
  DynamicConfigData,
  HomeDot,
  LogUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  refreshHomeDots,
  SpineUtil,
  windowOf,
  withHomeDotLimit,
} from "#game";
import { LoginUtil } from "#login";
import { LoadingPHPUtil, PHPUtil, ReportStepType } from "#net";
import { KitEvent, type StepwiseScreenBuilder } from "#uikit";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { globals } from "../../../../main/globals";
import { BattleCampType } from "../Battle/Const/enums";
import type { BattleScene } from "../Battle/Scene/BattleScene";
import { landscapePictures } from "../Battle/Scene/RollBgCom";
import { BattleObjPoolUtil } from "../Battle/Tools/BattleObjPoolUtil";
import { BattleChapter } from "../Chapter/BattleChapter";
import { CoinFlights } from "./CoinFlights";
import type { EquipMakeItem } from "./Furnace/EquipMakeItem";
import { IdleHints, situation } from "./IdleHints";
import type { MainUIBottom } from "./MainUIBottom";
import { showSaleGains } from "./saleGains";

declare global {
  interface EventNames {
    GuildActivity_OpenRemind: [activity: { activityId: number }];
    GuildActivity_EndRemind: [activity: { activityId: number }];
    /** Test command: "0" hides the buttons around the battle, any other number shows them. */
    MainUI_ViewHideBtn: [value: string];
    MainUIView_Show: unknown;
    /** Closes the training panel, because it covers something that a guide points at. */
    MainUIView_closeOpenPanel: unknown;
    /** Opens the training panel and points at this attribute; 0 means the basic attribute with the lowest level. */
    Attr_Guide_CLick: [attribute: number | string];
  }
}

/** Seconds after the home screen was built. The login's screens close after both, which takes a long frame. */
const ENTRANCE_DELAY = 0.3;
const SETTLE_DELAY = 0.5;
/** Seconds that the loading screen waits for the battle's background. */
const LANDSCAPE_TIMEOUT = 10;
/** Seconds until the current chapter is requested again if the battle hasn't started. */
const BATTLE_RETRY = 3;
/** Seconds between two clean-ups of the battle's object pools. */
const POOL_CHECK = 60;
/** The flying icons' pictures count as in use under this name, so that they stay loaded with the home screen. */
const FLYING_ICONS = "IconFlyUtil";
const FIRST_LANDSCAPE = "FirstLandscape";
/** For accounts with this text in their name, the client records which files each guide needs. */
const RECORDER = "Down_XX";
/** Packages that a new player needs within seconds. */
const WANTED_AT_ONCE = ["Guide", "ItemTips"];
/** Id of the guild boss (`DreamlandBoss`) among the guild's activities. */
const DREAMLAND = 3;

/** Stays open below all other screens. */
export class MainUIView extends windowOf("MainUI/MainUIView") {
  override _rootDepth = LayerDepth.MainUI;
  override _defaultBg = "Bg/MainUI.jpg";
  protected override isLarge = true;
  /** The loading screen's progress bar is full by then, so nobody notices missing frames. */
  protected override unseenFor = 200;
  private panelSteps?: Steps;
  private stopPanels?: () => void;

  /** Undefined until the chapter is known. */
  battleObj?: BattleScene;
  private readonly retryBattle = () => this.startBattle();
  private landscape = Promise.resolve();
  private bar?: MainUIBottom;
  private equipMakeItem?: EquipMakeItem;
  private readonly coins = new CoinFlights();
  private readonly idleHints = new IdleHints(() => !!this.equipMakeItem?.isAtWork);
  private wasSeen = false;
  /** The one whose reminder has appeared or ended last. */
  private currentActivityInfo?: { activityId: number };

  override init() {
    if (ModelManager.LoginModel.getUserName().includes(RECORDER)) PreloadUtil.startRecord();
    else PreloadUtil.isOpen = true;
    UIPackageManager.preload(WANTED_AT_ONCE);
    this.needsNoLazyPages = ModelManager.ChapterModel.ChapterId === 1;
    DownloadManager.holdMusicDownloads(this.needsNoLazyPages);
    this.landscape = fetchLandscape(this._defaultBg);
  }

  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    UICacheManager.initViewLoadData(FLYING_ICONS, FLYING_ICONS);
    // The home screen needs these tables. The timer that unpacks them after the start may not have finished.
    for (const table of ConfigManager.unpackedEarly) yield void ConfigManager.get(table);
    // Built after `SETTLE_DELAY` seconds, or when the player opens one.
    parts.postponed = ["trainPanel", "magicEquipPanel"];
    yield* super.prepare(parts);
    const root = this.buildEarly(parts);
    // So that the background is ready when the screen is shown.
    this.setBg(this._defaultBg, true);
    yield* this.bindParts();
    yield* warmUpScreen(root);
    this.panelSteps = this.buildPanels(parts);
  }

  private *buildPanels(parts: StepwiseScreenBuilder): Steps {
    const { magicEquipPanel, trainPanel } = this.ui;
    yield* parts.buildPostponed();
    BindManager.bindMainPlayerUpgrade(trainPanel.ui.training);
    trainPanel.ui.btn_close.addClickListener(() => this.closeOpenPanel());
    yield;
    BindManager.bindMainUIMagicEquipPanel(magicEquipPanel);
  }

  private finishPanels() {
    while (this.panelSteps?.next().done === false);
  }

  override _initUI() {
    LoadingPHPUtil.reportStep(ReportStepType.ENTER_MAIN_UI);
    LogUtil.fillUserInfos();
    this.ui.btn_openTest.visible = !globals.__IS_RELEASE__;
    ViewManager.mainBottomBtns = this.bar;
    if (this.view) this.bar?.addToWin(this.view);
    this.scheduleOnce(() => this.enter(), ENTRANCE_DELAY);
    this.scheduleOnce(() => this.settle(), SETTLE_DELAY);
    this.schedule(() => BattleObjPoolUtil.onOrganizeObj(), POOL_CHECK);
    void this.closeLoadingScreen();
    FileCacheManager.setIntForKey("hadEnterGame", 1, false, true);
    if (ModelManager.LoginModel.moduleCheckFinished) this.ModuleOpen_CheckFinish();
    if (LoadingConfig.isCloseCache()) SpineUtil.clearSpineAllPool();
    Dispatcher.dispatchEvent("guide_first");
    this.module_open();
  }

  private async closeLoadingScreen() {
    await withTimeout(LANDSCAPE_TIMEOUT, this.landscape);
    if (!this._isClosing) Dispatcher.dispatchEvent("TransitionDegree_close");
  }

  private *bindParts(): Steps {
    const { ui } = this;
    const steps = [
      () => (this.bar = BindManager.bindMainUIBottom(ui.mainBottom)),
      () => BindManager.bindMainUIAvatar(ui.MainUIAvatar),
      () => BindManager.bindMainUIEquipPanel(ui.equipPanel),
      () => (this.equipMakeItem = BindManager.bindEquipMakeItem(ui.equipMakeItem)),
      () => BindManager.bindTitlePanelItem(ui.titlePanel),
      () => BindManager.bindMainUIMutual(ui.MainUIMutual),
      () => BindManager.bindMainUIAttrUpShow(ui.attrUpShow),
      () => BindManager.bindMainTaskView(ui.taskPanel),
    ];
    for (const bind of steps) {
      yield;
      bind();
    }
  }

  override _addRed() {
    RedManager.register("M_Grade", withHomeDotLimit(this.ui.titlePanel.ui.img_red, HomeDot.Ready));
    RedManager.register("M_MagicEquip", withHomeDotLimit(this.ui.btn_equipState.ui.img_red, HomeDot.Growth));
  }

  override _initEvent() {
    const { ui } = this;
    ui.btn_openTest.addClickListener(() => ViewManager.open("CardTestView"));
    ui.btnAttrs.addClickListener(() => ViewManager.open("AttributeReview"));
    ui.btnPlan.addClickListener(() => ViewManager.open("EquipPlanMainView"));
    ui.btn_equipState.addSingleTapListener(() => this.switchEquipmentPanel());
    ui.btn_guildActivity.addClickListener(() => this.joinGuildActivity());
    ui.btn_train.addClickListener(() => this.openTraining());
  }

  private enter() {
    this.startBattle();
    ModelManager.SettingModel.updateSettingRed();
    Dispatcher.dispatchEvent("MainUIView_In");
  }

  /** Work that the first frame doesn't need. */
  private settle() {
    UIPackageManager.initCommonPackage();
    ModelManager.GuideModel.reportGuide();
    ModelManager.LoginModel.mainUIInited = true;
    ViewManager.hadEnterGame = true;
    ViewManager.checkEnterPowerSaveMode();
    AssetFileCacheManager.isCanClear = true;
    if (this.panelSteps) this.stopPanels = runInSteps("the hidden panels", this.panelSteps, () => {});
    Dispatcher.dispatchEvent("MainUIView_delay");
  }

  override _onActived() {
    Dispatcher.dispatchEvent("money_change", {});
    this.checkWeakGuide();
    this.equipMakeItem?.onShow();
  }

  /** The furnace is visible until the window that covers the home screen has finished its opening animation. */
  override _onUnActived() {
    this.scheduleOnce(() => {
      if (!this._isActive) this.equipMakeItem?.onHide();
    }, COVER_SECONDS);
  }

  override setVisible(visible: boolean) {
    super.setVisible(visible);
    Dispatcher.dispatchEvent("MainUIView_Show");
  }

  override _exit() {
    DownloadManager.holdMusicDownloads(false);
    this.stopPanels?.();
    this.equipMakeItem?.onShow();
    this.idleHints.cancel();
    this.coins.cancel();
    UICacheManager.clearViewLoadData(FLYING_ICONS);
  }

  MainUIView_In() {
    Dispatcher.dispatchEvent("view_show_action");
  }

  /** When the opening animation played after the screen was built (`enter`), the loading screen still covered it. */
  override _onUIShowAgain() {
    if (!this.wasSeen) Dispatcher.dispatchEvent("view_show_action");
    this.wasSeen = true;
  }

  view_show_action() {
    this.play("t0");
  }

  MainUIView_TypeChange(_event: string, page?: string) {
    this.setPages({ sheet: "closed" });
    if (page === "magicEquip" && !this.ui.magicEquipPanel.visible) this.switchEquipmentPanel();
    this.checkWeakGuide();
  }

  /** The player has pressed the device's back key or the browser's back button. */
  Close_Top_View() {
    ViewManager.closeTopView(DynamicConfigData.t_ViewBack);
  }

  // Newly unlocked features

  ModuleOpen_CheckFinish() {
    this.module_open();
    LoginUtil.ServiceCommitModel.feedBackMy();
    if (!LoadingConfig.publicSetting) {
      PHPUtil.getClientPublicSetting(() => {
        Dispatcher.dispatchEvent("gameclub_change");
        Dispatcher.dispatchEvent("Get_ClientPublicSetting");
      });
    }
    ModelManager.LoginModel.moduleCheckFinished = false;
  }

  module_open() {
    this.ui.btnPlan.visible = ModuleUtil.isOpen(ModuleId.EquipPlanMainView.id);
    this.ui.btn_equipState.visible = ModuleUtil.isOpen(ModuleId.GodEquip.id);
  }

  // Battle

  startBattle() {
    if (this.battleObj) return;
    this.schedule(this.retryBattle, BATTLE_RETRY);
    ModelManager.ChapterModel.updateChapterData(
      this.whileOpen(() => this.bindBattle()),
      undefined,
      false,
    );
  }

  private bindBattle() {
    if (this.battleObj || ModelManager.ChapterModel.ChapterId === 0) return;
    this.unschedule(this.retryBattle);
    const { BattleScene: stage, MainUIChapter, MainUIMutual, mist } = this.ui;
    this.battleObj = BindManager.bindBattle(stage);
    this.battleObj.setData(new BattleChapter(this.battleObj, MainUIChapter, mist));
    // Releasing the background earlier would cancel downloads for which the loading screen waits.
    void this.landscape.then(() => UICacheManager.clearViewLoadData(FIRST_LANDSCAPE));
    for (const part of [MainUIMutual.ui.list_btns, stage])
      part.on(KitEvent.SizeChanged, () => this.keepBattleBelowButtons());
    this.keepBattleBelowButtons();
  }

  /** Health bars and numbers stay below the chapter's title and the lowest row of buttons. */
  private keepBattleBelowButtons() {
    const { BattleScene: scene, MainUIMutual, MainUIChapter } = this.ui;
    const { com_battle: field } = scene.ui;
    const ground = scene.y + field.y + field.ui.loader_player_left.y;
    const ends = [MainUIMutual.ui.list_btns, MainUIChapter.ui.com_title].map(({ y, height }) => y + height);
    if (this.battleObj) this.battleObj.battleUtil.headroom = ground - Math.max(...ends);
  }

  /** Test command: ends the current battle, so that `testFight` begins. */
  Battle_Scene_Test() {
    this.battleObj?.battleParam.onBattleWin(this.battleObj.triggerLevel, BattleCampType.Right, []);
  }

  Battle_Chapter_Start() {
    this.startBattle();
  }

  money_change(_event: string, changed: Record<number, boolean>, updateCode?: number) {
    this.coins.animateGain(changed, updateCode, this.ui.equipMakeItem.ui.equipMakePanel.ui.txt_consume);
  }

  // Equipment and furnace

  private switchEquipmentPanel() {
    this.finishPanels();
    const { magicEquipPanel, btn_equipState } = this.ui;
    const showsMagic = !magicEquipPanel.visible;
    magicEquipPanel.visible = showsMagic;
    this.ui.equipPanel.setPages({ showEquip: showsMagic ? 0 : 1 });
    btn_equipState.text = DynamicConfigData.Desc[showsMagic ? "GodEquip_Equip" : "GodEquip_God"];
    refreshHomeDots();
  }

  MainUIView_getMoney(_event: string, gains: { addExp?: number | string; addGold?: number | string }) {
    if (showSaleGains(this.ui, gains)) this.play("getMoney");
  }

  furnace_Figue_Refresh() {
    if (this.equipMakeItem?.spineId !== `${ModelManager.EquipModel.getSpineValue("id")}`)
      this.equipMakeItem = BindManager.bindEquipMakeItem(this.ui.equipMakeItem);
  }

  Furnace_RefreshFigue() {
    this.furnace_Figue_Refresh();
  }

  Furnace_Info_Change(_event: string, isLogin?: boolean) {
    if (isLogin) this.furnace_Figue_Refresh();
  }

  // Training panel

  /** If so, the panel covers the furnace. */
  get isTraining() {
    return this.pageOf("sheet") === "open";
  }

  private openTraining() {
    if (this.isTraining) return;
    this.finishPanels();
    this.setPages({ sheet: "open" });
    ignoreTouches(this.ui.trainPanel, this.touchBlockSeconds);
    this.play("openSheet");
    this.checkWeakGuide();
  }

  MainUIView_closeOpenPanel() {
    this.closeOpenPanel();
  }

  override closeOpenPanel() {
    if (!this.isTraining) return false;
    blockTapsBehind(this.ui.trainPanel);
    this.setPages({ sheet: "closed" });
    this.checkWeakGuide();
    // Windows may have waited until the panel is closed.
    Dispatcher.dispatchEvent("view_close", "trainPanel");
    return true;
  }

  Attr_Guide_CLick() {
    this.openTraining();
  }

  // Hints for an idle player

  checkWeakGuide() {
    this.idleHints.check(situation(!this.isTraining));
  }

  Guide_end() {
    this.checkWeakGuide();
  }

  MainTask_update() {
    this.checkWeakGuide();
  }

  equip_change() {
    this.checkWeakGuide();
  }

  // Reminders of guild activities

  GuildActivity_OpenRemind(_event: string, activity: { activityId: number }) {
    this.currentActivityInfo = activity;
    this.ui.btn_guildActivity.visible = true;
  }

  GuildActivity_EndRemind(_event: string, activity: { activityId: number }) {
    this.currentActivityInfo = activity;
    this.ui.btn_guildActivity.visible = false;
  }

  private joinGuildActivity() {
    if (this.currentActivityInfo?.activityId !== DREAMLAND) return;
    this.ui.btn_guildActivity.visible = false;
    ViewManager.openByName(ModuleId.DreamlandBoss.view);
  }

  /** For screenshots of the battle. */
  MainUI_ViewHideBtn(_event: string, value: string) {
    const isShown = Boolean(Number.parseInt(value, 10));
    this.ui.btn_openTest.visible = isShown;
    this.ui.MainUIMutual.visible = isShown;
  }
}

/**
 * The home screen's background and the landscape of the player's chapter stay in memory until the battle uses them.
 * Resolves when everything has loaded or failed.
 */
async function fetchLandscape(background: string) {
  UICacheManager.initViewLoadData(FIRST_LANDSCAPE);
  const chapter = DynamicConfigData.t_Chapter[ModelManager.ChapterModel.ChapterId];
  if (!chapter) return;
  const paths = [background, ...landscapePictures(DynamicConfigData.t_fight[chapter.monsterFight].map)];
  await Promise.all(
    paths.map(
      (path) => new Promise((resolve) => UICacheManager.load(FIRST_LANDSCAPE, path, "texture", resolve)),
    ),
  );
}
