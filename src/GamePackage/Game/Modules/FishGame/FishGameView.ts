/*
 * Shows a cast from the throw to the landed fish, and around it the place, the rod's level, the
 * handbook's counts, the baits and the contest. The methods named after events play the animations
 * of each stage; they tell `FishingHeroState` when an animation is over or, from the replies
 * stored in `FishModel`, what is on the hook, and the hero moves the cast on. `_initUI` creates
 * the hero before it looks for a fish from an earlier visit, and `_exit` drops it again. Automatic
 * fishing enters through `FishGame_BeginFishing` and otherwise takes the same path as a cast by
 * hand.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  Alert,
  type BagChangeRecord,
  BigNumUtil,
  DynamicConfigData,
  IconFlyUtil,
  MathUtil,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  PrivilegeAddType,
  playEffect,
  RedManager,
  RollTips,
  screenCenterOf,
  showComplete,
  showProgress,
  TimeLib,
  windowOf,
} from "#game";
import type { UIObject } from "#uikit";
import { BaitBar } from "./BaitBar";
import { FishEscape } from "./FishEscape";
import { FishingHeroState } from "./FishingHeroState";
import { FishingQte } from "./FishingQte";
import { FishUtil } from "./FishUtil";
import { FishingPhase, FishingResult, FishingShouGanState } from "./IFishGame";

const CLOUD = "Spine/UI/Ef_guochangyun";
const WATER = "Spine/UI/diaoyv_texiao";
const FISH = "Spine/UI/yu";

/**
 * Seconds until the clouds cover the screen, until the hook reaches the water, and until the coins for a sold fish have
 * landed.
 */
const DELAY = { place: 0.5, splash: 0.6, coins: 1 };
/**
 * Number of flying icons, the same for any price.
 */
const COINS = 6;

const { SUCCESS, FAIL } = FishingResult;
const { NOTHING, LITTILE_FISH, QTE } = FishingShouGanState;

/** `FishingHeroState` controls the cast; this class shows it. */
export class FishGameView extends windowOf("FishGame/FishGameView") {
  private readonly model = ModelManager.FishModel;
  private readonly escape = new FishEscape();
  private baits!: BaitBar;
  /**
   * Exists from `_initUI` to `_exit`. The optional calls make events and animation callbacks
   * outside this time harmless.
   */
  private hero?: FishingHeroState;

  override _preInit() {
    this.backgroundPath = this.sceneOf(this.place);
  }

  override _initUI() {
    const { ui } = this;
    const { scene, btn_rod, pb_up } = ui;
    RedManager.register("V_FISN_NEW_PLACE", ui.btn_refresh.ui.img_red);
    RedManager.register("V_ACTIVITY_99", ui.btn_rank.ui.img_red);
    RedManager.register("V_FISH_LEVEL", ui.btn_level.ui.img_red);
    this.baits = new BaitBar(ui.list_bait);
    this.bindButtons();
    this.hero = new FishingHeroState(this, scene, btn_rod, new FishingQte(pb_up));
    this.showAll();
    playEffect(scene.ui.loader_yvqun, FISH, "yv", true);
    // Comes last because it needs the hero and plays its effects in the scene prepared above.
    this.resumeFight();
  }

  /** A strong fish may still be on the hook from before this screen was opened. */
  private resumeFight() {
    const { scene } = this.ui;
    // The model returns false if no fish is waiting, and then the screen stays as it is. This
    // matters because the method also runs whenever a cast returns to IDLE.
    if (!this.model.resumeFight()) return;
    playWaterEffect(scene.ui.loader_zhengzha, FISH, "zhengzha", true);
    playWaterEffect(scene.ui.loader_wave, WATER, "6", true);
    this.hero?.resumeFight();
    RollTips.show(DynamicConfigData.Desc.fish_fightsOn);
  }

