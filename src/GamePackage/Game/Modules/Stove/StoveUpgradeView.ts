/*
 * Shows the furnace's level, the chances of the qualities now and at the next level, and a footer
 * with what can be done next. Furnace_Info_Change redraws all of it from the model: showOdds
 * divides the space and fills the lists, showStages picks the state "buying", "ready" or
 * "highest", and showCountdown overrides that with "running" while the upgrade has an end time.
 * curLevel and curStage hold what the last redraw showed, so that animations play only for
 * progress made while the view is open. Speeding up is left to StoveSpeedUp.
 */
import { Dispatcher, LayerDepth, type SpineObj, type Steps, StringUtil } from "#core";
import {
  BindManager,
  ColorUtil,
  DynamicConfigData,
  EquipType,
  GameResType,
  GuildHelpType,
  ModelManager,
  MoneyType,
  playEffect,
  playLevelUpGlow,
  RedManager,
  RollTips,
  startGuideOnce,
  TimeLib,
  WXSubscribeType,
  windowOf,
} from "#game";
import type { Part, StepwiseScreenBuilder } from "#uikit";
import { StoveSpeedUp } from "./StoveSpeedUp";
import { showFurnace } from "./showFurnace";

/** The table gives chances in thousandths of a percent. */
const PER_PERCENT = 1000;
const PER_LINE = 4;
const LINE_HEIGHT = 108;
/** At this height of the smithy, the furnace is drawn in its own size. */
const USUAL_HEIGHT = 350;
/** Between the smithy and the odds. */
const GAP = 12;
/** Progress bar and buttons, which are missing at the highest level. */
const FOOT_HEIGHT = 180;
/** Seconds between requests while the server still reports an upgrade whose countdown has ended. */
const REQUEST_INTERVAL = 2;
const BAR_SECONDS = 0.4;

