import {
  Dispatcher,
  PreloadUtil,
  type ScheduleHandle,
  Scheduler,
  SoundManager,
  StringUtil,
  UiKitUtil,
  ViewManager,
} from "#core";
import { monotonicNow } from "#engine";
import {
  addSkeleton,
  BindManager,
  DynamicConfigData,
  ModelManager,
  RollTips,
  startGuideOnce,
  TaskConfiger,
} from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { BattleParam } from "../Battle/BattleParam";
import { CharacterState } from "../Battle/Const/enums";
import type { FightRow } from "../Battle/Const/fightRowTypes";
import type { BattleScene } from "../Battle/Scene/BattleScene";
import { ChapterTransitionCom } from "./ChapterTransitionCom";
import { BOSS_FIGHT_ID_OFFSET } from "./sharedWithServer";
import { mapPicture } from "./WorldMapView";

declare global {
  interface EventNames {
    Battle_Chapter_Lose: [fight: { isBossLose: boolean }];
  }
  /** For testers: if set, this fight is repeated endlessly, and no results are reported. */
  var testFight: number | undefined;
}

enum FightLevel {
  Monsters = 0,
  Boss = 1,
}

enum Result {
  Won = 1,
  Lost = 2,
}

/** Up to this chapter, a boss that has won returns by itself. */
const LAST_CHAPTER_OF_NEW_PLAYERS = 5;
const MIN_CHALLENGE_INTERVAL_MS = 1500;
/** Then the chapter's data is reloaded. */
const REPLY_TIMEOUT_MS = 5000;
/** Seconds. Short fights keep the normal music. */
const BOSS_MUSIC_DELAY = 8;
/** Seconds, at any battle speed. */
const VICTORY_POSE_TIME = 0.5;
/** Seconds for which the battle pauses while the world map is shown. */
const MAP_TIME = 3;

/**
 * The home screen's endless battle: the chapter's monsters, then its boss, then the next chapter. If the boss wins, the
 * monsters repeat until it is challenged again, by the player or automatically; in the first chapters it returns by
 * itself. After an error the chapter's data is reloaded, and its fight starts from the beginning.
 */
export class BattleChapter extends BattleParam<Part<"BattleScene/MainUIChapter">> {
  declare battleConfig: FightRow;
  nowChapterId = 1;
  fightLevel = FightLevel.Monsters;
  /** Whether the boss has beaten the player, and now waits for a challenge. */
  isBossOver = false;

  declare private transitionCom: ChapterTransitionCom;
  /** Since when the game has been waiting for the reply to a finished fight, or for the chapter's data. */
  private sendEndChapterTime?: number;
  private isResetting = false;
  /**
   * Increases whenever the chapter's data is reloaded, a boss fight begins, or the battle is closed. A reply to an
   * earlier report updates the player's progress, but doesn't continue the battle.
   */
  private restartCount = 0;
  private challengeBossTimeMs = 0;
  private watchdog?: ScheduleHandle;
  /** Continues the battle after a won chapter, or challenges the waiting boss automatically. */
  private pending?: ScheduleHandle;

  constructor(
    scene: BattleScene,
    panel: Part<"BattleScene/MainUIChapter">,
    /** Covers the battlefield between two fights, but not the buttons above it. */
    private readonly mist: Part<"BattleScene/ChapterMist">,
  ) {
    super(scene, panel);
  }

  private get title() {
    return this.uiCom.ui.com_title;
  }

  isNewPlayer() {
    return this.nowChapterId <= LAST_CHAPTER_OF_NEW_PLAYERS;
  }

  override onBattleEnter() {
    this.watchdog = Scheduler.scheduleLasting(() => {
      if (!this.sendEndChapterTime) return;
      // While the connection is lost, restart the timeout: the report is resent after the reconnect.
      if (ViewManager.isConnectionLost) this.sendEndChapterTime = monotonicNow();
      else if (monotonicNow() - this.sendEndChapterTime > REPLY_TIMEOUT_MS) this.setBattleResetting();
    }, 1);
  }

  override onBattleInit() {
    const { ChapterId, bossFlag } = ModelManager.ChapterModel;
    if (!(ChapterId > 0)) return console.error("章节id错误：", ChapterId);
    const { btn_boss } = this.title.ui;
    addSkeleton(btn_boss, "Spine/UI/p7_boss_texiao", { animation: "animation", isCentered: true });
    btn_boss.addClickListener(() => this.onClickChallengeBoss());
    this.transitionCom = BindManager.addBind(ChapterTransitionCom, this.uiCom.ui.com_transition, {
      battle: this.battleObj.battleUtil,
      mist: this.mist,
    });
    this.load(FightLevel.Monsters);
    this.isBossOver = bossFlag && !this.isNewPlayer();
    if (this.isBossOver) this.showBossWithdrawing();
    this.battleObj.start();
    this.challengeAutomatically();
  }

