/*
 * Shows a garden with its beds, buildings, level and the player's running theft, and turns taps
 * into requests or further windows. A repeating tick redraws everything that depends on time,
 * reading records through landOf and buildingOf. For the player's own garden these read the model;
 * for another player's, they read the answer kept in manorInfo. Events add effects or redraw
 * before the next tick, and those meant for the own garden return early when playerId is set.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  displayName,
  GameResType,
  IconFlyUtil,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  ModelManager,
  MoneyType,
  playEffect,
  RedManager,
  RollTips,
  screenCenterOf,
  serverTime,
  showComplete,
  showFigure,
  showProgress,
  TimeLib,
  upTo,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { LandPlot, LandState, startLoopingEffect } from "./LandPlot";
import { BUILDINGS, LANDS, LandEffect } from "./ManorModel";
import { drawAmount, ManorMoneyBoard } from "./ManorMoneyBoard";

/** Until the experience bar shows its new value. */
const FLASH_SECONDS = 0.3;
/**
 * Fixed for the effect, whatever amount was gained.
 */
const FLYING_HERBS = 10;
/** Of the buildings that move. */
const MODELS = { 1: { animation: "shuiche", x: 0, y: 108 }, 2: { animation: "daocaoren", x: 0, y: 0 } };
const SKELETON = "Spine/UI/yaozhuang";
/** Scales. */
const ANIMALS = { crane: 0.34, rabbit: 0.3, bee: 0.16, moth: 0.18 };

/**
 * `beds` must be filled before the first tick and the first tap, since both index into it; _initUI
 * therefore calls resetBeds before it adds the listeners and queries.
 */
export class ManorView extends windowOf("Manor/ManorView") {
  declare _args: { playerId?: number; playerName?: string };
  protected override backgroundPath = "Bg/Manor_bg.jpg";
  /** The garden's owner, if it isn't the player's own. */
  protected playerId?: number;
  /**
   * Filled for another player's garden alone; in the player's own it stays undefined and the model
   * is read instead.
   */
  protected manorInfo?: Records["ManorInfo"];
  protected readonly model = ModelManager.ManorModel;
  /**
   * Seconds between two ticks.
   */
  protected readonly pause: number = 0.5;
  /**
   * The bed with id 1 is at index 0.
   */
  private beds: LandPlot[] = [];
  /**
   * Keeps later queries and answers from adding a second schedule.
   */
  private isRunning = false;
  /**
   * Level and number of beds at the last comparison, from which AwardShowView_closeEnd tells what
   * is new.
   */
  private announced = { level: 0, beds: 0 };

  override _initUI() {
    const { ui } = this;
    ui.bgLoader.url = this.backgroundPath;
    this.playerId = this._args?.playerId;
    for (const id of [1, 2] as const) {
      const { animation, x, y } = MODELS[id];
      const holder = this.building(id).ui.modelLoader;
      playEffect(holder, SKELETON, animation, true).setPosition(x, y);
    }
    for (const animal of ["crane", "rabbit", "bee", "moth"] as const)
      showFigure(ui.land.ui[animal], `Spine/pet/${animal}`, ANIMALS[animal]);
    this.resetBeds();
    // The state is looked up at the moment of the tap, because resetBeds replaces the plots while
    // these listeners stay.
    for (const id of upTo(LANDS))
      this.land(id).ui.ground.addClickListener(() => this.tapLand(id, this.beds[id - 1].state));
    for (const id of upTo(BUILDINGS)) this.building(id).addClickListener(() => this.tapBuilding(id));
    ui.btn_back.addClickListener(() => this.closeView());
    ui.btn_close.addClickListener(() => this.closeView());
    this.initHeader();
    this.query();
  }