/** The player buys all stages of a level, then starts a countdown to the next level. */
export class StoveUpgradeView extends windowOf("Stove/StoveUpgradeView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;
  override showMoneyType = [
    { type: GameResType.Money, code: MoneyType.Gold },
    { type: GameResType.Item, code: DynamicConfigData.t_FurnaceConst[0].speedUp2[0].id },
  ];
  private readonly model = ModelManager.EquipModel;
  private readonly speedUp = new StoveSpeedUp();
  private furnace?: SpineObj;
  /**
   * Undefined until the first redraw, so that opening the view doesn't count as a rise. The same
   * holds for curStage.
   */
  private curLevel?: number;
  private curStage?: number;
  /**
   * Whether the last showCountdown already found the countdown at zero with the upgrade still
   * reported.
   */
  private hasRequested = false;
  /**
   * Height that the smithy, the gap and the odds share while there is a footer.
   */
  private room = 0;

  /** Also builds the cells of both lists, which are filled at once. */
  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    // The same split that showOdds fills in later, so the numbers of prepared cells match the
    // lists.
    const { made, later } = this.chances;
    yield* parts.prepareRows("Stove/OddsCell", made.length);
    yield* parts.prepareRows("Stove/RackCell", later.length);
  }

  override _initUI() {
    const { ui } = this;
    this.furnace = showFurnace(ui.scene.ui.furnace);
    // Measured before the first redraw, because fitSmithy then changes these very heights and
    // positions.
    this.room = ui.odds.top + ui.odds.height - ui.scene.top;
    ui.btn_Buy.addClickListener(() => this.buyStage());
    ui.btnUp.addClickListener(() => this.levelUp());
    ui.btnOneKey.addClickListener(() => this.speedUp.finishNow());
    ui.btnVideo.addSingleTapListener(() => this.speedUp.byVideo());
    ModelManager.PrivilegeModel.setIconAd(ui.btnVideo);
    ui.btn_sharehelp.addSingleTapListener(() =>
      ModelManager.GuildModel.askForHelp(
        GuildHelpType.Furnace,
        this.model.getFurnaceInfo().level ?? 0,
        this.whileOpen(() => this.showCountdown()),
      ),
    );
    RedManager.register("M_StoveUp", ui.btn_Buy.ui.img_red);
    // Runs in every state. showTimeLeft itself ignores the ticks while no upgrade is running.
    this.schedule(() => this.showTimeLeft(), 1);
    this.Furnace_Info_Change();
  }

  Furnace_Info_Change() {
    const { scene } = this.ui;
    const { level } = this.model.furnaceLevel;
    // Undefined at the highest level, as the table has no row after it. Everything below takes
    // that as "no next level".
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
    this.showOdds(hasRisen);
    this.showStages(Boolean(next));
    // Must come after showStages, which would otherwise replace the state "running" with "buying"
    // or "ready".
    this.showCountdown();
  }

  /**
   * Splits the qualities into those that can be made now or at the next level, and the later ones.
   * Qualities count from 1, so randomQuality[0] belongs to quality 1. At the highest level
   * nextWeight equals weight, so no cell shows a change.
   */
  private get chances() {
    const { level, randomQuality } = this.model.furnaceLevel;
    const next: Tables["t_FurnaceUp"] | undefined = DynamicConfigData.t_FurnaceUp[level + 1];
    const all = randomQuality.map(({ weight }, index) => ({
      quality: index + 1,
      weight,
      nextWeight: next?.randomQuality[index].weight ?? weight,
    }));
    // A quality whose chance drops to zero at the next level stays in this list and is shown as
    // "worse".
    const made = all.filter(({ weight, nextWeight }) => weight > 0 || nextWeight > 0);
    return { next, made, later: all.filter((chance) => !made.includes(chance)) };
  }

  private showOdds(hasRisen = false) {
    const { next, made, later } = this.chances;
    const { odds } = this.ui;
    odds.setPages({ next: next ? "yes" : "no" });
    BindManager.bindCompletionSeal(odds.ui.seal).setData(!next);
    // Six qualities at four per line take ceil(6 / 4) = 2 lines, which are 216 high.
    this.fitSmithy(Math.ceil(made.length / PER_LINE), later.length > 0, Boolean(next));
    // With weight 0 and nextWeight 500, a cell is marked "new" and "better", and its numbers go
    // from 0.000 to 0.500.
    odds.ui.list.fill(made, (cell, { quality, weight, nextWeight }) => {
      const { txt_quality, curNum, nextNum, piece, effect } = cell.ui;
      cell.setPages({
        reach: weight > 0 ? "yes" : "new",
        next: next ? "yes" : "no",
        change: nextWeight === weight ? "none" : nextWeight > weight ? "better" : "worse",
      });
      showWeapon(piece, quality);
      txt_quality.text = DynamicConfigData.t_Color[quality].name;
      txt_quality.color = ColorUtil.getItemColor(quality);
      curNum.text = percentText(weight);
      nextNum.text = next ? percentText(nextWeight) : "";
      if (hasRisen) playEffect(effect, "Spine/UI/p7_ronglu_shengji", "animation");
    });
    odds.ui.rack.ui.list.fill(later, ({ ui: { piece, txt_level } }, { quality }) => {
      showWeapon(piece, quality);
      txt_level.text = `${firstLevelWith(quality)}${DynamicConfigData.Desc.common_level_1}`;
    });
  }

  /**
   * The odds take the height their lines need, and the smithy gets the rest. With a room of 800, a
   * list that starts at 50, two lines and no rack, the odds are 266 high and the smithy is 800 -
   * 266 - 12 = 522, so the furnace is drawn at 522 / 350, about 1.5 times its size.
   */
  private fitSmithy(lines: number, hasRack: boolean, hasNext: boolean) {
    const { scene, odds } = this.ui;
    const { list, rack } = odds.ui;
    // Without a next level the footer is gone, and its height goes to the smithy.
    const room = hasNext ? this.room : this.room + FOOT_HEIGHT;
    rack.visible = hasRack;
    odds.height = list.top + lines * LINE_HEIGHT + (hasRack ? rack.height : 0);
    scene.height = room - odds.height - GAP;
    odds.y = scene.top + scene.height + GAP;
    const size = scene.height / USUAL_HEIGHT;
    scene.ui.furnace.setScale(size, size);
  }

  private showStages(hasNext: boolean) {
    const { btn_Buy, btnUp, progress } = this.ui;
    const { Desc } = DynamicConfigData;
    const { consume, consumeStage, upTime } = this.model.furnaceLevel;
    // At the highest level all stages count as bought, which fills the bar to 100.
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
    // Only a rise is animated. After a level-up the stage falls back, and the bar jumps to its new
    // value at once.
    if (stage > (this.curStage ?? stage)) this.playStageBought(share);
    else progress.ui.bar_exp.value = share;
    this.curStage = stage;
    progress.ui.bar_exp.ui.title.text = hasNext ? `${stage}/${consumeStage}` : "MAX";
  }

  private playStageBought(share: number) {
    this.furnace?.setAnimation(0, this.model.furnaceLevel.dynamicEffect[0].resId, false);
    this.ui.scene.play("fed");
    this.ui.progress.ui.bar_exp.tweenValue(share, BAR_SECONDS, { ease: "quadOut" });
  }

  /**
   * Without an end time the state chosen by showStages stays, and dialogs for speeding up are
   * closed.
   */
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
    // Set after the event, whose delay depends on the value from the previous call.
    this.hasRequested = isOverdue;
    if (!end) return this.speedUp.closeDialogs();
    const { level = 0 } = this.model.getFurnaceInfo();
    this.ui.btn_sharehelp.grayed = !ModelManager.GuildModel.canAskForHelp(GuildHelpType.Furnace, level);

    const { advCount: videos } = DynamicConfigData.t_FurnaceConst[0];
    this.setPages({ state: "running" });
    // The count watched can exceed the number in the table, so the rest is kept from going below
    // zero.
    btnVideo.ui.txt_num.text = `${Math.max(0, videos - watched)}/${videos}`;
    btnVideo.enabled = watched < videos;
    progress.ui.txt_step.text = DynamicConfigData.Desc.stove_rising;
    this.showTimeLeft();
  }

  private showTimeLeft() {
    if (this.pageOf("state") !== "running") return;
    const { bar_exp } = this.ui.progress.ui;
    const { secondsLeft } = ModelManager.StoveModel;
    // With an upTime of 600 and 150 seconds left, the bar stands at 75.
    bar_exp.value = 100 * (1 - secondsLeft / this.model.furnaceLevel.upTime);
    bar_exp.ui.title.text = TimeLib.formatTime(secondsLeft);
  }

  private buyStage() {
    if (ModelManager.PlayerModel.checkCostEnough(this.model.furnaceLevel.consume[0]))
      ModelManager.StoveModel.reqFurnace("Furnace_UpStage");
  }

  private levelUp() {
    // The button can be tapped before all stages are bought. Then it only explains itself and
    // sends nothing.
    if (this.pageOf("state") === "buying") return RollTips.show(DynamicConfigData.Desc.stove_tip4);
    ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.FurnaceUpLevelFinish);
    ModelManager.StoveModel.reqFurnace("Furnace_LevelUp", () => startGuideOnce("furnaceLevelUp"));
  }
}

const percentText = (share: number) =>
  StringUtil.format(DynamicConfigData.Desc.common_probability, (share / PER_PERCENT).toFixed(3));

/**
 * Takes the first weapon in the table that has the quality, as a picture for it. If there is none,
 * the cell gets id 0.
 */
function showWeapon(cell: Part<"UIPublic/EquipItemCell">, quality: number) {
  const { t_Equip } = DynamicConfigData;
  // Not `Object.values`, which decodes the whole table.
  const id = Object.keys(t_Equip)
    .map(Number)
    .find((code) => t_Equip[code].part === EquipType.Attack && t_Equip[code].quality === quality);
  const binder = BindManager.bindEquipItemCell(cell);
  binder.setWearData({ id: id ?? 0, type: EquipType.Attack, level: 1 });
  binder.setNoAmount(true);
}

/** Of the furnace. */
const firstLevelWith = (quality: number) =>
  Object.values(DynamicConfigData.t_FurnaceUp).find(
    ({ randomQuality }) => randomQuality[quality - 1].weight > 0,
  )?.level;
