import { type BattleLoseType, BindManager, type CopyType } from "#game";
import type { Part, UIComponent } from "#uikit";
import { BattleConfigure } from "./Const/BattleConfigure";
import { battleReportOf, type ReportData, type ReportSide } from "./Const/battleReport";
import type { BattleAssistHeroState, BattleCampType } from "./Const/enums";
import type { FightRow } from "./Const/fightRows";
import type { BossStage } from "./Entity/MultipleMonster";
import type { Player } from "./Entity/Player";
import type { BattleScene } from "./Scene/BattleScene";
import type { SkillSpeakCom } from "./Skill/Panel/SkillSpeakCom";
import { skillRow } from "./Skill/skillRows";
import { LocalPlayer } from "./Tools/LocalPlayer";

/** Who stands on each of the mode's slots, with the buffs that it begins with. A slot without an id stays empty. */
export type LineUpSlots = readonly (
  | readonly [roleId: number | undefined, buffIds?: readonly number[]]
  | undefined
)[];

/** The end of a fight is an event, which every window hears that holds one: so it says whose end it is. */
export interface FightEnding {
  fight: BattleParam;
}

/**
 * The base of every game mode. A mode chooses its fight in `onBattleInit`, hands it to the scene's `setBattleConfig`
 * and starts the scene; of the other hooks it overrides what it shows or changes. Waves count from 1; hit points and
 * damage are big numbers.
 */
export class BattleParam<Window extends UIComponent = UIComponent> {
  static BattleIndex = 0;

  /** Under which the battle's assets are booked. */
  readonly resBelong = `${this.constructor.name}<${BattleParam.BattleIndex++}>`;
  battleConfig?: FightRow;
  /** Ten-thousandths by which all monsters are stronger, and the stages of the boss. */
  extraParam?: {
    monsterAttackRatio?: string | number;
    monsterHpRatio?: string | number;
    monsterAttributeList?: readonly BossStage[];
  };
  /** The layers of the landscape that a fight's map changes; all, if there are none. */
  bgList?: readonly number[];
  /** The mount copy waits after each wave until its mode calls the scene's `next`. */
  copyId?: CopyType;
  skillSpeakCom?: SkillSpeakCom;

  constructor(
    readonly battleObj: BattleScene,
    readonly uiCom: Window,
  ) {
    console.log("创建战斗:", battleObj.constructor.name, this.resBelong);
  }

  // Who fights

  /** One line-up after another, as each falls. Without any, both sides come from the report. */
  getBattleHeros(): readonly LineUpSlots[] {
    return [[[LocalPlayer.roleId, []]]];
  }

  /** The skeleton of a hero who doesn't look like the player. */
  getHeroSpine(_hero: Player): string | undefined {
    return undefined;
  }

  getBattleReportData(): ReportData {
    return battleReportOf(BattleConfigure.ImitateLeftPlayerData, BattleConfigure.ImitateRightPlayerData);
  }

  /** For the scenes that show several players. */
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

  /** The fight was fought before: its draws come from `getReportPoint`. */
  isPlayback() {
    return false;
  }

  getReportPoint(): readonly number[] {
    return [];
  }

  /** Of a fight that was fought before, the side that has won. */
  getRecordedWinner(): BattleCampType | undefined {
    return undefined;
  }

  /** Battle seconds for which two players face each other before they begin. */
  get stareSeconds() {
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

  // The scene is set up, in this order, and goes

  onBattleEnter() {}

  onInitSkillSpeakCom() {
    const ofWindow = this.uiCom.getChild<Part<"BattleScene/SkillSpeakCom">>("SkillSpeakCom.SkillSpeakCom");
    this.skillSpeakCom = BindManager.bindSkillSpeakCom(ofWindow ?? this.battleObj.ui.SkillSpeakCom);
  }

  onBattleInit() {}
  onBattleExit() {}
  /** The line is back, or the fight can't go on as it is. */
  onBattleExceptional() {}
  /** The player has switched on that bosses are challenged without asking. */
  chapterExeAuto?(): void;

  // What happens in a fight

  onBatchStart(_wave: number) {}
  onBatchEnd(_wave: number) {}
  /** The run that leads to this wave: which one it is, of how many, and how long it takes. */
  onNextAnimationStart(_wave: number, _run: number, _runs: number, _seconds: number) {}
  onNextAnimationEnd(_wave: number, _run: number, _runs: number, _seconds: number) {}
  onBattleCountdown(_secondsLeft: number, _seconds: number) {}

  onChangeHeroHp(_wave: number, _heroId: number, _hp: string, _maxHp: string, _camp: BattleCampType) {}
  /** With a damage of "0" as the hero is placed. */
  onHeroSubHp(_wave: number, _heroId: number, _damage: string, _maxHp: string, _camp?: BattleCampType) {}
  onHeroDead(_wave: number, _heroId: number, _camp: BattleCampType) {}
  /** With a damage of "0" as the boss is placed. */
  onBossSubHp(_wave: number, _bossId: number, _damage: string, _maxHp: string, _attackerId = 0) {}
  onMonsterDead(_wave: number, _monsterId: number, _isLast = false) {}

  /** `wave` is one beyond the last. `record` holds the draws of a fight that records them. */
  onBattleWin(_wave: number, _camp: BattleCampType, _record: number[]) {}
  /** `camp` is that of the fallen hero. */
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
