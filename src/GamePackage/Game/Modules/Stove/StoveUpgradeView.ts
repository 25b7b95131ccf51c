import { Dispatcher, LayerDepth, type SpineObj, StringUtil } from "#core";
import {
  BindManager,
  ColorUtil,
  DynamicConfigData,
  GameResType,
  GuildHelpType,
  ModelManager,
  MoneyType,
  PathConfiger,
  playEffect,
  playLevelUpGlow,
  RedManager,
  RollTips,
  startGuideOnce,
  TimeLib,
  WXSubscribeType,
  windowOf,
} from "#game";
import type { UIText } from "#uikit";
import { StoveSpeedUp } from "./StoveSpeedUp";
import { showFurnace } from "./showFurnace";

/** The furnace's table gives the chance of each quality in thousandths of a percent. */
const PER_PERCENT = 1000;
/**
 * Heights in pixels of the rows with a quality's chances, in the window of the furnace's upgrade. `IDLE_ROW`: for
 * qualities that can be made neither now nor at the next level. `MAX_ODDS_ROW`: maximum for all others.
 */
const IDLE_ROW = 30;
const MAX_ODDS_ROW = 64;
/** Height in pixels from which a row with a quality's chances has a larger name and frame. */
const LARGE_ROW = 46;
/** Seconds between requests while the server still reports a furnace upgrade whose countdown has ended. */
const REQUEST_INTERVAL = 2;
/** Seconds that the progress bar of the furnace's upgrade takes to fill up to a new stage. */
const BAR_SECONDS = 0.4;

/** Upgrades the furnace: the player buys several stages, then a countdown runs until the next level. */
export class StoveUpgradeView extends windowOf("Stove/StoveUpgradeView") {
  override _rootDepth = LayerDepth.PopWindow;
  override showMoneyType = [
    { type: GameResType.Money, code: MoneyType.Gold },
    { type: GameResType.Item, code: DynamicConfigData.t_FurnaceConst[0].speedUp2[0].id },
  ];
  private readonly model = ModelManager.EquipModel;
  private readonly speedUp = new StoveSpeedUp();
  private furnace?: SpineObj;
  private curLevel?: number;
  private curStage?: number;
  private hasRequested = false;

  override _initUI() {
    const { ui } = this;
    this.furnace = showFurnace(ui.scene.ui.furnace);
    ui.odds.ui.list.isAsyncInit = true;
    ui.btn_Buy.addClickListener(() => this.buyStage());
    ui.btnUp.addClickListener(() => this.levelUp());
    ui.btnOneKey.addClickListener(() => this.speedUp.finishNow());
    ui.btnVideo.addClickListener(() => this.speedUp.byVideo());
    ModelManager.PrivilegeModel.setIconAd(ui.btnVideo);
    ui.btn_sharehelp.addClickListener(() =>
      ModelManager.GuildModel.askForHelp(
        GuildHelpType.Furnace,
        this.model.getFurnaceInfo().level ?? 0,
        this.whileOpen(() => this.showCountdown()),
      ),
    );
    RedManager.register("M_StoveUp", ui.btn_Buy.ui.img_red);
    this.schedule(() => this.showTimeLeft(), 1);
    this.Furnace_Info_Change();
  }

  Furnace_Info_Change() {
    const { scene } = this.ui;
    const { level } = this.model.furnaceLevel;
    const next: Tables["t_FurnaceUp"] | undefined = DynamicConfigData.t_FurnaceUp[level + 1];
    const hasRisen = (this.curLevel ?? level) < level;
    this.curLevel = level;
    scene.ui.curLv.text = `${level}`;
    scene.ui.nextLv.text = `${level + 1}`;
    scene.setPages({ lvMaxCtrl: next ? "no" : "yes" });
    if (hasRisen) {
      scene.play("risen");
      playLevelUpGlow(scene.ui.effect);
    }
    this.showOdds(next, hasRisen);
    this.showStages(Boolean(next));
    this.showCountdown();
  }

  private showOdds(next: Tables["t_FurnaceUp"] | undefined, hasRisen: boolean) {
    const odds = this.model.furnaceLevel.randomQuality.map(({ weight }, index) => ({
      quality: index + 1,
      weight,
      nextWeight: next?.randomQuality[index].weight ?? weight,
    }));
    const made = odds.filter(({ weight, nextWeight }) => weight > 0 || nextWeight > 0);
    const idle = odds.filter((one) => !made.includes(one));
    const all = odds.reduce((sum, { weight }) => sum + weight, 0);
    const { ui } = this.ui.odds;
    const idleHeight = IDLE_ROW * Math.ceil(idle.length / 2);
    const height = Math.min(MAX_ODDS_ROW, Math.floor((ui.list.height - idleHeight) / made.length));
    this.ui.odds.setPages({ next: next ? "yes" : "no" });
    ui.list.fill(made, (row, one) => {
      const { quality, weight, nextWeight } = one;
      row.height = height;
      row.setPages({
        reach: weight > 0 ? "yes" : "new",
        room: height > LARGE_ROW ? "much" : "little",
        next: next ? "yes" : "no",
        change: nextWeight === weight ? "none" : nextWeight > weight ? "better" : "worse",
      });
      row.ui.frame.url = PathConfiger.getItemFrame(quality);
      row.ui.flame.color = row.ui.bar.ui.bar.color = ColorUtil.getItemColor(quality);
      row.ui.bar.value = (100 * weight) / all;
      showOddsTexts(row.ui, one, next);
      if (hasRisen) playEffect(row.ui.effect, "Spine/UI/p7_ronglu_shengji", "animation");
    });
    ui.idle.height = idleHeight;
    ui.idle.y = ui.list.y + ui.list.height - idleHeight;
    ui.idle.fill(idle, (row, one) => {
      row.setPages({ next: next ? "yes" : "no" });
      showOddsTexts(row.ui, one, next);
    });
  }

