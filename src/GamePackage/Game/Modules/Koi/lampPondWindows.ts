/*
 * Holds the pop-ups around the main lottery view: the choice of the big reward, odds, rankings,
 * prizes, the event preview, and the task and gift pages. Most read their data from `KoiModel`,
 * while the preview takes its content from its opening arguments. The prize window is part of the
 * draw loop: on closing it lifts the box pause set by `draw` and dispatches the event on which the
 * model schedules the next automatic draw.
 */
import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  displayName,
  type EventWindowArgs,
  eventWindowOf,
  heightOfRows,
  ItemCell,
  ItemConfiger,
  ModelManager,
  ModuleUtil,
  OddsWin,
  playCelebration,
  RankType,
  type ResEntry,
  RollTips,
  resizeToFitPart,
  showPreviewPrizes,
  TimeLib,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import { ActTreasureGiftView, ActTreasureTaskView } from "../ActTreasure/taskGiftOddsViews";
import type { KoiModel } from "./KoiModel";

const MAIN_VIEW = "KoiLotteryView";
/** For a prize's description. */
const LONG_PRESS_SECONDS = 0.8;

export class KoiBigRewardSelView extends eventWindowOf("Koi/KoiBigRewardSelView") {
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = MAIN_VIEW;
  declare model: KoiModel;
  /** From 1; 0 for none. */
  private chosen = 0;

  override _initUI() {
    // Starts from the pending or confirmed choice, so reopening the window shows what was picked
    // last.
    this.chosen = this.model.bigRewardIndex;
    this.showChoices();
    this.ui.btn_ok.addClickListener(() => {
      if (this.chosen) this.model.chooseBigReward(this.chosen);
      else RollTips.show(DynamicConfigData.Desc.Koi_Desc2);
    });
  }

  /**
   * Runs again after each tap, because the old and the new row both change their page. Rows count
   * from 0 but ids from 1: tapping the second row makes `chosen` 2.
   */
  private showChoices() {
    this.ui.list_reward.fill(this.model.getTimesRewardConfigBigRewardArr(), (row, prize, i) => {
      BindManager.bindItemCell(row.ui.itemCell).setEntry(prize);
      row.ui.txt_name.text = ItemConfiger.getItemNameByCode(prize.code, prize.type);
      row.setPages({ isSelCtrl: this.chosen === i + 1 ? "chosen" : "other" });
      row.addClickListener(() => {
        this.chosen = i + 1;
        this.showChoices();
      });
      row.addLongPressListener(() => RollTips.showItemTips(prize), LONG_PRESS_SECONDS);
    });
  }

  /**
   * Closes on the server's answer rather than on the tap, so the window stays open if no
   * confirmation comes.
   */
  Activity_KoiDraw_SelectKoiBigRewardResp() {
    this.closeView();
  }
}

export class KoiLotteryOddsView extends eventWindowOf("Koi/KoiLotteryOddsView") {
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = MAIN_VIEW;
  declare model: KoiModel;
  private oddsWin?: OddsWin;

  override _initUI() {
    const { odds } = this.ui.prizes.ui;
    this.oddsWin = new OddsWin(this, odds);
    this.oddsWin.initVm();
    // The table lists the most likely one last.
    const lastDraw = this.model.getDrawConfig().length - 1;
    // Must be set before `refreshList` and must agree with the order in `getData`. With 8 draws
    // `lastDraw` is 7: rows 0 to 6 are plain, row 7 is the likely one, and rows from 8 on are
    // lines.
    odds.ui.list_odds.setItemProvider((index) => {
      if (index > lastDraw) return "ui://Koi/KoiOddsLine";
      return index === lastDraw ? "ui://Koi/KoiOddsLikelyDraw" : "ui://Koi/KoiOddsDraw";
    });
    this.oddsWin.refreshList();
  }

  /**
   * Draws come first and lines after them, as the item provider expects. Without draws the result
   * is empty, even if there are lines. Each row needs at least one reward, because its first one
   * supplies the prize.
   */
  getData() {
    const { Koi_Desc18 } = DynamicConfigData.Desc;
    // The tables hold hundredths of a percent: 1250 becomes "12.50%".
    const percentText = (odds: number) => `${(odds / 100).toFixed(2)}%`;
    const draws = this.model.getDrawConfig().map(({ odds, reward: [prize] }) => ({
      itemName: ItemConfiger.getItemNameByCode(prize.code, prize.type),
      prize,
      odds: percentText(odds),
    }));
    const lines = this.model.getLigatrueConfig().map(({ showodds, reward: [prize] }, i) => ({
      itemName: StringUtil.format(Koi_Desc18, i + 1),
      prize,
      odds: percentText(showodds),
    }));
    return draws.length > 0 ? [...draws, ...lines] : [];
  }

  override _exit() {
    // The field is still undefined if the window closes before `_initUI` has run.
    this.oddsWin?.exit();
  }
}

/** The server's luckiest and unluckiest player. */
export class KoiRankView extends eventWindowOf("Koi/KoiRankView") {
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = MAIN_VIEW;
  declare model: KoiModel;

  override _initUI() {
    const { itemId1, itemId2 } = this.model.getConst();
    const { closeButton, itemCell1, itemCell2, loader_bg, txt_times } = this.ui.win.ui;
    closeButton.addClickListener(() => this.closeView());
    loader_bg.url = "UI/Koi/rank_bg.png";
    txt_times.text = StringUtil.format(DynamicConfigData.Desc.Koi_Desc6, this.model.drawTimes);
    BindManager.bindItemCell(itemCell1).setEntry(itemId1[0]);
    BindManager.bindItemCell(itemCell2).setEntry(itemId2[0]);
    this.Rank_outdated();
  }