  override onBattleExit() {
    this.restartCount++;
    this.isResetting = false;
    Scheduler.unschedule(this.watchdog);
    Scheduler.unschedule(this.pending);
  }

  private load(level: FightLevel) {
    const { ChapterModel } = ModelManager;
    this.fightLevel = level;
    if (level === FightLevel.Monsters) this.playMusicOf("MainUIView");
    this.nowChapterId = ChapterModel.ChapterId;
    const { monsterFight } = DynamicConfigData.t_Chapter[this.nowChapterId];
    ChapterModel.fightId = monsterFight + level * BOSS_FIGHT_ID_OFFSET;
    this.battleConfig = DynamicConfigData.t_fight[globalThis.testFight ?? ChapterModel.fightId];
    this.battleObj.setBattleConfig(this.battleConfig);
  }

  private playMusicOf(place: "MainUIView" | "ChapterBoss") {
    const row = DynamicConfigData.t_Bgm[place];
    if (row) SoundManager.changeBgm("MainUIView", row.music);
  }

  // Title bar

  override onBatchStart(wave: number) {
    const isTimed = this.battleObj.getBattleTime() > 0;
    this.title.ui.lbl_title.text = TaskConfiger.getChapterDesc(ModelManager.ChapterModel.ChapterId);
    this.title.setPages({
      c1: this.isBossOver ? "waiting" : isTimed ? "timed" : "waves",
      level: isTimed ? "boss" : Math.min(wave - 1, 3),
    });
  }

  override onBattleCountdown(secondsLeft: number, seconds: number) {
    if (this.fightLevel === FightLevel.Boss && seconds - secondsLeft > BOSS_MUSIC_DELAY)
      this.playMusicOf("ChapterBoss");
    const { text_countDown, time } = this.title.ui;
    text_countDown.text = StringUtil.format(DynamicConfigData.Desc.copy_countDown, Math.ceil(secondsLeft));
    time.width = (time.sourceWidth * secondsLeft) / seconds;
  }

  private showBossWithdrawing() {
    const { com_boss } = this.title.ui;
    com_boss.visible = false;
    this.playOnPanel("lose", () => (com_boss.visible = true));
  }

  private playOnPanel(name: "win" | "lose", onEnd?: () => void) {
    const transition = this.uiCom.getTransition(name);
    if (transition) transition.timeScale = this.getBattleSpeed();
    this.uiCom.play(name, onEnd);
  }

  // Deaths and results

  override onMonsterDead(_wave: number, monsterId: number, isLast = false) {
    // Start downloading the pictures of windows only when a monster has died, so that a new player's first fight loads
    // faster.
    UiKitUtil.loadLazyPages();
    if (globalThis.testFight) return;
    const { fightId } = this.battleConfig;
    RPCReq.sendNow(
      "Chapter_ReceiveMonsterCoin",
      { fightId, monsterId, amount: 1, stageFinish: isLast },
      () => {},
    );
  }

  override onBattleWin() {
    if (globalThis.testFight) this.repeatTestFight();
    else if (this.fightLevel === FightLevel.Boss) this.onBossBeaten();
    else if (!this.isBossOver) this.meetBoss();
    else
      this.sendEndChapter(Result.Won, () => {
        this.battleObj.recoveryStatus(false);
        this.load(FightLevel.Monsters);
        this.battleObj.next();
      });
  }

  private onBossBeaten() {
    const { battleObj: scene, nowChapterId: beaten } = this;
    this.sendEndChapter(Result.Won, () => {
      scene.recoveryStatus();
      this.load(FightLevel.Monsters);
      const leader = scene.playerleader;
      leader?.stateMachine.setState(CharacterState.Halt);
      const goOn = () => {
        leader?.figure.loop("stand");
        scene.next(true);
      };
      if (ModelManager.ChapterModel.showsMap(beaten, this.nowChapterId)) {
        ViewManager.open("WorldMapView");
        this.later(MAP_TIME, goOn);
      } else if (this.uiCom.node.activeInHierarchy) {
        leader?.figure.raiseWeapon();
        this.later(VICTORY_POSE_TIME, () => {
          this.playOnPanel("win");
          this.transitionCom.playWon();
          goOn();
        });
      } else goOn();
      startGuideOnce(`chapter${beaten}`);
    });
  }

