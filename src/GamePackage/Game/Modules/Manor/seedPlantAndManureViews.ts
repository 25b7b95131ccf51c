/*
 * Runs the windows in which a player chooses a seed, looks at a plant and spends manure on it.
 * `PlantInfoView` leads to `ManorBuyView` for the player's own plant and offers a theft for
 * someone else's. The seed and manure windows each own a `VideoOffer`, which earns more items.
 * Changes are requested through `ManorModel`; the windows then redraw in its callbacks, in the
 * handlers for changed items and manor data, and once a second where time is shown.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  bindCountInput,
  bindPlusMinus,
  clamp,
  DynamicConfigData,
  GameResType,
  ItemConfiger,
  ItemsUtil,
  itemEntry,
  KEEP_OPENER_VISIBLE,
  ModelManager,
  ModuleId,
  ModuleUtil,
  serverTime,
  TimeLib,
  VideoPurpose,
  WXSubscribeType,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import type { Part, UIText } from "#uikit";
import { cropPicture, RIPE, stageOf } from "./crops";
import { BuildingEffect, ManorVideo } from "./ManorModel";
import { stealableOf, yieldOf } from "./yields";

type Land = Records["ManorLandRecord"];

const held = (code: number) => Number(ItemsUtil.spendableAmount({ type: GameResType.Item, code }));
/**
 * Looked up at each call, so that loading this module reads nothing from the configuration.
 */
const constants = () => DynamicConfigData.t_ManorConst[0];

/** The element around the cell takes the taps. */
function showHeld(view: Part<"UIPublic/ItemCell">, code: number) {
  const cell = BindManager.bindItemCell(view);
  cell.setEntry(itemEntry(code, held(code)));
  cell.setClickable(false);
}

/**
 * Labels and codes are matched by position, so there must be at least as many labels as codes.
 */
function showNames(labels: readonly UIText[], codes: readonly number[]) {
  for (const [index, code] of codes.entries()) labels[index].text = ItemConfiger.getItemNameByCode(code);
}

/**
 * The reward grows by `add` after each `watch` videos, up to `max`. With a first amount of 2,
 * `watch` 3, `add` 1 and `max` 5, seven watched videos give 2 + 2 * 1 = 4, and nine or more give
 * 5.
 */
function amountByVideo(kind: ManorVideo) {
  const { original, manureOriginal, watch, add, max } = constants();
  const [, watched] = ModelManager.ManorModel.getAdTimes(kind);
  const first = kind === ManorVideo.Seeds ? original : manureOriginal;
  return Math.min(max, first + Math.floor(watched / watch) * add);
}

/**
 * A button that gives seeds or manure for a video. The constructor connects the tap but draws
 * nothing, so the owning window has to call `draw` at the start and again when the manor's data
 * change.
 */
class VideoOffer {
  constructor(
    private readonly button: Part<"Manor/ManorVideoButton">,
    private readonly kind: ManorVideo,
    private readonly onEarned: () => void,
  ) {
    ModelManager.PrivilegeModel.setIconAd(button);
    button.addClickListener(() => this.offer());
  }

  draw() {
    const { dailyAd } = constants();
    const { manor_seedAdBtn, manor_manureAdBtn } = DynamicConfigData.Desc;
    // The first of the two counts is the one held against the daily limit; the second decides the
    // amount. With a limit of 3 and one video watched the button shows (2/3), and at (0/3) it is
    // disabled.
    const [watched] = ModelManager.ManorModel.getAdTimes(this.kind);
    const title = this.kind === ManorVideo.Seeds ? manor_seedAdBtn : manor_manureAdBtn;
    this.button.ui.title.text = StringUtil.format(title, amountByVideo(this.kind));
    this.button.ui.txt_num.text = StringUtil.format("(%s/%s)", Math.max(0, dailyAd - watched), dailyAd);
    this.button.enabled = watched < dailyAd;
  }

  /**
   * Ends early if the privilege window takes over. Otherwise owners of the gift go straight to the
   * video, and other players first see a window that describes the reward and starts the same
   * video through `buyFun`.
   */
  private offer() {
    const { PrivilegeModel, GiftModel, ManorModel } = ModelManager;
    if (PrivilegeModel.tryOpenBuyView()) return;
    const onWatched = () => ManorModel.GetAdReward(this.kind, this.onEarned);
    const watch = () => {
      // Checked when the video is about to start and not when the offer opens, because a reward
      // request of this kind may be under way by then.
      if (!RPCReq.isPending("DrugManor_GetAdReward", { type: this.kind }))
        SDKUtil.playVideo(VideoPurpose.Manor, 1, onWatched);
    };
    if (GiftModel.hasBuyIngoreAdGift()) return watch();
    const { mine_tip1, manor_record8 } = DynamicConfigData.Desc;
    const { lowerSeed, lowManure } = constants();
    const name = ItemConfiger.getItemNameByCode(this.kind === ManorVideo.Seeds ? lowerSeed : lowManure);
    const adDes = StringUtil.format(mine_tip1, amountByVideo(this.kind), name);
    const offer = { adUrl: "ad_act_1", adDes, adDesTitle: manor_record8, buyFun: watch };
    ViewManager.open("CopyConsumeVideoView", { ...offer, ...KEEP_OPENER_VISIBLE });
  }
}