  private bindButtons() {
    const { ui } = this;
    ui.btn_refresh.addClickListener(() =>
      this.mayChange()
        ? ViewManager.open("FishPlaceView")
        : RollTips.show(DynamicConfigData.Desc.Fish_Desc10),
    );
    ui.btn_level.addClickListener(() => ViewManager.open("FishLevelView"));
    ui.btn_tujian.addClickListener(() =>
      ViewManager.open("FishWikiView", { placeId: this.model.cacheData.placeId }),
    );
    ui.btn_rank.addClickListener(() => {
      // All races share one window, which may be open below for another race.
      if (ViewManager.isShow("RankActivityMainView")) ViewManager.close("RankActivityMainView");
      ModuleUtil.openModule(ModuleId.FishGameRank, true);
    });
    ui.btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.Fish_help, ui.btn_hint));
    ui.btnClose.addClickListener(() => this.leave());
    ui.checkAuto.addClickListener(() => this.toggleAuto());
  }

  override _onUIShowAgain() {
    this.showPlace();
  }

  /** The time of day may have changed while another screen was open. */
  override _onActived() {
    this.showPlace();
  }

  override goBack() {
    this.leave();
  }

  private leave() {
    // Up to IDLE no cast is running, so nothing is lost. In any later phase, leaving gives up the
    // cast, and the player has to confirm it.
    if (this.model.fishingState.phase <= FishingPhase.IDLE) return this.closeView();
    const onYes = () => this.closeView();
    Alert.show({ text: DynamicConfigData.Desc.Fish_Desc11, type: "yes_no", onYes });
  }

  override _closeCallBack() {
    Dispatcher.dispatchEvent("close_chatview");
  }

  override _exit() {
    // Automatic fishing and the escape timer don't depend on the window, so they would go on
    // without it if they weren't stopped here.
    this.model.changeAuto(false);
    this.escape.exit();
    this.model.FishGame_QueryFishInfoExit();
    // The pause is kept in a shared model, so it would outlast this screen.
    ModelManager.FishWikiModel.setPauseCheckFishWin(false);
    this.hero?.exit();
    this.hero = undefined;
  }

  // Updates

  private readonly showAll = () => {
    this.showPlace();
    this.showLevel();
    this.showCounts();
    this.followContest();
  };

  /**
   * An id without a config row falls back to place 1. The result is undefined only if that row is
   * missing too, which `sceneOf` and `showPlace` allow for.
   */
  private get place() {
    return FishUtil.getPlaceConfig(this.model.cacheData.placeId) ?? FishUtil.getPlaceConfig(1);
  }

  private sceneOf(row: typeof this.place) {
    if (!row) return "";
    return `Bg/${ModelManager.ServerTimeModel.getIsDayTime() ? row.dayScene : row.nightScene}.jpg`;
  }

  private showPlace() {
    const { scene, txt_place } = this.ui;
    const row = this.place;
    if (!row) return;
    const isDay = ModelManager.ServerTimeModel.getIsDayTime();
    txt_place.text = row.name;
    scene.ui.loader_bg.url = this.sceneOf(row);
    playEffect(scene.ui.loader_bg_sp, "Spine/UI/diaoyv_changjing", isDay ? row.dayWave : row.nightWave, true);
  }

  /**
   * A level without a cost is the last one: the bar then says MAX instead of comparing the coins
   * with a price.
   */
  private readonly showLevel = () => {
    const { txt_level, pg_level } = this.ui;
    const { level } = this.model.fishData;
    const cost = FishUtil.getLevelUpCost(level);
    txt_level.text = StringUtil.format(DynamicConfigData.Desc.fish_rod, level);
    this.setPages({ isMaxLevelCtrl: cost ? "rising" : "complete" });
    if (!cost) return showComplete(pg_level, "MAX");
    // The bar works in percent, while its text names the amounts: 50 coins of 200 fill a quarter
    // of it.
    showProgress(pg_level, BigNumUtil.getPercent(FishUtil.getTotalMoney(), cost), 100);
    pg_level.text = `${FishUtil.getTotalMoneyStr()}/${MathUtil.toMoneyStr(cost)}`;
  };

  private showCounts() {
    const { Fish_Desc12, Fish_Desc13 } = DynamicConfigData.Desc;
    const [all, kings] = ModelManager.FishWikiModel.getFishWikiSuitInfo(
      FishUtil.getPlaceIdType(this.model.cacheData.placeId),
    );
    // The default applies if the place has no entry for all fish or for the kings; the text then
    // counts 0 of 0.
    const countText = (text: string, set = { activieNum: 0, totalNum: 0 }) =>
      StringUtil.format(text, set.activieNum, set.totalNum);
    this.ui.txt_tujian.text = countText(Fish_Desc12, all);
    this.ui.txt_fish_king.text = countText(Fish_Desc13, kings);
  }

  /**
   * Returns whether the contest is still running, by which the callers start or stop the tick.
   */
  private showContest() {
    const left = ModelManager.ActivityModel.getLeftTimeSec(ActivityType.FishGameRank);
    this.ui.btn_rank.ui.txt_time.text =
      left > 0 ? TimeLib.GetTimeFormatDay1(left) : DynamicConfigData.Desc.Fish_Desc18;
    return left > 0;
  }

  private followContest() {
    // Done without a contest as well, because the bar also holds the ordinary baits.
    this.baits.refresh();
    if (this.showContest()) this.schedule(this.tick, 1);
  }

  /** The contest may start at midnight, during a cast. */
  activity_open(_event: string, type: ActivityType) {
    if (type === ActivityType.FishGameRank) this.followContest();
  }

  /**
   * Runs once a second until the contest is over, then removes itself and refreshes the baits a
   * last time. It is a field because `unschedule` needs the same function that `schedule` was
   * given.
   */
  private readonly tick = () => {
    this.baits.countDown();
    if (this.showContest()) return;
    this.unschedule(this.tick);
    this.baits.refresh();
  };

  // Stages of a cast, in their order

  /** Called before each cast. */
  onPaoGan() {
    if (!this.baits.selected) this.baits.select(0);
    // Read again, since the line above may just have selected the first bait. If there is still
    // none, or the player doesn't own one piece of it, the result is false and `baitItemCode`
    // stays unchanged.
    const bait = this.baits.selected;
    if (!bait || !ModelManager.PlayerModel.isCostEnough([{ type: bait.type, code: bait.code, amount: 1 }])) {
      if (this.ui.checkAuto.selected) this.model.changeAuto(false);
      return false;
    }
    // May be set before the data are reset for the new cast, because `FishingData.reset` keeps
    // this one field.
    this.model.fishingData.baitItemCode = bait.code;
    return true;
  }

  FishState_Paogan() {
    // The checkbox takes effect only now that the line has been cast, because `FishAutoModel`
    // continues from a cast made by the player.
    this.model.changeAuto(this.ui.checkAuto.selected);
    this.ui.scene.play("cast");
    this.scheduleOnce(this.splash, DELAY.splash);
  }

  private readonly splash = () => {
    playWaterEffect(this.ui.scene.ui.loader_wave_in, WATER, "1");
  };

  FishState_StartBiteBait() {
    const { scene } = this.ui;
    playWaterEffect(scene.ui.loader_yagou, FISH, "yaogou", true);
    scene.play(
      "fish_bite_trans",
      this.whileOpen(() => {
        // The animation's callback moves the cast on, so no timer has to match the length of the
        // animation.
        this.hero?.biteBait();
        playWaterEffect(scene.ui.loader_wave, WATER, "6", true);
      }),
    );
  }

  FishState_BiteBait() {
    const { scene } = this.ui;
    scene.play("bite_trans");
    playWaterEffect(scene.ui.loader_zhengzha, FISH, "zhengzha", true);
    scene.play(
      "fish_zhengzha",
      this.whileOpen(() => this.hero?.biteBaitZhengZha()),
    );
    scene.ui.loader_yagou.visible = false;
    // From here the player has a limited time to pull. `FishState_AfterBiteBait` stops the
    // countdown.
    this.escape.start();
  }

  FishState_AfterBiteBait() {
    this.escape.stopTimer();
    this.ui.scene.ui.group_bite_tips.visible = false;
    // FAIL is also the value before any reply, so without a confirmed bite the hook comes up
    // empty. Otherwise `FishGame_QueryFishInfoResp` decides how the reeling in goes on.
    if (this.model.fishingData.result === FAIL) this.hero?.onShouGan(NOTHING);
  }

  Fish_Escape() {
    // After SUCCESS the fish has to be given up through the model first. Otherwise there is none,
    // and the angler can reel in the empty hook at once.
    if (this.model.fishingData.result === SUCCESS) this.model.FishGame_QueryFishInfoFail();
    else this.hero?.onShouGan(NOTHING);
  }

  FishGame_QueryFishInfoResp() {
    // `isQte` is tested before `id`, because a strong fish has an id as well and would pass for a
    // small one. An id of 0 means that nothing was caught.
    const { isQte, id } = this.model.fishingData;
    // In this phase, the request was sent before this screen was opened.
    if (this.model.fishingState.phase === FishingPhase.IDLE) this.resumeFight();
    else this.hero?.onShouGan(isQte ? QTE : id ? LITTILE_FISH : NOTHING);
  }

  FishGame_GetHighFishResp() {
    // In any other phase, the tension gauge ended before this screen was opened.
    if (this.model.fishingState.phase !== FishingPhase.SHOU_GAN) return;
    if (this.model.fishingData.qteResult === SUCCESS) this.hero?.onQteSuccess();
    else this.hero?.onQteFail();
  }

  /** The angler has begun to reel in. */
  FishAni_shanggou_2_end() {
    const { scene } = this.ui;
    // With an id of 0 there is no fish to leap, and only the line comes in.
    const { id } = this.model.fishingData;
    scene.ui.loader_zhengzha.visible = scene.ui.loader_yagou.visible = false;
    scene.play(id ? "leap" : "reel");
    playWaterEffect(scene.ui.loader_wave, WATER, id ? "leap" : "1");
  }

  FishState_End() {
    const { group_bite_tips, loader_wave } = this.ui.scene.ui;
    group_bite_tips.visible = loader_wave.visible = false;
  }

  /** During the cast, a late reply may have said that an earlier fish is still on the hook. */
  FishState_Idle() {
    // Without a hero the screen is either still opening, in which case `_initUI` resumes the fight
    // itself, or already closed.
    if (this.hero) this.resumeFight();
  }

  // Catches, baits, place and rod

  FishWiki_SyncNewFishData() {
    this.showCounts();
  }

  pack_item_change(_event: string, changes: BagChangeRecord[]) {
    // The bag reports changes of other items too, which don't concern the bait bar.
    if (changes.some(({ itemCode }) => this.model.itemIds.includes(itemCode))) this.baits.refresh();
  }

  Fish_ChangePlaceId() {
    playEffect(this.ui.yunEffctLoader, CLOUD, "animation");
    this.scheduleOnce(this.showAll, DELAY.place);
  }

  FishGame_LevelUpResp() {
    this.showLevel();
    playEffect(this.ui.pgEffLoader, "Spine/UI/jdt_texiao", "animation");
  }

  /** The coins were already added to the player's money. */
  Fish_Sold() {
    const { view, ui } = this;
    IconFlyUtil.flyItemsToObject(
      Array.from({ length: COINS }, () => MoneyType.FishGame),
      screenCenterOf(view),
      ui.pg_level,
      1,
      ViewManager.getParentLayer(LayerDepth.Tips),
    );
    // The level bar waits for the icons, so that its rise appears to come from them.
    this.scheduleOnce(this.showLevel, DELAY.coins);
  }

  /** Like a sale, this pays coins for the rod's next level. */
  Fish_Kept() {
    this.showLevel();
  }

  // Automatic fishing

  private mayChange() {
    // Between casts means IDLE or END. Automatic fishing rules out a change even then, because its
    // next cast may be about to begin.
    const { phase } = this.model.fishingState;
    return (phase === FishingPhase.IDLE || phase === FishingPhase.END) && !ModelManager.FishAutoModel.auto;
  }

  /** Automatic fishing starts with the next cast. */
  private toggleAuto() {
    const { Fish_Desc10, Fish_Desc22 } = DynamicConfigData.Desc;
    // The box has already switched when this runs, so each refusal below has to take that back
    // with `changeAuto(false)`. Without a refusal, the box simply stays selected until
    // `FishState_Paogan` reads it.
    if (!this.ui.checkAuto.selected) return this.model.changeAuto(false);
    if (!ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoFishing)) {
      this.model.changeAuto(false);
      ModuleUtil.openModule(ModuleId.PrivilegeFish);
      RollTips.show(Fish_Desc22);
    } else if (!this.mayChange()) {
      this.model.changeAuto(false);
      RollTips.show(Fish_Desc10);
    }
  }

  Fish_AutoChanged() {
    this.ui.checkAuto.selected = ModelManager.FishAutoModel.auto;
  }

  FishGame_BeginFishing() {
    // `hasBait` only makes sure that some bait is left, which needn't be the selected one, so a
    // bait that the player holds is selected before the cast.
    this.baits.selectHeld();
    this.hero?.onPaoGan();
  }
}

function playWaterEffect(holder: UIObject, path: string, animation: string, loop = false) {
  // Other stages hide these holders, and an effect in a hidden one would play unseen.
  holder.visible = true;
  return playEffect(holder, path, animation, loop);
}
