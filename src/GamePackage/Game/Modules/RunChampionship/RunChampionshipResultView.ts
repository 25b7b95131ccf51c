/*
 * Shows how a run ended: the distance on a painted road, the reward, and a title fitting the
 * outcome. After a won automatic run it counts down and opens the next fight; otherwise it
 * switches automatic runs off and waits to be closed. The frame's height is cut last, since it
 * depends on which of these parts are in use.
 */
import { StringUtil, ViewManager } from "#core";
import { tween } from "#engine";
import {
  AppearanceType,
  BindManager,
  DynamicConfigData,
  ModelManager,
  PlayerFigure,
  Reveal,
  type RewardEntry,
  showRewardCell,
} from "#game";
import { resultWindowOf } from "../Battle/ResultWindow";

/** Seconds until the next automatic run starts. */
const PAUSE = 3;
/**
 * Height taken off the frame when the part isn't shown.
 */
const ROOM = { reward: 168, buttons: 140 };

/** On the painted road: its ends, and how far the record's flag stands before the runner at least. */
const ROAD = { from: 130, to: 350, flagAhead: 130 };
const RUNNER = { walking: 0.44, riding: 0.32, seconds: 0.7 };

export class RunChampionshipResultView extends resultWindowOf("RunChampionship/RunChampionshipResultView") {
  /**
   * A run of 0 metres is never reported to the server, so it comes without a reward.
   */
  declare _args: { meter?: number; win: boolean; reward?: readonly RewardEntry[] };
  private readonly model = ModelManager.RunChampionshipModel;
  private reveal?: Reveal;
  private left = PAUSE;

  override _initUI() {
    const { meter = 0, win, reward = [] } = this._args;
    const { frame, list_reward, rewardTitle, txt_num } = this.ui;
    const { run_lost, runChampionshipView_desc11, runChampionshipView_desc12 } = DynamicConfigData.Desc;
    txt_num.text = `${meter}M`;
    this.showRoad(meter);
    frame.setPages({ outcome: win ? "won" : "lost" });
    const textWithoutReward = win ? runChampionshipView_desc12 : run_lost;
    rewardTitle.text = reward.length > 0 ? runChampionshipView_desc11 : textWithoutReward;
    list_reward.visible = reward.length > 0;
    this.showReward(reward);
    // Start no further run after the end of the season: its result may come too late to count.
    if (win && this.model.autoBattle && this.model.isRunning) this.startAutoRun();
    else this.model.autoBattle = false;
    // Must follow startAutoRun, which sets the page read here. A lost run without reward shrinks
    // the frame by 168 + 140 = 308.
    frame.height -=
      (reward.length > 0 ? 0 : ROOM.reward) + (this.pageOf("vip") === "again" ? 0 : ROOM.buttons);
    this.playOutcome(frame);
  }

  /** Between the last distance mark before the runner and the next chest. */
  private showRoad(meter: number) {
    const { chest, flag, runner } = this.ui.road.ui;
    const record = Math.max(meter, this.model.playerInfo?.maxValue ?? 0);
    const marks = Object.values(DynamicConfigData.t_RunChampionshipFight).map((segment) => segment.meter);
    // Strictly before the runner: a run ending on mark 200 starts the road at 100. This also keeps
    // the divisor in placeOf above 0.
    const start = marks.findLast((mark) => mark < meter) ?? 0;
    // Counted from the record, not from this run, as marks up to the record are already behind the
    // player.
    const next = marks.find((mark) => mark > record);
    // Scales metres to the road. With marks every 100 metres, a run of 120 and a record of 200, it
    // spans 100 to 300: the runner is at 130 + 220 * 20 / 200 = 152, and the record at 240.
    const placeOf = (metres: number) =>
      ROAD.from + ((ROAD.to - ROAD.from) * (metres - start)) / ((next ?? record) - start);
    // Stops at 220 at the latest, so the flag still fits on the road.
    const x = Math.min(placeOf(meter), ROAD.to - ROAD.flagAhead);
    // In the example above the flag moves from 240 to 152 + 130 = 282, so the runner doesn't cover
    // it.
    flag.x = Math.max(placeOf(record), x + ROAD.flagAhead);
    flag.ui.txt_record.text = StringUtil.format(DynamicConfigData.Desc.run_record, record);
    chest.visible = next !== undefined;
    chest.ui.txt_next.text = `${next}M`;

    const figure = BindManager.bindRoleModelItem(runner);
    const mountId = PlayerFigure.ownPart(AppearanceType.Mount);
    figure.setData(undefined, mountId, 0, { useAppearance: ModelManager.PlayerModel.figure });
    figure.setScale(mountId ? RUNNER.riding : RUNNER.walking);
    figure.setAction("run");
    // x is the runner's middle. The position is set before the tween, which brings the figure in
    // from beyond the left edge.
    runner.x = x - runner.width / 2;
    tween(runner).from(RUNNER.seconds, { x: -runner.width }, "quadOut").start();
    this.scheduleOnce(() => figure.setAction("stand"), RUNNER.seconds);
  }

  private showReward(reward: readonly RewardEntry[]) {
    const { list_reward } = this.ui;
    const reveal = (this.reveal = new Reveal(list_reward));
    reveal.start(reward.length, () =>
      list_reward.fill(reward, (cell, entry, index) => {
        const popUp = showRewardCell(cell, entry);
        reveal.cell(cell, index, () => {
          // Scrolls first, so that the cell is in view when it pops up.
          list_reward.scrollToView(index, true);
          popUp();
        });
      }),
    );
  }

  private startAutoRun() {
    const { autoBattle, btn_go, btn_stop } = this.ui;
    // A tap on the background would end the series without switching it off; btn_stop does both.
    this._bgClose = false;
    this.setPages({ vip: "again" });
    autoBattle.ui.bar.play("t0");
    btn_go.addClickListener(() => this.runAgain());
    btn_stop.addClickListener(() => {
      this.model.autoBattle = false;
      this.closeView();
    });
    this.countDown();
    // Shows 3, 2, 1, 0 and starts the run at 0, unless a button was quicker.
    this.schedule(() => {
      this.left--;
      this.countDown();
      if (this.left === 0) this.runAgain();
    }, 1);
  }

  private countDown() {
    this.ui.btn_go.title = StringUtil.format(DynamicConfigData.Desc.runChampionshipView_desc10, this.left);
  }

  private runAgain() {
    this.closeView();
    ViewManager.open("RunChampionshipFightView");
  }

  /**
   * Closing may come in the middle of the reveal, whose remaining steps would touch cells of a
   * closed window.
   */
  override _exit() {
    this.reveal?.stop();
  }
}