  override onBattleLose() {
    if (globalThis.testFight) return this.repeatTestFight();
    const isBossLose = this.fightLevel === FightLevel.Boss;
    if (isBossLose) this.isBossOver = !this.isNewPlayer();
    this.sendEndChapter(Result.Lost, () => {
      if (isBossLose && this.isBossOver) this.showBossWithdrawing();
      this.transitionCom.playNext(() => this.fightMonsters());
    });
    Dispatcher.dispatchEvent("Battle_Chapter_Lose", { isBossLose });
    // The open window with advice says the same, and the toast would cover its text.
    if (this.battleObj.battleUtil.isShown && !ViewManager.isShow("ChapterFailedView")) {
      RollTips.show(DynamicConfigData.Desc.BattleChapterText_1);
      if (isBossLose) SoundManager.playNamed("Sound/ui/lost.wav");
    }
  }

  private repeatTestFight() {
    this.isBossOver = false;
    this.transitionCom.playNext(() => this.fightMonsters());
  }

  private fightMonsters() {
    this.load(FightLevel.Monsters);
    this.battleObj.ui.com_skill.visible = true;
    this.battleObj.restart();
    this.challengeAutomatically();
  }

  private sendEndChapter(result: Result, onReply: () => void) {
    const { restartCount, battleObj, battleConfig } = this;
    const battleTime = Math.floor(battleObj.battleUtil.getRunRoundTimeMs());
    const startBattleTime = Math.floor(battleObj.battleUtil.battleBeginTimeMs);
    this.sendEndChapterTime = monotonicNow();
    RPCReq.sendReliably(
      "Chapter_EndChapter",
      { fightId: battleConfig.fightId, result, battleTime, startBattleTime },
      (reply) => {
        ModelManager.ChapterModel.setProgress(reply);
        if (restartCount !== this.restartCount) return;
        onReply();
        this.sendEndChapterTime = undefined;
      },
      (error) => {
        console.log("当前章节Id：", this.nowChapterId, error);
        if (restartCount === this.restartCount) this.setBattleResetting();
        return false;
      },
    );
  }

  // Boss fight

  /**
   * If the player has the privilege card for this and has switched it on. Also called after a reconnect or a new login.
   */
  private challengeAutomatically() {
    const { ChapterModel } = ModelManager;
    if (!this.isBossOver || !ChapterModel.checkAutoChallengeBoss()) return;
    this.later(ChapterModel.autoChallengeDelay, () => {
      if (ChapterModel.checkAutoChallengeBoss()) this.onClickChallengeBoss();
    });
  }

  override chapterExeAuto() {
    if (this.isBossOver) this.onClickChallengeBoss();
  }

  onClickChallengeBoss() {
    if (this.isResetting || this.fightLevel === FightLevel.Boss) return;
    if (monotonicNow() - this.challengeBossTimeMs < MIN_CHALLENGE_INTERVAL_MS) return;
    this.challengeBossTimeMs = monotonicNow();
    this.meetBoss();
  }

  /** With full HP and all skills ready. */
  private meetBoss() {
    const { battleObj: scene } = this;
    this.cancelPending();
    this.isBossOver = false;
    scene.recoveryStatus();
    this.load(FightLevel.Boss);
    // The map is only shown for a few seconds.
    if (ModelManager.ChapterModel.leadsToNewPoint(this.nowChapterId, this.nowChapterId + 1))
      PreloadUtil.preloadFile(mapPicture());
    this.title.setPages({ c1: "waves", level: "boss" });
    scene.ui.com_skill.visible = false;
    scene.battleUtil.clearAllShake();
    scene.clearAllEntity();
    this.transitionCom.playBoss(this.battleConfig.mosterId1[0], () => {
      scene.ui.com_skill.visible = true;
      scene.restart();
    });
  }

  // Restart after an error

  /** The reply to a pending `Chapter_EndChapter` continues the battle. */
  override onBattleExceptional() {
    if (!this.isResetting && !RPCReq.isPending("Chapter_EndChapter")) this.setBattleResetting();
  }

  /** Repeated until a reply arrives. */
  setBattleResetting() {
    this.cancelPending();
    this.isResetting = true;
    this.sendEndChapterTime = monotonicNow();
    const { restartCount } = this;
    const onStored = () => {
      if (!this.isResetting) return;
      this.isResetting = false;
      this.cancelPending();
      this.battleObj.resume();
      this.fightMonsters();
      this.transitionCom.playNextAbnormal();
    };
    // After a login on another device no reply ever comes: without this check, the repeated requests would pile up.
    const isLatest = () => restartCount === this.restartCount;
    ModelManager.ChapterModel.updateChapterData(onStored, undefined, true, isLatest);
  }

  private cancelPending() {
    this.restartCount++;
    if (!this.isResetting) this.sendEndChapterTime = undefined;
    Scheduler.unschedule(this.pending);
  }

  private later(seconds: number, callback: () => void) {
    Scheduler.unschedule(this.pending);
    this.pending = Scheduler.scheduleOnce(seconds, callback);
  }
}