/**
 * `findIndex` returns -1 if none is held, which becomes 0, so there is always a choice to
 * preselect. Amounts of 0, 0 and 4 give index 2.
 */
const firstHeld = (codes: readonly number[]) =>
  Math.max(
    0,
    codes.findIndex((code) => held(code) > 0),
  );

/**
 * The choice and the amounts are drawn separately: `choose` describes the plant that grows from
 * the chosen seed, and `draw` refreshes what the player holds without touching the choice.
 */
export class SeedChooseView extends windowOf("Manor/SeedChooseView") {
  declare _args: { landId: number };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly seeds = constants().seed;
  private chosen = 0;
  private video!: VideoOffer;

  override _initUI() {
    const { ui } = this;
    showNames([ui.txt_name1, ui.txt_name2, ui.txt_name3], this.seeds);
    for (const [index, button] of this.choices.entries()) button.addClickListener(() => this.choose(index));
    ui.btn_speed.addClickListener(() => this.sow());
    // Has to exist before `draw`, which also draws the offer. The reward may arrive after the
    // window was closed, hence `whileOpen`.
    this.video = new VideoOffer(
      ui.btn_video,
      ManorVideo.Seeds,
      this.whileOpen(() => this.draw()),
    );
    this.choose(firstHeld(this.seeds));
    this.draw();
  }

  /**
   * The order must match `seeds`, because one index selects both the button and the seed.
   */
  private get choices() {
    const { btn_type1, btn_type2, btn_type3 } = this.ui;
    return [btn_type1, btn_type2, btn_type3];
  }

  private choose(index: number) {
    this.chosen = index;
    this.setPages({ typeCtrl: index });
    for (const [other, button] of this.choices.entries())
      button.setPages({ button: other === index ? "selected" : "up" });
    const { manor_growthHours, manor_growthMinutes } = DynamicConfigData.Desc;
    // The table is keyed by plant id, so the plant of a seed has to be searched. If there is none,
    // the picture and the growth text stay as they were.
    const plant = Object.values(DynamicConfigData.t_ManorPlant).find(
      ({ seed }) => seed === this.seeds[index],
    );
    if (!plant) return;
    this.ui.plant.url = cropPicture(plant.id, RIPE);
    const bonus = ModelManager.ManorModel.getBuildEffectValue(BuildingEffect.Harvest);
    // `switch` is the amount that makes one herb. An amount of 100 with a bonus of 2000 yields
    // 120; with a `switch` of 50 that is 2.4 and is shown as 3 herbs.
    const herbs = Math.ceil(yieldOf(plant, bonus) / plant.switch);
    // `time` is in minutes and is shown in hours if it divides evenly: 120 becomes 2 hours, while
    // 90 stays 90 minutes.
    this.ui.txt_growth.text =
      plant.time % 60 === 0
        ? StringUtil.format(manor_growthHours, plant.time / 60, herbs)
        : StringUtil.format(manor_growthMinutes, plant.time, herbs);
  }

  pack_item_change() {
    this.draw();
  }

  manor_infoChange() {
    this.video.draw();
  }

  private draw() {
    for (const [index, button] of this.choices.entries()) showHeld(button.ui.itemCell, this.seeds[index]);
    // Depends on the first seed alone, so a player who holds just the second or third still gets
    // the "lacking" page.
    this.setPages({ adCtrl: held(this.seeds[0]) > 0 ? "held" : "lacking" });
    this.video.draw();
  }

  private sow() {
    const { PlayerModel, ManorModel } = ModelManager;
    // Comes before the check of the cost, so it is requested even if the player has no such seed.
    PlayerModel.wxSubscrip(WXSubscribeType.DrugManorRipe);
    const seed = this.seeds[this.chosen];
    if (!PlayerModel.isCostEnough([itemEntry(seed, 1)])) return;
    ManorModel.PlantSeed(this._args.landId, seed);
    // Closes without waiting for the server's reply. If the seed is lacking, the return above
    // keeps the window open.
    this.closeView();
  }
}

