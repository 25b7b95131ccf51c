/*
 * Offers a summon in exchange for a video, and shows the chance of each quality level by level.
 * Both windows take their kind from `_args`. The video window draws from the model in its event
 * methods, which `_initUI` also calls for the first drawing. The window with the chances reads
 * them from a table, and its buttons page through the levels without touching the player's own.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  ColorUtil,
  DynamicConfigData,
  heightOfRows,
  ModelManager,
  RollTips,
  resizeToFitPart,
  SummonType,
  VideoPurpose,
  watchVideo,
  windowOf,
} from "#game";
import type { SummonKind } from "./summonKindsAndBatches";
import { showSummonScene } from "./summonScene";

/** The tables give chances in millionths. */
const PER_PERCENT = 10_000;

export class SummonVideoView extends windowOf("Summon/SummonVideoView") {
  declare _args: { type: SummonType };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ui } = this;
    ui.picture.ui.adLoader.url = `UI/Summon/ad_${this._args.type}.png`;
    ModelManager.PrivilegeModel.setIconAd(ui.btn_video);
    ui.btn_video.addClickListener(() => this.watch());
    ui.btn_cancel.addClickListener(() => this.closeView());
    this.summon_change();
    this.gift_change();
  }

  /** Also called on a new day. */
  summon_change() {
    const { Desc } = DynamicConfigData;
    const { ui } = this;
    const { type } = this._args;
    const { draws, next, max, left, perDay } = ModelManager.SummonModel.videoOf(type);
    const isUsedUp = left === 0;
    this.setPages({ timesCtrl: isUsedUp ? "none" : "left" });
    ui.picture.ui.txt_rewardNum.text = `X${draws}`;
    ui.txt_time1.text = StringUtil.format(
      isUsedUp ? Desc.summon_videoTomorrow : Desc.summon_videoHint,
      draws,
    );
    // Every video gives the same number of summons of magic equipment.
    const [nextText, limit] =
      isUsedUp || type === SummonType.GodEquip
        ? [
            StringUtil.format(Desc.summon_videosLeft, left),
            StringUtil.format(Desc.summon_videosPerDay, perDay),
          ]
        : [StringUtil.format(Desc.summon_nextTime, next), StringUtil.format(Desc.summon_maxTimes, max)];
    ui.txt_next.text = nextText;
    ui.txt_maxTimes.text = limit;
  }

  gift_change() {
    this.setPages({
      giftCtrl: BindManager.bindGiftPanel(this.ui.giftWin).offerAdCard() ? "offered" : "hidden",
    });
  }

  private watch() {
    const { SummonModel } = ModelManager;
    const { type } = this._args;
    // Asked again at the click, because the last video may have been used up while the window was
    // open.
    if (SummonModel.videoOf(type).left === 0) return RollTips.show(DynamicConfigData.Desc.summon_noTimes);

    // Just the closing is tied to the window. The summon isn't, so it goes ahead even if the
    // window has gone by the time the video calls back.
    const close = this.whileOpen(() => this.closeView());
    const summon = () => {
      SummonModel.videoSummon(type);
      close();
    };
    watchVideo(VideoPurpose.Summon, summon, type);
  }
}

/** By how much each step of the chances is wider than the one above it. */
const STEP_OFFSET = 22;

/** The chance of each quality at each summon level. */
export class SummonRateView extends windowOf("Summon/SummonRateView") {
  declare _args: { type: SummonKind; level: number };
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;
  /**
   * The level on display. `_args.level` stays the one that the window was opened with, which is
   * marked as the player's own.
   */
  private level = 1;

  override _initUI() {
    const { win } = this.ui;
    const { btn_sub, btn_add, closeButton, list_rate, n61, view } = win.ui;
    showSummonScene(view.ui.scene, this._args.type);
    closeButton.addClickListener(() => this.closeView());
    btn_sub.addClickListener(() => this.showLevel(this.level - 1));
    btn_add.addClickListener(() => this.showLevel(this.level + 1));
    if (this._args.type === SummonType.GodEquip) n61.text = DynamicConfigData.Desc.summon_GodEquipTips1;
    this.showLevel(this._args.level);
    // Needs the filled list, as the height comes from its number of rows, so `showLevel` goes
    // first. Paging to another level doesn't resize the window.
    resizeToFitPart(win, list_rate, heightOfRows(list_rate, 1, list_rate.numItems));
  }

  private showLevel(level: number) {
    const { win } = this.ui;
    const { btn_sub, btn_add, txt_level, list_rate } = win.ui;
    const rates = DynamicConfigData.t_SummonShow[this._args.type];
    this.level = level;
    txt_level.text = String(level);
    btn_sub.visible = level > 1;
    // Levels count from 1 without gaps, so the number of entries is the highest level. Hiding the
    // buttons at both ends is what keeps `level` inside the table.
    btn_add.visible = level < Object.keys(rates).length;
    win.setPages({ stateCtrl: level === this._args.level ? "own" : "other" });
    list_rate.fill(rates[level], (row, { id, name, draw }, index) => {
      const { img_box, txt_type, txt_rate, share } = row.ui;
      // The last row has its full width. Of five rows, the first is 88 pixels narrower and the
      // second 66.
      row.width = row.sourceWidth - STEP_OFFSET * (rates[level].length - 1 - index);
      txt_type.text = name;
      // A `draw` of 25,000 reads 2.5% and fills 2.5 of the bar's 100.
      txt_rate.text = `${draw / PER_PERCENT}%`;
      for (const part of [img_box, txt_type, txt_rate]) part.color = ColorUtil.getItemColor(id);
      share.max = 100;
      share.value = draw / PER_PERCENT;
      row.alpha = draw > 0 ? 1 : 0.5;
    });
  }
}

/** Nothing in the game opens this empty window. */
export class SummonScreenView extends windowOf("Summon/SummonScreenView") {
  override _rootDepth = LayerDepth.PopWindow;
}