  /**
   * The window can come back for a different garden, so the old playerId is compared before it is
   * overwritten. For the same garden the plots are kept, and just the data is queried again.
   */
  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    const isAnother = args?.playerId !== this.playerId;
    this.playerId = args?.playerId;
    if (isAnother) this.resetBeds();
    this.query();
  }

  /** Otherwise, the differences between two gardens would be animated. */
  private resetBeds() {
    this.manorInfo = undefined;
    this.beds = upTo(LANDS).map((id) => new LandPlot(id, this.land(id), !this.playerId));
  }

  protected initHeader() {
    const { ui } = this;
    const { t_ManorConst, Desc } = DynamicConfigData;
    const { seed, manure, herbs } = t_ManorConst[0];
    const item = (code: number) => ({ type: GameResType.Item, code, showAdd: true });
    const timber = { type: GameResType.Money, code: MoneyType.BuildingPoint, showAdd: true };
    // The order decides the slots. With five kinds of seeds and manure together, herbs get slot 6,
    // where manor_gainDrunEffect sends its icons, and timber gets slot 7.
    BindManager.addBind(ManorMoneyBoard, ui.moneyBoard).setData([
      ...[...seed, ...manure, herbs].map(item),
      timber,
    ]);
    RedManager.register("V_Manor_NewRecord", ui.btn_record.ui.img_red);
    for (const id of [1, 2, 3] as const)
      RedManager.register(`Manor_upBuilding_${id}`, this.building(id).ui.img_red);
    ui.btn_hint.addClickListener(() => RollTips.showTips(Desc.manor_help, ui.btn_hint));
    ui.btn_record.addClickListener(() => ViewManager.open("ManorRecordView"));
    ui.btn_steal.addClickListener(() => ViewManager.open("StealListView"));
    ui.btn_friend.addClickListener(() => ViewManager.open("ManorFriendView"));
    ui.btn_shop.addClickListener(() =>
      ViewManager.open("ActivityShopView", { activityType: ActivityType.DrugManorShop, type: 2 }),
    );
    this.showLevel();
    // Taken at opening, so that levels gained earlier aren't announced.
    this.announced = this.progress;
  }

  /**
   * Draws what the model holds right away, then again when the answer arrives.
   */
  protected query() {
    this.model.QueryDrugManor(
      undefined,
      this.whileOpen(() => this.startUpdateInfo()),
    );
    this.startUpdateInfo();
  }

  protected startUpdateInfo() {
    this.tick();
    // Later calls just tick once at once; the schedule from the first call goes on.
    if (!this.isRunning) this.schedule(() => this.tick(), this.pause);
    this.isRunning = true;
  }

  private tick() {
    // The garden shows the result of the fight only after its window has closed.
    if (ViewManager.isOpenView("ManorFightView")) return;
    this.drawOwnTheft();
    this.drawBuildings();
    for (const id of upTo(LANDS)) this.beds[id - 1].draw(this.landOf(id));
    this.ui.land.ui.shout.visible = !this.playerId && this.beds.some(({ hasThief }) => hasThief);
  }

  // Beds and buildings

  private land(id: number): Part<"Manor/ManorLand"> {
    const { ui } = this.ui.land;
    // Ids count from 1 and the array from 0, so id 3 picks landItem_3 at index 2.
    return [ui.landItem_1, ui.landItem_2, ui.landItem_3, ui.landItem_4, ui.landItem_5, ui.landItem_6][id - 1];
  }

  private building(id: number): Part<"Manor/ManorBuilding"> {
    const { building_1, building_2, building_3 } = this.ui.land.ui;
    return [building_1, building_2, building_3][id - 1];
  }

  /**
   * Undefined means that the bed is still locked, which tapLand relies on.
   */
  protected landOf(id: number): Records["ManorLandRecord"] | undefined {
    return this.model.getLandInfo(id);
  }

  protected buildingOf(id: number): Records["ManorBuildingRecord"] {
    return this.model.getBuildingInfo(id);
  }

  // Progress

  money_change(_event: string, changed: Record<number, unknown>) {
    // Experience is kept as a kind of money, so a gain arrives here and is passed on as progress.
    if (changed[MoneyType.DrugManorExp]) this.manor_infoChange();
  }

  manor_infoChange() {
    if (this.playerId) return;
    playEffect(this.ui.pgEffLoader, "Spine/UI/jdt_texiao", "animation");
    this.scheduleOnce(() => this.showLevel(), FLASH_SECONDS);
  }

  private get progress() {
    // Until the garden is loaded, the number of beds is 0.
    return { level: this.model.getManorLevel(), beds: this.model.manorInfo?.land?.length ?? 0 };
  }

  /** The last open window with rewards has closed. */
  AwardShowView_closeEnd() {
    const { announced, progress } = this;
    // Stored before the early return, so each closing is compared with the previous one even if
    // nothing was announced.
    this.announced = progress;
    if (this.playerId || progress.level <= announced.level) return;
    const { manor_risen, manor_moreLand } = DynamicConfigData.Desc;
    // Going from 3 beds to 4, slice(3, 4) yields just the fourth, which plays its effect and
    // selects the text about more land. With no new bed the list is empty and the plain text is
    // used.
    const opened = this.beds.slice(announced.beds, progress.beds);
    for (const bed of opened) bed.play(LandEffect.Ripe);
    RollTips.show(StringUtil.format(opened.length > 0 ? manor_moreLand : manor_risen, progress.level));
  }

  private showLevel() {
    const { txt_level, pg_exp } = this.ui;
    const { Desc, t_ManorLevel } = DynamicConfigData;
    const level = this.model.getManorLevel();
    txt_level.text = StringUtil.format(Desc.manor_Level, level);
    const need = t_ManorLevel[level]?.exp;
    // No row for the level, or no experience in it, means there is nothing further to reach.
    if (!need) return showComplete(pg_exp, "MAX");
    const held = ModelManager.PlayerModel.getMoneyByType(MoneyType.DrugManorExp);
    const text = `${MathUtil.toShortBigStr(held)}/${MathUtil.toShortBigStr(need)}`;
    showProgress(pg_exp, BigNumUtil.getPercent(held, need), 100, text);
  }

  manorBuildInfo_change() {
    this.drawBuildings();
  }

  manor_buildingLevelUp(_event: string, id: number) {
    if (!this.playerId) playEffect(this.building(id).ui.effectLoader, SKELETON, "1", true);
  }

  private drawBuildings() {
    // In another player's garden the id 0 matches no building, as ids start at 1, so no upgrade is
    // drawn there.
    const [upgradingId, left] = this.playerId ? [0, 0] : this.model.getUpBuildingInfo();
    for (const id of upTo(BUILDINGS)) {
      const { level = 1 } = this.buildingOf(id);
      const building = this.building(id);
      // 0 seconds left still counts as upgrading; the branch for a finished upgrade below needs a
      // negative value.
      const isUpgrading = id === upgradingId && left >= 0;
      building.ui.txt_level.text = `Lv.${level}`;
      building.setPages({ upCtrl: isUpgrading ? "yes" : "no" });
      building.ui.effectLoader.visible = isUpgrading;
      if (isUpgrading)
        this.drawUpgrade(building, left, 60 * DynamicConfigData.t_ManorBuilding[id][level].time);
    }
    if (upgradingId === 0 || left >= 0 || !this.model.drugManor) return;
    // The upgrade has run out, so the garden is queried for the result. upId is reset first
    // because the tick comes twice a second and would otherwise send a query each time until the
    // answer is there.
    this.model.drugManor.upId = 0;
    this.model.QueryDrugManor();
  }

  /**
   * `left` and `whole` are in seconds, and the bar fills up: a time of 5 minutes gives 300, and
   * with 120 left the bar stands at 180.
   */
  private drawUpgrade({ ui }: Part<"Manor/ManorBuilding">, left: number, whole: number) {
    startLoopingEffect(ui.effectLoader, "1");
    startLoopingEffect(ui.waintingEff);
    ui.txt_time.text = TimeLib.getTimeFormatOneDay3(left);
    ui.pg_time.max = whole;
    ui.pg_time.value = whole - left;
  }

  /**
   * Shown in both kinds of garden, as the theft belongs to the player and not to the garden on
   * screen.
   */
  private drawOwnTheft() {
    const { txt_stealime, pg_stealing } = this.ui;
    const [left, plantId] = this.model.getStealingLeftTime();
    const isRunning = left > 0 && plantId !== undefined;
    this.setPages({ stealingCtrl: isRunning ? "yes" : "no" });
    if (!isRunning) return;
    txt_stealime.text = TimeLib.getTimeFormatOneDay3(left);
    pg_stealing.max = 60 * DynamicConfigData.t_ManorPlant[plantId].sneak;
    // Unlike an upgrade's bar, this one holds the time left and so empties.
    pg_stealing.value = left;
  }

  // Taps in the garden

  protected tapBuilding(id: number) {
    ViewManager.open("BuildingInfoView", { info: this.buildingOf(id), playerId: this.playerId });
  }

  /**
   * The checks run from general to specific: a locked bed has no record to work with, and a bed
   * with a request under way ignores taps, so that a double tap doesn't send two. A harvest takes
   * two taps, PluckDrug on a ripe bed and GainDrug on a plucked one. States not named here do
   * nothing.
   */
  protected tapLand(id: number, state: LandState) {
    const land = this.landOf(id);
    if (!land) return this.showLockedTip(id);
    if (this.model.hasPendingRequest(id)) return;
    if (state === LandState.Empty) return ViewManager.open("SeedChooseView", { landId: id });
    if (state === LandState.Growing)
      return ViewManager.open("PlantInfoView", { landInfo: land, buldingInfo: this.manorInfo?.building });
    if (state === LandState.Plucked) return this.model.GainDrug(id);
    if (state !== LandState.Ripe) return;
    const { playerInfo } = land;
    // A thief counts as present until banished or until the end time is reached. With sec 1000, a
    // tap at 999 opens the thief's window, while one at 1000 plucks the crop.
    const isThere = playerInfo && !playerInfo.banish && playerInfo.sec > serverTime();
    if (isThere) ViewManager.open("PlantStealingView", { landInfo: land, playerInfo });
    else this.model.PluckDrug(id);
  }

  private showLockedTip(id: number) {
    RollTips.show(StringUtil.format(DynamicConfigData.Desc.manor_notUnlocked, this.model.levelOfLand(id)));
  }

  // Effects

  manor_playLandEffect(_event: string, id: number, kind: LandEffect, plantId?: number, isLoop?: boolean) {
    if (this.playerId) return;
    // Drawn ahead of the next tick, so that the effect plays on the bed's current state.
    this.beds[id - 1].draw(this.landOf(id));
    this.beds[id - 1].play(kind, plantId, isLoop);
  }

  manor_gainDrunEffect(_event: string, id: number) {
    // The other garden's initHeader sets up no money board for the icons to fly to.
    if (this.playerId) return;
    const { herbs } = DynamicConfigData.t_ManorConst[0];
    this.beds[id - 1].draw(this.landOf(id));
    IconFlyUtil.flyItemsToObject(
      Array.from({ length: FLYING_HERBS }, () => herbs),
      screenCenterOf(this.land(id)),
      this.ui.moneyBoard.ui.moneyItem_6.ui.moneyItem.ui.icon,
      1,
      ViewManager.getParentLayer(LayerDepth.Tips),
      0.5,
    );
  }
}