/** The owner can speed up the growth; a visitor can steal from the plant once it is ripe. */
export class PlantInfoView extends windowOf("Manor/PlantInfoView") {
  declare _args: {
    landInfo: Land;
    buldingInfo?: Records["ManorBuildingRecord"][];
    /** The garden's owner, if it isn't the player's own. */
    playerId?: number;
  };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ui, plant } = this;
    ui.iconLoader.url = ItemConfiger.getItemIconByCode(constants().herbs, GameResType.Item, true);
    this.schedule(() => this.showPlant(), 1);
    this.showPlant();
    ui.txt_name.text = ItemConfiger.getItemNameByCode(plant.code);
    BindManager.bindItemCell(ui.itemCell).setEntry({ ...itemEntry(plant.code, 1), amount: "" });
    this.setPages({ selfCtrl: this._args.playerId ? "other" : "own" });
    // The presence of a player id alone decides between the two sides; the remaining parts of the
    // window are common to both.
    if (this._args.playerId) this.showTheft();
    else this.showGrowth();
  }

  private get plant() {
    // A bed without a plant falls back to plant 1, so that the getter still finds a row in the
    // table.
    return DynamicConfigData.t_ManorPlant[this._args.landInfo.plantId ?? 1];
  }

  /** Called every second, because the plant may ripen while the window is open. */
  private showPlant() {
    this.ui.plant.url = cropPicture(this.plant.id, stageOf(this._args.landInfo));
  }

  private showGrowth() {
    const { ui, plant } = this;
    const { manor_desc1, manor_canGetNum } = DynamicConfigData.Desc;
    const bonus = ModelManager.ManorModel.getBuildEffectValue(BuildingEffect.Harvest);
    ui.txt_desc.text = StringUtil.format(manor_desc1, plant.switch);
    // The bonus is shown apart from the base amount: an amount of 100 with a bonus of 2000 is
    // shown as 100 and 20.
    ui.txt_num.text = StringUtil.format(manor_canGetNum, plant.amount, yieldOf(plant, bonus) - plant.amount);
    ui.btn_speed.addClickListener(() => {
      // Hands over the same land object, so the manure window sees later changes to it.
      ViewManager.open("ManorBuyView", { landInfo: this._args.landInfo, ...KEEP_OPENER_VISIBLE });
      this.closeView();
    });
    this.schedule(() => this.showTimeLeft(), 1);
    this.showTimeLeft();
  }

  private showTimeLeft() {
    // Stays at 0 once the plant is ripe, and the window remains open. A missing `sec` counts as
    // ripe, too.
    const left = Math.max(0, (this._args.landInfo.sec ?? 0) - serverTime());
    this.ui.txt_time.text = TimeLib.GetTimeFormatDay1(left);
  }

  private showTheft() {
    const { ui, plant } = this;
    const { landInfo, buldingInfo = [], playerId = 0 } = this._args;
    // The buildings passed in are those of the garden's owner; without this argument the bonus
    // would not be computed from them.
    const bonus = ModelManager.ManorModel.getBuildEffectValue(BuildingEffect.Harvest, buldingInfo);
    ui.txt_stealNum.text = `${stealableOf(plant, bonus, constants().ratio)}`;
    // `sneak` is in minutes: 5 gives 300 seconds.
    ui.txt_stealTime.text = TimeLib.GetTimeFormatDay1(60 * plant.sneak);
    const { manor_canNotSteal, manor_canNotSteal2 } = DynamicConfigData.Desc;
    // Runs once a second. An unripe plant shows the second text, a ripe one the button, and one
    // that already has a thief the first text. The comparison is strict, so the button is still
    // hidden in the second that equals `sec`.
    const showWait = () => {
      const isRipe = (landInfo.sec ?? 0) < serverTime();
      // The reply to a pending theft may arrive while this window is open.
      const isRobbed = landInfo.playerInfo !== undefined;
      ui.btn_steal.visible = isRipe && !isRobbed;
      ui.txt_wait.visible = !ui.btn_steal.visible;
      ui.txt_wait.text = isRobbed ? manor_canNotSteal : manor_canNotSteal2;
    };
    this.schedule(showWait, 1);
    showWait();
    ui.btn_steal.addClickListener(() => {
      // Players without a manor can visit other gardens, but not steal there.
      if (!ModuleUtil.moduleOpen(ModuleId.Manor.id)) return;
      ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.DrugManorBeSteal);
      // Change the bed's data in place, because the garden behind this window draws the same object.
      ModelManager.ManorModel.StealDrug(playerId, landInfo.id, (land) => Object.assign(landInfo, land));
      // Doesn't wait for the reply. The callback above isn't wrapped in `whileOpen`, since it has
      // to update the bed after this window is gone.
      this.closeView();
    });
  }
}

/** `draw` replaces it with the highest possible amount. */
const USE_MAX = -1;

