import type { Node, Point } from "#engine";
import { DynamicConfigData, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import { BattleConfigure } from "../Const/BattleConfigure";
import { entriesOf, type Keyed, type ReportData, type ReportSide } from "../Const/battleReport";
import { BattleCampType, type BattleSoundType, DamageType, FightType } from "../Const/enums";
import { type FightRow, wavesOf } from "../Const/fightRows";
import type { Entity } from "../Entity/Entity";
import type { Monster } from "../Entity/Monster";
import { BattleTimerManager } from "../Manager/BattleTimerManager";
import type { BuffExtra } from "../Manager/Buff";
import { BuffTriggerType, SkillType, WHOLE } from "../Skill/skillEnums";
import { type BuffRow, buffRow, type SkillRow, skillRow } from "../Skill/skillRows";
import { BattleEventUtil } from "./BattleEventUtil";
import { Battlefield } from "./Battlefield";
import { BattleObjPoolUtil, type BattleSpine } from "./BattleObjPoolUtil";
import { BattleReportUtil } from "./BattleReportUtil";
import { CampBuffs } from "./CampBuffs";
import { Dice, within } from "./Dice";
import { FormulaUtil, type RecordKey } from "./FormulaUtil";
import { LocalPlayer } from "./LocalPlayer";
import { ShakesAndSounds } from "./ShakesAndSounds";

/** A skill is in use from its start on, then cools down. */
export type Cooldown = [start: number, useTime: number, coolDown: number];

/** More than there are players in one fight. */
const MOST_PARTIES = 64;
/** A number: every button asks in every step. */
const cooldownKey = (party: number, skillId: number) => MOST_PARTIES * skillId + party;

/** What outlasts a projectile: it goes at its time, in battle seconds, or else with what it is bound to. */
export interface Lingering {
  delayClearTime?: number;
  bindObj?: { isValid: boolean };
  destroy(): void;
}

/** All that the parts of one battle share: the field, the clock, the dice, and what both sides own. */
export class BattleUtil extends Battlefield {
  /** How far and for how many seconds each type shakes the screen. */
  static readonly skakeType: readonly (readonly [amplitude: number, seconds: number])[] = [
    [0, 0],
    [5, 0.2],
    [15, 0.3],
    [30, 0.5],
  ];
  /** Common monsters that have been cleared wait here, for all battles. */
  static readonly entityPool: { Monster: Monster[] } = { Monster: [] };

  readonly battleTimerMgr: BattleTimerManager = new BattleTimerManager(this);
  readonly eventUtil = new BattleEventUtil();
  readonly reportUtil = new BattleReportUtil();
  centerPoint: Point = { x: 0, y: 0 };
  /** How far above the ground nothing hangs before the enemies. */
  headroom: number = BattleConfigure.Headroom;
  battleConfig?: FightRow;
  /** Only in a fight that was built from a report. */
  reportData?: ReportData;
  copyLevel = 1;
  /** That of a boss who was fought before, and so doesn't begin with the first. */
  bossLevel?: number = undefined;
  isGameEnd = false;
  isCanSaveRecord = false;
  isPlayRecord = false;
  /** The side that has won the fight that is played back. */
  recordedWinner?: BattleCampType;
  /** The heroes come from records: others see the same fight, or will, so nothing in it may depend on this device. */
  isShared = false;
  /** Milliseconds that a passive rule adds to the time limit. */
  AddLimitedTime = 0;
  /** The server's time at which the present fight began. */
  battleBeginTimeMs = 0;

  private battleRunTime = 0;
  private battleRoundRunTime = 0;
  private battleSpeed = -1;
  /** Seconds for which all in all it may still wait for bodies. */
  private patience: number = BattleConfigure.waiSkilltEffectLoadTime;
  private serverNumbers: readonly number[] = [];
  private randomIndex = 0;
  private randomIndex2 = 0;
  private delayClearObjList: Lingering[] = [];
  /** The cooldowns of the skill panels, in seconds, by party and skill. */
  private readonly commonSkillCDTable = new Map<number, Cooldown>();
  private readonly passing = new Set<() => void>();
  private readonly campBuffs = new CampBuffs(this);
  private readonly felt = new ShakesAndSounds(this);

  constructor(
    /** Under which the battle's assets are booked. */
    readonly resBelong: string,
    /** What shakes. */
    readonly battleView: UIObject,
    /** Where fighters, projectiles and numbers stand. */
    readonly entityParent: Node,
  ) {
    super();
  }

  /** How many waves a fight has. */
  static getTotalBatch(fightId: number) {
    const fight: FightRow | undefined = DynamicConfigData.t_fight[fightId];
    return fight ? wavesOf(fight).filter((wave) => wave.length > 0).length : 0;
  }

  get fightType(): FightType {
    return this.battleConfig?.fightType ?? FightType.None;
  }

  get isShown() {
    return this.battleView.node.activeInHierarchy;
  }

  /** In a team's fight all members draw these numbers of the server, each from 0 to 9999. */
  get randomNums() {
    return this.serverNumbers;
  }
  set randomNums(numbers: readonly number[]) {
    this.serverNumbers = numbers;
    if (numbers.length > 1) this.dice = new Dice(numbers[0] * WHOLE + numbers[1]);
  }

  // Time

  /**
   * Whether the next step has to wait. In a shared fight it does until every body is loaded, since nobody strikes
   * before that; but not for ever.
   */
  holdsStep() {
    const holds =
      this.isShared && this.patience > 0 && this.allFighters.some(({ figure }) => !figure.isLoaded);
    if (holds) this.patience -= BattleConfigure.FrameDuration;
    return holds;
  }

  /** Calls back in the step in which so many battle seconds are over. The answer calls it off. */
  after(seconds: number, callback: () => void) {
    return this.battleTimerMgr.after(seconds, callback);
  }

  setBattleSpeed(speed: number) {
    this.battleSpeed = speed;
  }

  getBattleSpeed() {
    return this.battleSpeed > 0 ? this.battleSpeed : BattleConfigure.BattleSpeed;
  }

  onBattleRunTime(dt: number) {
    this.battleRunTime += dt;
    this.battleRoundRunTime += dt;
    this.onUpdateBuff();
  }

  /** Battle seconds since the scene was set up. */
  getRunTime() {
    return this.battleRunTime;
  }

  getRunTimeMs() {
    return 1000 * this.battleRunTime;
  }

  /** Since the present fight began. */
  getRunRoundTimeMs() {
    return 1000 * this.battleRoundRunTime;
  }

  resetRunRoundTimeMs() {
    this.battleRoundRunTime = 0;
    this.battleBeginTimeMs = ModelManager.ServerTimeModel.getServerTimeMS();
  }

  // What a fighter's player owns: by the record that the hero was made from, if there is one

  isHaveSkill(fighter: Entity, skillId: number) {
    const record = this.recordOf(fighter);
    return record
      ? ownedSkills(record).some((owned) => owned.skillId === skillId)
      : LocalPlayer.hasSkill(skillId);
  }

  getOwnSkillByQuality(fighter: Entity, quality: number): [skillId: number, level: number][] {
    const record = this.recordOf(fighter);
    if (!record) return LocalPlayer.skillsOfQuality(quality);
    return ownedSkills(record)
      .filter(({ skillId }) => skillRow(skillId)?.skillRank === quality)
      .map(({ skillId, level }) => [skillId, level]);
  }

  /** 0 for a skill that isn't owned. A record knows it by its own id, or by that of its scroll. */
  getSkillLv(fighter: Entity, id: number) {
    const record = this.recordOf(fighter);
    if (!record) return LocalPlayer.skillLevel(id);
    return (record.skillData?.[id] ?? ownedSkills(record).find((one) => one.skillId === id))?.level ?? 0;
  }

  getEquipPet(fighter: Entity): Keyed<{ pos: number; id: number }> {
    const record = this.recordOf(fighter);
    return record ? (record.pets ?? {}) : LocalPlayer.pets;
  }

  getRoleCount(fighter: Entity) {
    const record = this.recordOf(fighter);
    return record ? (record.roleCount ?? 1) : LocalPlayer.roleCount;
  }

  /** A monster owns nothing where it would be asked for what the viewer has. */
  private recordOf({ master }: Entity): Partial<ReportSide> | undefined {
    return master.record ?? (this.isShared ? {} : undefined);
  }

  // The cooldowns of the skill panels

  getCommonSkillCDData(party: number, skillId: number): Cooldown {
    return this.commonSkillCDTable.get(cooldownKey(party, skillId)) ?? [0, 0, 0];
  }

  updateCommonSkillCDData(party: number, skillId: number, cooldown: Cooldown) {
    this.commonSkillCDTable.set(cooldownKey(party, skillId), cooldown);
  }

  /** Only for a skill that has been cast. */
  updateCommonSkillCD(party: number, skillId: number, seconds: number) {
    this.getCommonSkillCDData(party, skillId)[2] = seconds;
  }

  clearCommonSkillCD(party: number, skillId: number) {
    this.commonSkillCDTable.delete(cooldownKey(party, skillId));
  }

  clearAllCommonSkillCD(party: number) {
    for (const key of this.commonSkillCDTable.keys())
      if (key % MOST_PARTIES === party) this.commonSkillCDTable.delete(key);
  }

  // Dice

  /** 1 or 0. */
  proxyIsLottery(chance: number, outOf: number, key?: RecordKey) {
    const { randomNums } = this;
    if (randomNums.length === 0 || !(chance > 0) || chance >= outOf)
      return FormulaUtil.isLottery(chance, outOf, key);
    const drawn = Math.floor(randomNums[this.randomIndex++ % randomNums.length] + 1);
    return (outOf === WHOLE ? drawn : drawn / 10) <= chance ? 1 : 0;
  }

  /** Both ends included; never recorded. */
  getProxyRandomInt(low: number, high: number) {
    const { randomNums } = this;
    if (randomNums.length === 0) return this.dice.between(low, high);
    return within(low, high, randomNums[this.randomIndex2++ % randomNums.length] / WHOLE);
  }

  // Buffs of a whole side

  addBuff(
    camp: BattleCampType,
    _caster: Entity,
    _skill: SkillRow | undefined,
    buffId: number,
    row: BuffRow,
    level: number,
    origin: BuffTriggerType,
    extra?: BuffExtra,
  ) {
    this.campBuffs.add(camp, buffId, row, level, origin, extra);
  }

  removeBuff(camp: BattleCampType, buffId: number) {
    this.campBuffs.remove(camp, buffId);
  }

  onUpdateBuff() {
    this.campBuffs.removeExpired();
  }

  getCampBuffBag(camp: BattleCampType) {
    return this.campBuffs.of(camp);
  }

  // What goes off by hit points

  /** Enemies who are worse off than the holder get the first buff, those better off the second. */
  onHpChangeUseBuff(holder: Entity, buffIds: readonly number[]) {
    const own = holder.getNotRate();
    const enemies = holder.campType === BattleCampType.Right ? BattleCampType.Left : BattleCampType.Right;
    for (const enemy of this.fightersOf(enemies)) {
      const theirs = enemy.getNotRate();
      const wanted = own === theirs ? undefined : buffIds[own > theirs ? 0 : 1];
      for (const id of buffIds) {
        const row = buffRow(id);
        if (!row || (id === wanted) === enemy.hasBuff(id)) continue;
        if (id === wanted)
          enemy.addBuff(holder, skillRow(holder.attackId), id, row, 1, BuffTriggerType.CollectionSkill);
        else enemy.removeBuff(id);
      }
    }
  }

  /** Casts the skills that a fighter keeps for when it is badly hurt. */
  onHpChangeUse(fighter: Entity) {
    const rules = fighter.collectionSkillManager;
    for (const { skillId, share, coolDown } of rules.triggerInbornSkillList) {
      const skill = skillRow(skillId);
      if (skill?.skillType !== SkillType.Skill) continue;
      if (fighter.getNotRate() > share || !rules.isDue(skillId, coolDown)) continue;
      if (!BattleConfigure.HeroStopUseSkill) fighter.skillUtil.playSkillEx(DamageType.Use, fighter, skill, 1);
      rules.updateTriggerSkillTime(skillId);
    }
  }

  // Screen and sound

  shakeScene(amplitude: number, seconds: number) {
    this.felt.shake(amplitude, seconds);
  }

  shakeSceneByType(type: number) {
    const shake = BattleUtil.skakeType[type];
    if (shake) this.shakeScene(...shake);
  }

  clearAllShake() {
    this.felt.stopShaking();
  }

  playBattleAudio(kind: BattleSoundType, skill: SkillRow) {
    this.felt.play(skill[kind]);
  }

  /** Plays an animation on the field, of a skeleton below "Spine/", and gives the skeleton back at its end. */
  playOnce(name: string, animation: string, onEnd?: () => void) {
    const spine = BattleObjPoolUtil.takeSpine(`Spine/${name}`);
    spine.setAnimationSpeed(this.getBattleSpeed());
    spine.setAnimation(0, animation, false);
    spine.setCompleteListener(this.keepForAWhile(spine, onEnd));
    return spine;
  }

  /** Puts a skeleton that belongs to nobody on the field. The answer gives it back. */
  keepForAWhile(spine: BattleSpine, onEnd?: () => void) {
    const end = () => {
      this.passing.delete(end);
      BattleObjPoolUtil.returnSpine(spine);
      onEnd?.();
    };
    this.entityParent.addChild(spine);
    this.passing.add(end);
    return end;
  }

  /** Ends all of those at once. */
  clearPassingEffects() {
    for (const end of this.passing) end();
  }

  // What is destroyed later

  addDelayClearObj(object: Lingering) {
    this.delayClearObjList.push(object);
  }

  clearDelayClearObj() {
    if (this.delayClearObjList.length === 0) return;
    this.delayClearObjList = this.delayClearObjList.filter((object) => {
      const { delayClearTime, bindObj } = object;
      const isDue = delayClearTime === undefined ? !bindObj?.isValid : this.battleRunTime > delayClearTime;
      if (isDue) object.destroy();
      return !isDue;
    });
  }

  clearAllDelayClearObj() {
    for (const object of this.delayClearObjList.splice(0)) object.destroy();
  }
}

const ownedSkills = ({ skillData }: Partial<ReportSide>) =>
  entriesOf(skillData).map(({ id, level }) => ({
    skillId: DynamicConfigData.t_SkillEquip[id]?.skill,
    level,
  }));