/** Another player's garden, in which the player can steal. */
export class ManorOtherView extends ManorView {
  declare _args: { playerId: number; playerName: string };
  protected override readonly pause = 1;

  /**
   * Leaves out the parent's money board, red dots, buttons and level, which concern the player's
   * own garden.
   */
  protected override initHeader() {
    this.setPages({ selfCtrl: "other" });
    this.showOwner();
  }

  /**
   * Also called from query, since a window shown again for another owner doesn't run initHeader a
   * second time.
   */
  private showOwner() {
    const { playerName } = this._args;
    this.ui.txt_otherName.text = StringUtil.format(
      DynamicConfigData.Desc.manor_other,
      displayName({ name: playerName }),
    );
  }

  protected override query() {
    // Remembered for the callback, which compares it with the garden then on screen.
    const { playerId } = this;
    this.showOwner();
    this.model.QueryDrugManor(
      playerId,
      this.whileOpen((_build, info) => {
        // The window may have moved on to another owner while the query was under way; a late
        // answer would put the wrong garden on screen.
        if (playerId !== this.playerId) return;
        this.manorInfo = info;
        const { herbs } = DynamicConfigData.t_ManorConst[0];
        // The owner's herbs are passed explicitly, as the default would show the player's own.
        drawAmount(this.ui.otherMoney, { type: GameResType.Item, code: herbs }, `${info?.drugNum ?? 0}`);
        this.startUpdateInfo();
      }),
    );
  }

