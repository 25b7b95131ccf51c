/*
 * Runs a duel between two players inside the duel frame, from the intro to the verdict.
 * `setBossData` must come first, because the fighters, the replay data and the result are all read
 * from `battleInfo`. `onBattleInit` then prepares the scene and keeps it paused until the intro
 * has finished. While the fight runs, callbacks update the frame and remember the hit points of
 * both sides, which `onBattleLose` compares if nobody was killed. The outcome leaves through
 * `dispatchEnd`, and for a replay it is the recorded result, not the one just played.
 */
import { Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { BattleLoseType, BigNumUtil, BindManager, DynamicConfigData, GamePlayType, TimeLib } from "#game";
import type { Part } from "#uikit";
import { BattleParam, type FightEnding } from "../BattleParam";
import { BattleCampType } from "../Const/enums";
import type { ReportData } from "../Const/playerFightData";
import type { SkillSpeakCom } from "../Skill/Panel/SkillSpeakCom";
import { skillRow } from "../Skill/skillRows";
import { ArenaTransitionCom } from "./ArenaTransitionCom";

declare global {
  interface EventNames {
    /** A duel is over, won or lost. Duels in herb gardens have an event of their own. */
    battle_onAreanBattleWin: [outcome: DuelOutcome];
  }
}

/**
 * `win` is seen from the left side. `rand` is the record of the fight; passed in again as
 * `battleRand`, together with a result, it makes a replay.
 */
export interface DuelOutcome extends FightEnding {
  win: boolean;
  rand: number[];
}

/** Battle seconds. */
const SPEED_BUTTON_DELAY = 15;
/** From the start of the intro until it mostly hides the battlefield. */
const COVERED_AFTER_SECONDS = 0.1;
const { Left, Right } = BattleCampType;

/**
 * Decimal text, since the amounts can be too big for a number. The order matters: `onBattleLose`
 * spreads the pair into `getPercent`.
 */
type Hp = [now: string, max: string];

/**
 * A fight between two players, whose data come from the server. If the data include the random numbers and the result
 * of an earlier duel, the fight is its replay.
 */
export abstract class BattleDuel extends BattleParam<Part<"BattleScene/DuelFrame">> {
  declare battleInfo: Records["BattleInfo"];
  leftHeroHp: Hp = ["0", "0"];
  rightHeroHp: Hp = ["0", "0"];
  isSpeeded = false;
  skillSpeakCom_1?: SkillSpeakCom;
  skillSpeakCom_2?: SkillSpeakCom;
  /**
   * Kept so that `onBattleExit` can cancel a start that is still pending.
   */
  private placementTimer?: ScheduleHandle;
  /**
   * Damage taken by each side, for the developers' log in `onHeroSubHp`. The result doesn't depend
   * on it.
   */
  private readonly damage = { [Left]: 0n, [Right]: 0n };

  protected abstract get fightId(): number;

  protected get fastSpeed() {
    return DynamicConfigData.t_ArenaConst[0].count;
  }
  protected get fastSpeedTitle() {
    return DynamicConfigData.Desc.arena_speed;
  }

  protected readonly gamePlayType: GamePlayType = GamePlayType.Arena;

  /** Whether the left side wins when the time has run out. The arguments are percentages of hit points left. */
  protected winsOnTime(left: number, right: number) {
    // A tie goes to the right side: with 40 % left on both sides, the left one loses.
    return left > right;
  }

  /**
   * Subclasses can override this to announce their result in another way. `fight` lets a listener
   * tell its own duel from another one.
   */
  protected dispatchEnd(win: boolean, rand: number[]) {
    Dispatcher.dispatchEvent("battle_onAreanBattleWin", { win, rand, fight: this });
  }

  setBossData(battleInfo: Records["BattleInfo"]) {
    this.battleInfo = battleInfo;
    return this;
  }

  // Fighters and replay

  override getBattleHeros() {
    return [];
  }

  override getBattleReportData(): ReportData {
    const { [Left]: left, [Right]: right } = this.battleInfo.battleInfos;
    return { gamePlayType: this.gamePlayType, battleInfos: { [Left]: left, [Right]: right } };
  }

  override isPvp() {
    return true;
  }

  override isPlayback() {
    // Both parts are needed. An empty list is truthy, so a finished duel with `[]` counts as a
    // replay, while one without any list counts as live. The result is compared with `undefined`
    // because a lost duel has a falsy result too.
    return !!this.battleInfo.battleRand && this.battleInfo.result !== undefined;
  }

  override getReportPoint() {
    return this.battleInfo.battleRand ?? [];
  }

  override getRecordedWinner() {
    if (!this.isPlayback()) return undefined;
    return this.battleInfo.result ? Left : Right;
  }

  override getBattleBanCollectionSkill(): readonly number[] {
    return DynamicConfigData.t_ArenaConst[0].collectionId;
  }

  override get faceOffSeconds() {
    // The intro already takes up part of the time in which the fighters face each other, so its
    // length is deducted.
    return super.faceOffSeconds - this.intro.seconds;
  }

  private get intro() {
    const { ArenaTransitionCom: view } = this.uiCom.ui;
    // The getter runs more than once per duel, so a view that is already bound is used again and
    // not bound a second time.
    return view.bindObj instanceof ArenaTransitionCom
      ? view.bindObj
      : BindManager.addBind(ArenaTransitionCom, view);
  }

  // Start and end

  override onBattleInit() {
    const { battleObj: scene, uiCom: frame } = this;
    const { btn_speed } = frame.ui;
    // Initializing again must not leave two listeners on the button.
    btn_speed.removeClickListener();
    btn_speed.addClickListener(() => this.speedUp());
    this.setBattleSpeed(1);
    scene.setBattleConfig(DynamicConfigData.t_fight[this.fightId]);
    // The scene counts in milliseconds, the countdown in seconds. The row must be set before, as
    // the time limit belongs to it. Calling the countdown by hand shows a full clock and a waiting
    // button before the first step of the battle.
    const seconds = scene.getBattleTime() / 1000;
    this.onBattleCountdown(seconds, seconds);
    // The pause comes before the delayed `start`, so that the heroes can be placed without the
    // fight beginning behind the intro. Only the callback of `playDuel` resumes it.
    scene.pause();
    // Place the heroes later, behind the intro: the window's first frames are slow enough without that.
    this.placementTimer = Scheduler.scheduleOnce(COVERED_AFTER_SECONDS, () => scene.start());
    frame.setPages({ c1: "intro" });
    scene.ui.com_skill.visible = false;
    const { [Left]: left, [Right]: right } = this.battleInfo.battleInfos;
    this.intro.playDuel(left, right, () => {
      frame.setPages({ c1: "fight" });
      frame.play("boards");
      scene.ui.com_skill.visible = true;
      scene.resume();
    });
  }

  override onBattleExit() {
    // If the duel is left within the first tenth of a second, the heroes must not be placed any
    // more.
    Scheduler.unschedule(this.placementTimer);
  }

  private speedUp() {
    // Set before the button is updated, which reads it to gray the button out and to refuse
    // further clicks.
    this.isSpeeded = true;
    this.updateSpeedButton(0);
    this.setBattleSpeed(this.fastSpeed);
  }

  /**
   * Takes whole seconds. With 15 to go the clock shows 100, with 6 it shows 40, and with 0 the
   * button is ready. Once the duel was sped up, the button stays gray.
   */
  private updateSpeedButton(secondsToGo: number) {
    const { btn_speed } = this.uiCom.ui;
    const isWaiting = secondsToGo > 0;
    btn_speed.setPages({ state: isWaiting ? "waiting" : "ready" });
    btn_speed.ui.clock.value = (100 * secondsToGo) / SPEED_BUTTON_DELAY;
    btn_speed.grayed = this.isSpeeded;
    btn_speed.touchable = !isWaiting && !this.isSpeeded;
    btn_speed.title = isWaiting ? `${secondsToGo}` : this.fastSpeedTitle;
  }

  // Announced skills

  override onInitSkillSpeakCom() {
    const { SkillSpeakCom_1, SkillSpeakCom_2 } = this.uiCom.ui.ArenaSkillSpeakView.ui;
    this.skillSpeakCom_1 = BindManager.bindSkillSpeakCom(SkillSpeakCom_1);
    this.skillSpeakCom_2 = BindManager.bindSkillSpeakCom(SkillSpeakCom_2);
    this.skillSpeakCom_2.direction = -1;
  }

  override onBattleSkillSpeak(camp: BattleCampType, _order: number, _heroId: number, skillId: number) {
    const skill = skillRow(skillId);
    if (skill) (camp === Left ? this.skillSpeakCom_1 : this.skillSpeakCom_2)?.play(skill);
  }

  override onLoopBattleSkillSpeak(dt: number) {
    for (const strip of [this.skillSpeakCom_1, this.skillSpeakCom_2]) strip?.loop(dt, this.getBattleSpeed());
  }

  // Hit points, time limit and result

  override onChangeHeroHp(_wave: number, _heroId: number, hp: string, maxHp: string, camp: BattleCampType) {
    // Any camp except `Left` counts as the right side. The text is stored besides updating the
    // bar, because `onBattleLose` needs the last values of both sides.
    const isLeft = camp === Left;
    if (isLeft) this.leftHeroHp = [hp, maxHp];
    else this.rightHeroHp = [hp, maxHp];
    const { hp_1, hp_2 } = this.uiCom.ui;
    (isLeft ? hp_1 : hp_2).value = BigNumUtil.getPercent(hp, maxHp);
  }

  /** Developers can turn this on for a battle type. */
  override onHeroSubHp(_wave: number, heroId: number, damage: string, _maxHp: string, camp = Left) {
    // `damage` has no total for this camp, and adding to a missing one would throw.
    if (camp === BattleCampType.Not) return;
    // The switch is a global variable whose name ends with the battle type's value.
    if (!Reflect.get(globalThis, `BattleModeHarmed${this.battleObj.battleConfig.battleType}`)) return;
    this.damage[camp] += BigInt(damage);
    console.log("受到伤害", camp, heroId, damage, this.damage[camp]);
  }

  override onBattleCountdown(secondsLeft: number, seconds: number) {
    const { pg_time } = this.uiCom.ui;
    // In a duel of 90 seconds with 80.5 left, 9.5 have passed, and 15 - 9.5 is rounded down to 5.
    // Later the value would become negative, so it stops at 0, which means ready.
    this.updateSpeedButton(Math.max(0, Math.floor(SPEED_BUTTON_DELAY - (seconds - secondsLeft))));
    pg_time.ui.txt_time.text = TimeLib.GetMinSecTime(secondsLeft);
    pg_time.value = Math.min(100, Math.floor((100 * secondsLeft) / seconds));
  }

  /**
   * `camp` is the side that lost. After a death the left side wins unless the dead fighter was its
   * own. Otherwise the shares of hit points count, not the amounts: 300 of 1000 (30 %) beats 500
   * of 2000 (25 %).
   */
  override onBattleLose(_wave: number, how: BattleLoseType, camp: BattleCampType, record: number[]) {
    const { result } = this.battleInfo;
    const [left, right] = [this.leftHeroHp, this.rightHeroHp].map((hp) => BigNumUtil.getPercent(...hp));
    const wins = how === BattleLoseType.RoleDead ? camp !== Left : this.winsOnTime(left, right);
    // A replay reports the stored result even if the simulated fight ended differently.
    this.dispatchEnd(this.isPlayback() ? !!result : wins, record);
  }
}
