/*
 * Shows the entrance to the guild's boss fight and leads the player from signing up to the waiting
 * room or the fight. Once a second the window reads the time phase again, and every few seconds it
 * asks the server for fresh data. The model stores the reply and sends an event to the method of
 * the same name, which redraws the texts and then the page and button. A tap on the button acts on
 * the model's current state, not on the page drawn. Before either next window opens, the list of
 * fighting members is fetched into the model, where that window reads it.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  DateUtil,
  DynamicConfigData,
  GMethodUtil,
  KEEP_OPENER_VISIBLE,
  localClock,
  ModelManager,
  RollTips,
  showFigure,
} from "#game";
import { guildWindowOf } from "../Guild/guildWindowParts";
import { FuncState, TimeState } from "./DreamlandBossModel";

const BOSS_SCALE = 0.62;
const ICON_OFFSET = -5;
/** Seconds after the player's tap. */
const ENTRY_DELAY = 5;
/** Seconds. Other members may have signed up, and the last fight may have been settled. */
const REQUEST_INTERVAL = 5;

/** Page for players who didn't sign up before the fight began. */
const MISSED = 5;

export class DreamlandEnterView extends guildWindowOf("DreamlandBoss/DreamlandEnterView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.DreamlandBossModel;
  /**
   * Undefined until the first update, so that the first page is drawn even if it is page 0.
   */
  private shownPage?: number;
  private time = this.model.getTimeState();
  /** Seconds since the window opened or the phase (`time`) changed. */
  private waited = 0;
  /** In seconds; 0 if it isn't running. */
  private countdown = 0;

  override _initUI() {
    const { stage, btnjoin } = this.ui;
    const { btnreward, btn_hint } = stage.ui;
    btnjoin.addSingleTapListener(() => this.join());
    btnreward.addClickListener(() => ViewManager.open("DreamlandRewardInfoView", KEEP_OPENER_VISIBLE));
    btn_hint.addClickListener(() =>
      RollTips.showTips(
        StringUtil.format(DynamicConfigData.Desc.help_Dreamland, ...this.model.clocks),
        btn_hint,
      ),
    );
    this.schedule(() => this.checkPhase(), 1);
    // Draws what the model already holds, so that the window isn't empty until the reply to the
    // request below arrives.
    this.Dreamland_updateInfo();
    this.model.reqGetLitmitBossInfo();
  }

  private checkPhase() {
    const { time, model } = this;
    this.time = model.getTimeState();
    if (this.time !== time) {
      // Set here without waiting for the server: once a fight phase ends, sign-up must stay closed
      // until that fight is settled. Going from `First` to `Between` gives true, from `Between` to
      // `SecondDoors` false. The reply to the request below then replaces this value.
      model.isSettling = time === TimeState.First || time === TimeState.Second;
      this.waited = 0;
      model.reqGetLitmitBossInfo();
    } else if (++this.waited % REQUEST_INTERVAL === 0) model.reqGetLitmitBossInfo();
    this.Dreamland_updateState();
  }

  Dreamland_updateInfo() {
    const { model } = this;
    const { Desc, t_FactionLimitBoss } = DynamicConfigData;
    const { stage, txtreward, txttime } = this.ui;
    const { monsterName, model: skeleton } = model.getTodayBoss();
    this._frame.text = Desc.Dreamland_Tip9 + monsterName;
    showFigure(stage.ui.bossModel, `Spine/${skeleton}`, -BOSS_SCALE);
    stage.ui.txtnum.text = StringUtil.format(Desc.Dreamland_Tip7, model.applyCount);
    stage.ui.txtlevel.text = StringUtil.format(Desc.Dreamland_Tip8, model.hardLv);
    const rewards = t_FactionLimitBoss[model.hardLv].applyReward.map(
      ({ code, amount }) => `${amount}${GMethodUtil.getRichTextItemImgStr1(code, ICON_OFFSET)}  `,
    );
    txtreward.text = Desc.Dreamland_Tip5 + rewards.join("");
    const begins = localClock(DateUtil.getTimeStrBySec2(model.getNextTime()));
    txttime.text = Desc.Dreamland_Tip6 + StringUtil.format(Desc.dream_clock, model.getNextDateTime(), begins);
    this.Dreamland_updateState();
  }

  Dreamland_updateState() {
    const state = this.model.getFuncState();
    // `getFuncState` knows no state for a missed sign-up, so the extra page is chosen here, and
    // just while a fight is running. Between fights the same player sees page 0 and can sign up.
    const page = state === FuncState.NotApplied && this.model.secondsLeft > 0 ? MISSED : state;
    // This runs every second. Without the early return, it would overwrite the countdown that
    // `tickCountdown` writes on the button.
    if (page === this.shownPage) return;
    this.shownPage = page;
    this.setPages({ state: page });
    // The texts are numbered from 1 and the pages from 0: page 0 takes `Dreamland_Btn1`, and
    // `MISSED` (5) takes `Dreamland_Btn6`.
    this.ui.btnjoin.text = DynamicConfigData.Desc[`Dreamland_Btn${(page + 1) as 1 | 2 | 3 | 4 | 5 | 6}`];
  }

  private join() {
    const { model } = this;
    const { Roll_Tip5, Roll_Tip6, Dreamland_Tip1, Dreamland_Tip2, dream_over } = DynamicConfigData.Desc;
    const time = model.getTimeState();
    const state = model.getFuncState();
    if (state === FuncState.NotApplied) {
      if (time === TimeState.First || time === TimeState.Second) RollTips.show(Roll_Tip5);
      else model.reqApply();
    } else if (state === FuncState.Applied) RollTips.show(Roll_Tip6);
    else if (state === FuncState.MayFight) this.enter("DreamlandFightView");
    else if (state === FuncState.Left) RollTips.show(model.isSettling ? dream_over : Dreamland_Tip1);
    else if (this.countdown > 0) RollTips.show(Dreamland_Tip2);
    else {
      // One more than the delay, because `tickCountdown` subtracts before it shows the number: 6
      // becomes 5 at once, and 0 is reached five seconds after the tap.
      this.countdown = ENTRY_DELAY + 1;
      this.tickCountdown();
    }
  }

  private tickCountdown() {
    const { Dreamland_Tip3, Dreamland_Btn3 } = DynamicConfigData.Desc;
    this.countdown--;
    // The normal text has to be put back here, since `Dreamland_updateState` leaves the button
    // alone as long as the page is the same.
    this.ui.btnjoin.text =
      this.countdown > 0 ? StringUtil.format(Dreamland_Tip3, this.countdown) : Dreamland_Btn3;
    if (this.countdown > 0) return this.scheduleOnce(() => this.tickCountdown(), 1);
    // The fight may have begun during the countdown.
    const isWaiting = this.model.getFuncState() === FuncState.MayWait;
    this.enter(isWaiting ? "DreamlandWaitView" : "DreamlandFightView");
  }

  private enter(next: "DreamlandWaitView" | "DreamlandFightView") {
    this.model.reqGetBattleInfos(
      this.whileOpen(() => {
        this.closeView();
        ViewManager.open(next);
      }),
    );
  }
}