  /**
   * Loads both boards anew. `_initUI` calls it for the first load.
   */
  Rank_outdated() {
    const { Koi_Desc3, Koi_Desc4 } = DynamicConfigData.Desc;
    const { rank1, rank2 } = this.ui.win.ui;
    this.loadFirstPlace(RankType.KoiDrawWhiteMan, rank1, Koi_Desc3);
    this.loadFirstPlace(RankType.KoiDrawBlackMan, rank2, Koi_Desc4);
  }

  /**
   * Title first, the rest when the reply arrives. The callback goes through `whileOpen` because it
   * writes to this window's controls.
   */
  private loadFirstPlace(rankType: RankType, board: Part<"Koi/KoiRank">, title: string) {
    const { Koi_Desc15, Koi_Desc16 } = DynamicConfigData.Desc;
    board.ui.title.text = title;
    const { RankModel } = ModelManager;
    RankModel.reqGetRankData(
      rankType,
      this.whileOpen(() => {
        const first = RankModel.getRankList(rankType).at(0);
        // The sign is dropped for display, so a stored -12 reads "12". No entry or a value of 0
        // shows the placeholder text.
        board.ui.txt_num.text = first?.value ? String(Math.abs(first.value)) : Koi_Desc16;
        board.ui.txt_name.text = displayName(first) || Koi_Desc15;
      }),
    );
  }
}

const PER_ROW = 5;
/** With more, the list scrolls. */
const MAX_ROWS = 4;
/** Seconds for which the prizes stay visible during automatic draws. */
const PAUSE = 1;
/**
 * Seconds between two updates of the countdown, which gives about 20 steps within `PAUSE`.
 */
const TICK = 0.05;

export class KoiRewardView extends eventWindowOf("Koi/KoiRewardView") {
  declare _args: EventWindowArgs & { rewards?: readonly ResEntry[] };
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = MAIN_VIEW;
  declare model: KoiModel;
  /**
   * Seconds counted so far. They grow only while `countDown` is scheduled.
   */
  private waited = 0;

  override _initUI() {
    const { blackBg, effectLoader, win } = this.ui;
    const { btn_close, btn_stop_common, list_reward } = win.ui;
    playCelebration(effectLoader);
    const rewards = this._args.rewards ?? [];
    ItemCell.fill(withSyncInit(list_reward), rewards);
    resizeToFitPart(win, list_reward, heightOfRows(list_reward, PER_ROW, MAX_ROWS));
    for (const button of [btn_close, blackBg]) button.addClickListener(() => this.closeView());
    btn_stop_common.addClickListener(() => this.onStopAuto());
    win.setPages({ isAutoCtrl: this.model.bAuto ? "running" : "off" });
    // Only automatic draws close the window by themselves; after a manual draw it waits for the
    // player.
    if (this.model.bAuto) this.schedule(this.countDown, TICK);
  }

  /**
   * An arrow function in a field keeps `this` and gives `schedule` and `unschedule` the same
   * reference. After 0.4 seconds the bar stands at 0.4 of 1 and the text still says 1, as the rest
   * is rounded up. `Math.min` keeps a late tick from overfilling the bar.
   */
  private readonly countDown = (seconds: number) => {
    this.waited += seconds;
    const { autoBattle_common, txt_auto } = this.ui.win.ui;
    autoBattle_common.max = PAUSE;
    autoBattle_common.value = Math.min(PAUSE, this.waited);
    txt_auto.text = StringUtil.format(DynamicConfigData.Desc.Koi_Desc11, Math.ceil(PAUSE - this.waited));
    if (this.waited >= PAUSE) this.closeView();
  };

  /**
   * Stops the countdown as well as the run, so the window then stays until the player closes it.
   */
  private onStopAuto() {
    this.unschedule(this.countDown);
    this.model.bAuto = false;
    this.ui.win.setPages({ isAutoCtrl: "off" });
  }

  /**
   * Runs however the window was closed. The pause is lifted before the event, because the event
   * schedules the next draw, and that draw sets the pause again.
   */
  override _exit() {
    this.model.pauseBoxes(false);
    Dispatcher.dispatchEvent("KoiRewardShowView_closeEnd");
  }
}

export class KoiPreviewView extends eventWindowOf("Koi/KoiPreviewView") {
  declare _args: EventWindowArgs & { showContent: { moduleOpen?: number; prizes?: ResEntry[] } };
  override _rootDepth = LayerDepth.PopWindow;
  override actConfigViewName = MAIN_VIEW;
  protected override backgroundPath = "UI/Koi/banner_pic1.png";

  override _initUI() {
    const { btn_close, btn_go, icon_title, picLoader, prizes, txt_time } = this.ui.win.ui;
    // A preview without a target module passes 0 to `openModule`.
    const { moduleOpen = 0, prizes: shownPrizes } = this._args.showContent;
    const { activity_txt6 } = DynamicConfigData.Desc;
    picLoader.url = this.backgroundPath;
    icon_title.text = this.eventName;
    showPreviewPrizes(prizes, shownPrizes);
    btn_close.addClickListener(() => this.closeView());
    btn_go.addClickListener(() => {
      ModuleUtil.openModule(moduleOpen);
      this.closeView();
    });
    this.showTimeLeft(txt_time, (left) => StringUtil.format(activity_txt6, TimeLib.GetTimeFormatDay1(left)));
  }
}

/** Tasks that give draw tokens. */
export class ActTreasureTaskView_koi extends ActTreasureTaskView {
  override actConfigViewName = MAIN_VIEW;
}

/** Packs that contain draw tokens. */
export class ActTreasureGiftView_koi extends ActTreasureGiftView {
  override actConfigViewName = MAIN_VIEW;
}