/** Speeds up a growing plant with manure. */
export class ManorBuyView extends windowOf("Manor/ManorBuyView") {
  declare _args: { landInfo: Land };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly kinds = constants().manure;
  private land!: Land;
  private chosen = 0;
  /**
   * Holds `USE_MAX` just until the next `draw`; after that it lies between 0 and `maxCount`.
   */
  private count = USE_MAX;
  private maxCount = 0;
  private video!: VideoOffer;

  override _initUI() {
    const { ui } = this;
    // Must be set before `choose`, which computes the time left from it.
    this.land = this._args.landInfo;
    showNames([ui.txt_name1, ui.txt_name2], this.kinds);
    // The buttons go through `setCount`, which keeps the result in range: with a maximum of 7,
    // adding 10 to 3 gives 7, and subtracting 10 gives 1.
    bindPlusMinus(ui, (by) => this.setCount(this.count + by));
    ui.btn_add10.addClickListener(() => this.setCount(this.count + 10));
    ui.btn_sub10.addClickListener(() => this.setCount(this.count - 10));
    bindCountInput(ui, { read: () => this.count, write: (count) => this.setCount(count) });
    ui.btn_ok.addClickListener(() => this.use());
    for (const [index, button] of this.choices.entries()) button.addClickListener(() => this.choose(index));
    this.video = new VideoOffer(
      ui.btn_video,
      ManorVideo.Manure,
      this.whileOpen(() => this.drawChoices()),
    );
    this.drawChoices();
    // Also draws the time and the count at once, so the timer below merely has to keep them up to
    // date.
    this.choose(firstHeld(this.kinds));
    this.schedule(() => this.updateTimeLeft(), 1);
  }

  private get choices() {
    const { btn_type1, btn_type2 } = this.ui;
    return [btn_type1, btn_type2];
  }

  private choose(index: number) {
    this.chosen = index;
    // The kinds can differ in effect and in the amount held, so a count chosen for one isn't
    // carried over to another.
    this.count = USE_MAX;
    this.setPages({ typeCtrl: index });
    for (const [other, button] of this.choices.entries())
      button.setPages({ button: other === index ? "selected" : "up" });
    this.updateTimeLeft();
  }

  pack_item_change() {
    // The count is 0 just while none of this kind is held. When some arrive, for example from a
    // video, the highest useful amount is proposed; any other count is the player's choice and is
    // kept.
    if (this.count === 0) this.count = USE_MAX;
    this.drawChoices();
    this.updateTimeLeft();
  }

  manor_infoChange() {
    this.video.draw();
  }

  private drawChoices() {
    for (const [index, button] of this.choices.entries()) showHeld(button.ui.itemCell, this.kinds[index]);
    this.setPages({ adCtrl: held(this.kinds[0]) > 0 ? "held" : "lacking" });
    this.video.draw();
  }

  private get code() {
    return this.kinds[this.chosen];
  }
  /** Seconds by which one manure shortens the growth. */
  private get effect() {
    // The item's effect is in minutes, and an item without one counts as 1 minute: an effect of 30
    // gives 1800 seconds.
    return 60 * (DynamicConfigData.t_item[this.code].effect ?? 1);
  }

  private updateTimeLeft() {
    const left = (this.land.sec ?? 0) - serverTime();
    // A ripe plant needs no manure, so the window closes itself as soon as the time is up.
    if (left <= 0) return this.closeView();
    // Rounded up, so that the last one may cover more than the rest of the time. With 3700 seconds
    // left and an effect of 1800 three are useful, but a player who holds two can use two.
    this.maxCount = Math.min(Math.ceil(left / this.effect), held(this.code));
    this.ui.txt_countdwon.text = TimeLib.getTimeFormatOneDay3(left);
    this.ui.plant.url = cropPicture(this.land.plantId ?? 1, stageOf(this.land));
    this.draw();
  }

  private draw() {
    // The maximum shrinks as time passes or items are spent, so a count that was allowed a moment
    // ago may have to be lowered.
    if (this.count === USE_MAX || this.count > this.maxCount) this.count = this.maxCount;
    this.ui.txt_num.text = `${this.count}/${this.maxCount}`;
    this.ui.txt_timeSub.text = TimeLib.getTimeFormatOneDay3(this.count * this.effect);
  }

  private setCount(count: number) {
    // The lower limit is 1, except that it drops to 0 together with the maximum if none is held.
    this.count = clamp(count, Math.min(1, this.maxCount), this.maxCount);
    this.draw();
  }

  private use() {
    const { PlayerModel, ManorModel } = ModelManager;
    // Asks for at least one, so that a count of 0 fails the check for a player who holds none
    // instead of passing as free.
    if (!PlayerModel.isCostEnough([itemEntry(this.code, Math.max(1, this.count))])) return;
    // Unlike sowing, this leaves the window open until the callback runs.
    ManorModel.SpeedUp(
      this.land.id,
      this.code,
      this.count,
      this.whileOpen(() => this.closeView()),
    );
  }
}