  private showStages(hasNext: boolean) {
    const { btn_Buy, btnUp, progress } = this.ui;
    const { Desc } = DynamicConfigData;
    const { consume, consumeStage, upTime } = this.model.furnaceLevel;
    const stage = hasNext ? (this.model.getFurnaceInfo().stage ?? 0) : consumeStage;
    const isBought = stage >= consumeStage;
    this.setPages({ state: hasNext ? (isBought ? "ready" : "buying") : "highest" });
    BindManager.bindCostButton(btn_Buy).setData(consume[0]);
    btnUp.ui.img_red.visible = isBought;
    progress.ui.txt_step.text = hasNext ? Desc.stove_stages : "";
    progress.ui.txt_leftShow.text = hasNext
      ? StringUtil.format(Desc.stove_takes, TimeLib.formatTime(upTime))
      : "";
    const share = (100 * stage) / consumeStage;
    if (stage > (this.curStage ?? stage)) this.playStageBought(share);
    else progress.ui.bar_exp.value = share;
    this.curStage = stage;
    progress.ui.bar_exp.ui.title.text = hasNext ? `${stage}/${consumeStage}` : "MAX";
  }

  /** Plays the animation of wood being added to the fire, and fills the progress bar. */
  private playStageBought(share: number) {
    this.furnace?.setAnimation(0, this.model.furnaceLevel.dynamicEffect[0].resId, false);
    this.ui.scene.play("fed");
    this.ui.progress.ui.bar_exp.tweenValue(share, BAR_SECONDS, { ease: "quadOut" });
  }

  private showCountdown() {
    const { btnVideo, progress } = this.ui;
    const { upTime: end, advCount: watched = 0 } = this.model.getFurnaceInfo();
    const { StoveModel } = ModelManager;
    const isOverdue = Boolean(end) && StoveModel.secondsLeft === 0;
    if (end)
      Dispatcher.dispatchEvent(
        "Stove_Up_Timer",
        StoveModel.secondsLeft || (this.hasRequested ? REQUEST_INTERVAL : 0),
      );
    this.hasRequested = isOverdue;
    if (!end) return this.speedUp.closeDialogs();
    const { level = 0 } = this.model.getFurnaceInfo();
    this.ui.btn_sharehelp.grayed = !ModelManager.GuildModel.canAskForHelp(GuildHelpType.Furnace, level);

    const { advCount: videos } = DynamicConfigData.t_FurnaceConst[0];
    this.setPages({ state: "running" });
    btnVideo.ui.txt_num.text = `${Math.max(0, videos - watched)}/${videos}`;
    btnVideo.enabled = watched < videos;
    progress.ui.txt_step.text = DynamicConfigData.Desc.stove_rising;
    this.showTimeLeft();
  }

  private showTimeLeft() {
    if (this.pageOf("state") !== "running") return;
    const { bar_exp } = this.ui.progress.ui;
    const { secondsLeft } = ModelManager.StoveModel;
    bar_exp.value = 100 * (1 - secondsLeft / this.model.furnaceLevel.upTime);
    bar_exp.ui.title.text = TimeLib.formatTime(secondsLeft);
  }

  private buyStage() {
    if (ModelManager.PlayerModel.checkCostEnough(this.model.furnaceLevel.consume[0]))
      ModelManager.StoveModel.reqFurnace("Furnace_UpStage");
  }

  private levelUp() {
    if (this.pageOf("state") === "buying") return RollTips.show(DynamicConfigData.Desc.stove_tip4);
    ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.FurnaceUpLevelFinish);
    ModelManager.StoveModel.reqFurnace("Furnace_LevelUp", () => startGuideOnce("furnaceLevelUp"));
  }
}

interface Odds {
  quality: number;
  weight: number;
  nextWeight: number;
}

/** Shows a quality's name and its chances at the furnace's current level and the next. */
function showOddsTexts(
  { txt_quality, curNum, nextNum }: Record<"txt_quality" | "curNum" | "nextNum", UIText>,
  { quality, weight, nextWeight }: Odds,
  hasNext: unknown,
) {
  const { Desc, t_Color } = DynamicConfigData;
  const percent = (share: number) =>
    StringUtil.format(Desc.common_probability, (share / PER_PERCENT).toFixed(3));
  txt_quality.text = t_Color[quality].name;
  txt_quality.color = ColorUtil.getItemColor(quality);
  curNum.text = percent(weight);
  nextNum.text = hasNext ? percent(nextWeight) : "";
}