  manor_theftDelayed(_event: string, until: number, before: number) {
    const { userid } = ModelManager.PlayerModel;
    // manorInfo is a copy from the last answer, so the new end time is entered by hand. The player
    // and the old end time together find the theft: with `before` 500 and `until` 560, a theft
    // ending at 700 is left alone.
    for (const { playerInfo } of this.manorInfo?.land ?? [])
      if (playerInfo?.playerId === userid && playerInfo.sec === before) playerInfo.sec = until;
  }

  manor_outdated(_event: string, playerId: number) {
    if (playerId === this.playerId) this.query();
  }

  protected override landOf(id: number) {
    return this.manorInfo?.land?.[id - 1];
  }

  protected override buildingOf(id: number) {
    // Buildings can be drawn before the answer has arrived, for instance by manorBuildInfo_change,
    // so a missing record counts as level 1.
    return this.manorInfo?.building?.[id - 1] ?? { id, level: 1 };
  }

  /**
   * Buildings of another player don't react to taps.
   */
  protected override tapBuilding() {}

  protected override tapLand(id: number, state: LandState) {
    const { manor_canNotSteal, manor_canNotSteal2 } = DynamicConfigData.Desc;
    const land = this.landOf(id);
    if (!land) return RollTips.show(manor_canNotSteal2);
    // A bed with any playerInfo is refused, whatever its end time, unlike in the own garden, where
    // an expired thief is ignored.
    if (state === LandState.Empty || state === LandState.Robbed || land.num || land.playerInfo)
      return RollTips.show(manor_canNotSteal);
    ViewManager.open("PlantInfoView", {
      landInfo: land,
      buldingInfo: this.manorInfo?.building,
      playerId: this.playerId,
      ...KEEP_OPENER_VISIBLE,
    });
  }
}
