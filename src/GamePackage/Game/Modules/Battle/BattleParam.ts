import { type BattleLoseType, BindManager, type CopyType } from "#game";
import type { Part, UIComponent } from "#uikit";
import { BattleConfigure } from "./Const/BattleConfigure";
import type { BattleAssistHeroState, BattleCampType } from "./Const/enums";
import type { FightRow } from "./Const/fightRowTypes";
import { battleReportOf, type ReportData, type ReportSide } from "./Const/playerFightData";
import type { BossStage } from "./Entity/MultipleMonster";
import type { Player } from "./Entity/Player";
import type { BattleScene } from "./Scene/BattleScene";
import type { SkillSpeakCom } from "./Skill/Panel/SkillSpeakCom";
import { skillRow } from "./Skill/skillRows";
import { LocalPlayer } from "./Tools/LocalPlayer";

/** By slot: a hero with its initial buffs. A slot without a role id stays empty. */
export type LineUpSlots = readonly (
  | readonly [roleId: number | undefined, buffIds?: readonly number[]]
  | undefined
)[];

/** Sent with the event that a fight has ended, which several windows may get. */
export interface FightEnding {
  fight: BattleParam;
}

/**
 * Base class of every game mode. A mode chooses its fight in `onBattleInit`, passes it to the scene's
 * `setBattleConfig` and starts the scene. The other hooks are optional. Waves count from 1; hit points and damage are
 * big numbers.
 */
export class BattleParam<Window extends UIComponent = UIComponent> {
  static BattleIndex = 0;

  /** Name under which assets for this battle alone are loaded, so that they can be released together. */
  readonly resBelong = `${this.constructor.name}<${BattleParam.BattleIndex++}>`;
  battleConfig?: FightRow;
  /**
   * The ratios are in ten-thousandths. The list holds the stages of a boss whose attack grows with the damage that it
   * takes.
   */
  extraParam?: {
    monsterAttackRatio?: string | number;
    monsterHpRatio?: string | number;
    monsterAttributeList?: readonly BossStage[];
  };
  /** Background layers that show the fight's map (1 is the front one); all if unset. */
  bgList?: readonly number[];
  /** With `CopyType.MountCopy`, the scene waits between two waves until its `next` is called. */
  copyId?: CopyType;
  skillSpeakCom?: SkillSpeakCom;

  constructor(
    readonly battleObj: BattleScene,
    readonly uiCom: Window,
  ) {
    console.log("创建战斗:", battleObj.constructor.name, this.resBelong);
  }

  // Fighters and their data

  /**
   * Groups on the player's side: when a hero dies, the next group takes over. If there are no groups, the heroes come
   * from a battle report, or in the team dungeon from `getTeamData`.
   */
  getBattleHeros(): readonly LineUpSlots[] {
    return [[[LocalPlayer.roleId, []]]];
  }

  /** In the folder "role"; undefined for the hero's usual look. */
  getHeroSpine(_hero: Player): string | undefined {
    return undefined;
  }

  getBattleReportData(): ReportData {
    return battleReportOf(BattleConfigure.ImitateLeftPlayerData, BattleConfigure.ImitateRightPlayerData);
  }

  /** Of all members in the team dungeon, by lane. */
  getTeamData(): unknown {
    return undefined;
  }

  getBattleInfo(): { battleInfos?: readonly (ReportSide | undefined)[] } | undefined {
    return undefined;
  }

  getBattleBanCollectionSkill(): readonly number[] {
    return [];
  }

  getLeftHeroOtherSkill(): readonly number[] {
    return [];
  }

  getMonsterOtherSkill(): readonly number[] {
    return [];
  }

  /** Slots count from 1. */
  isOpenPetPos(_slot: number) {
    return true;
  }

  isPvp() {
    return false;
  }

  /** The random draws of a replay come from `getReportPoint`. */
  isPlayback() {
    return false;
  }

  getReportPoint(): readonly number[] {
    return [];
  }

  /** In a replay this side can't fall, in case the replay differs from the original fight. */
  getRecordedWinner(): BattleCampType | undefined {
    return undefined;
  }

  /** Battle seconds before two players start to fight. */
  get faceOffSeconds() {
    return 5;
  }

  getBattleHeroMount() {
    return LocalPlayer.mount;
  }

  getBattleHeroHiddenWeapon() {
    return LocalPlayer.hiddenWeapon;
  }

  getBattleHeroBackDecoration() {
    return LocalPlayer.backDecoration;
  }

  getBattleGodEquip() {
    return LocalPlayer.godEquip;
  }

  setBattleSpeed(speed: number) {
    this.battleObj.battleUtil.setBattleSpeed(speed);
  }

  getBattleSpeed() {
    return this.battleObj.battleUtil.getBattleSpeed();
  }

  // Setup and end of the scene, in order, and interruptions

  onBattleEnter() {}

  onInitSkillSpeakCom() {
    const ofWindow = this.uiCom.getChild<Part<"BattleScene/SkillSpeakCom">>("SkillSpeakCom.SkillSpeakCom");
    this.skillSpeakCom = BindManager.bindSkillSpeakCom(ofWindow ?? this.battleObj.ui.SkillSpeakCom);
  }

  onBattleInit() {}
  onBattleExit() {}
  /** After a reconnect, or when the fight can't continue. The game mode can restart it here. */
  onBattleExceptional() {}
  /** Called when the player turns on automatic challenges of the chapter's boss. */
  chapterExeAuto?(): void;

  // Events during a fight

  onBatchStart(_wave: number) {}
  onBatchEnd(_wave: number) {}
  /**
   * The heroes start to run to the next wave, or on after the last one. `_run` counts from 0. `_runs`: as many as the
   * fight's table row lists; 1 if it lists none.
   */
  onNextAnimationStart(_wave: number, _run: number, _runs: number, _seconds: number) {}
  onNextAnimationEnd(_wave: number, _run: number, _runs: number, _seconds: number) {}
  onBattleCountdown(_secondsLeft: number, _seconds: number) {}

  onChangeHeroHp(_wave: number, _heroId: number, _hp: string, _maxHp: string, _camp: BattleCampType) {}
  /** Here and in `onBossSubHp`, a damage of "0" means that the fighter has just appeared. */
  onHeroSubHp(_wave: number, _heroId: number, _damage: string, _maxHp: string, _camp?: BattleCampType) {}
  onHeroDead(_wave: number, _heroId: number, _camp: BattleCampType) {}
  onBossSubHp(_wave: number, _bossId: number, _damage: string, _maxHp: string, _attackerId = 0) {}
  onMonsterDead(_wave: number, _monsterId: number, _isLast = false) {}

  /** `_wave` is the last wave's number plus 1. `_record` holds the random draws, if the fight records them. */
  onBattleWin(_wave: number, _camp: BattleCampType, _record: number[]) {}
  /** `_camp` is the side that has lost, or `Not` if the time was up. */
  onBattleLose(_wave: number, _how: BattleLoseType, _camp: BattleCampType, _record: number[]) {}

  onBattleSkillSpeak(_camp: BattleCampType, _order: number, _heroId: number, skillId: number) {
    const skill = skillRow(skillId);
    if (skill) this.skillSpeakCom?.play(skill);
  }

  onLoopBattleSkillSpeak(dt: number) {
    this.skillSpeakCom?.loop(dt, this.getBattleSpeed());
  }

  onUpdateAssistHeroSkillState(
    _camp: BattleCampType,
    _order: number,
    _heroId: number,
    _state: BattleAssistHeroState,
    _skillId: number,
    _elapsedMs: number,
    _totalMs: number,
  ) {}
}
