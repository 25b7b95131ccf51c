import type { Node, Point } from "#engine";
import { DynamicConfigData, ModelManager } from "#game";
import type { UIObject } from "#uikit";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleCampType, type BattleSoundType, DamageType, FightType } from "../Const/enums";
import { type FightRow, wavesOf } from "../Const/fightRowTypes";
import { entriesOf, type Keyed, type ReportData, type ReportSide } from "../Const/playerFightData";
import type { Entity } from "../Entity/Entity";
import type { Monster } from "../Entity/Monster";
import { BattleTimerManager } from "../Manager/BattleTimerManager";
import type { BuffExtra } from "../Manager/Buff";
import { BuffTriggerType, HUNDRED_PERCENT, SkillType } from "../Skill/skillEnums";
import { type BuffRow, buffRow, type SkillRow, skillRow } from "../Skill/skillRows";
import { BattleEventUtil } from "./BattleEventUtil";
import { Battlefield } from "./Battlefield";
import { BattleObjPoolUtil, type BattleSpine } from "./BattleObjPoolUtil";
import { BattleReportUtil } from "./BattleReportUtil";
import { CampBuffs } from "./CampBuffs";
import { Dice, toIntegerInRange } from "./Dice";
import { FormulaUtil, type RecordKey } from "./FormulaUtil";
import { LocalPlayer } from "./LocalPlayer";
import { ShakesAndSounds } from "./ShakesAndSounds";

/** The cooldown begins after `useTime`. In seconds for the skill panels, in milliseconds in `SkillCooldowns`. */
export type Cooldown = [start: number, useTime: number, coolDown: number];

/** Above all party numbers (`Entity.party`), to build unique keys. */
const MAX_PARTIES = 64;
/** A number is faster than a text, and every skill button needs the key in every step. */
const cooldownKey = (party: number, skillId: number) => MAX_PARTIES * skillId + party;

/**
 * An effect that remains after a projectile has gone. It is removed at the battle second `delayClearTime` or, while
 * that is unset, together with `bindObj`.
 */
export interface Lingering {
  delayClearTime?: number;
  bindObj?: { isValid: boolean };
  destroy(): void;
}

/** What all parts of one battle share, such as the field, the clock and the random numbers. */
export class BattleUtil extends Battlefield {
  /** By a skill's `isShock`. */
  static readonly skakeType: readonly (readonly [amplitude: number, seconds: number])[] = [
    [0, 0],
    [5, 0.2],
    [15, 0.3],
    [30, 0.5],
  ];
  static readonly entityPool: { Monster: Monster[] } = { Monster: [] };

  readonly battleTimerMgr: BattleTimerManager = new BattleTimerManager(this);
  readonly eventUtil = new BattleEventUtil();
  readonly reportUtil = new BattleReportUtil();
  centerPoint: Point = { x: 0, y: 0 };
  /** Height above the ground up to which no UI covers the enemies. */
  headroom: number = BattleConfigure.Headroom;
  battleConfig?: FightRow;
  /** Describes the fighters, if the fight was created from a battle report. @published */
  reportData?: ReportData;
  copyLevel = 1;
  /** Of the Dreamland boss; undefined in other fights. Some buffs grow with this level. */
  bossLevel?: number = undefined;
  isGameEnd = false;
  isCanSaveRecord = false;
  isPlayRecord = false;
  recordedWinner?: BattleCampType;
  /** Whether other players may see the same fight, now or in a replay. Then nothing in it may depend on this device. */
  isShared = false;
  /** Milliseconds by which a passive rule extends the fight's time limit. */
  AddLimitedTime = 0;
  /** In server time. */
  battleBeginTimeMs = 0;

  private battleRunTime = 0;
  private battleRoundRunTime = 0;
  private battleSpeed = -1;
  /** Seconds for which the battle may still wait for skeletons to load. */
  private loadingTimeLeft: number = BattleConfigure.waiSkilltEffectLoadTime;
  private serverNumbers: readonly number[] = [];
  private randomIndex = 0;
  private randomIndex2 = 0;
  private delayClearObjList: Lingering[] = [];
  /** For the skill panels. */
  private readonly commonSkillCDTable = new Map<number, Cooldown>();
  private readonly temporarySpineRemovers = new Set<() => void>();
  private readonly campBuffs = new CampBuffs(this);
  private readonly shakesAndSounds = new ShakesAndSounds(this);

  constructor(
    /** Owner name of the battle's assets. */
    readonly resBelong: string,
    /** Moved when the screen shakes. */
    readonly battleView: UIObject,
    /** Parent of fighters, projectiles and damage numbers. */
    readonly entityParent: Node,
  ) {
    super();
  }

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

  /** From 0 to 9999. The server sends them for a team fight, in which all players use the same ones. */
  get randomNums() {
    return this.serverNumbers;
  }
  set randomNums(numbers: readonly number[]) {
    this.serverNumbers = numbers;
    if (numbers.length > 1) this.dice = new Dice(numbers[0] * HUNDRED_PERCENT + numbers[1]);
  }

  // Time

  /** Fighters don't attack before their skeletons are loaded. */
  mustDelayStep() {
    const mustDelay =
      this.isShared && this.loadingTimeLeft > 0 && this.allFighters.some(({ figure }) => !figure.isLoaded);
    if (mustDelay) this.loadingTimeLeft -= BattleConfigure.FrameDuration;
    return mustDelay;
  }

  /** In battle seconds. Returns a function that cancels the call. */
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

  /** Battle time of the current fight. */
  getRunRoundTimeMs() {
    return 1000 * this.battleRoundRunTime;
  }

  resetRunRoundTimeMs() {
    this.battleRoundRunTime = 0;
    this.battleBeginTimeMs = ModelManager.ServerTimeModel.getServerTimeMS();
  }

  // What a fighter's player owns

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

  /**
   * 0 if the fighter's player doesn't own the skill. For a player from a battle report, `id` can also be the skill's
   * key in `t_SkillEquip`.
   */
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

  /**
   * Data of the fighter's player; undefined if `LocalPlayer` has them. In a fight that others see too, a monster
   * belongs to no player, so its data are empty.
   */
  private recordOf({ master }: Entity): Partial<ReportSide> | undefined {
    return master.record ?? (this.isShared ? {} : undefined);
  }

  // Cooldowns of the skill panels

  getCommonSkillCDData(party: number, skillId: number): Cooldown {
    return this.commonSkillCDTable.get(cooldownKey(party, skillId)) ?? [0, 0, 0];
  }

  updateCommonSkillCDData(party: number, skillId: number, cooldown: Cooldown) {
    this.commonSkillCDTable.set(cooldownKey(party, skillId), cooldown);
  }

  /** Does nothing if the skill hasn't been cast yet. */
  updateCommonSkillCD(party: number, skillId: number, seconds: number) {
    this.getCommonSkillCDData(party, skillId)[2] = seconds;
  }

  clearCommonSkillCD(party: number, skillId: number) {
    this.commonSkillCDTable.delete(cooldownKey(party, skillId));
  }

  clearAllCommonSkillCD(party: number) {
    for (const key of this.commonSkillCDTable.keys())
      if (key % MAX_PARTIES === party) this.commonSkillCDTable.delete(key);
  }

  // Random draws

  /** Whether something with this chance happens: 1 or 0. */
  proxyIsLottery(chance: number, outOf: number, key?: RecordKey) {
    const { randomNums } = this;
    if (randomNums.length === 0 || !(chance > 0) || chance >= outOf)
      return FormulaUtil.isLottery(chance, outOf, key);
    const drawn = Math.floor(randomNums[this.randomIndex++ % randomNums.length] + 1);
    return (outOf === HUNDRED_PERCENT ? drawn : drawn / 10) <= chance ? 1 : 0;
  }

  /** Both limits are included. The draw isn't recorded. @published */
  getProxyRandomInt(low: number, high: number) {
    const { randomNums } = this;
    if (randomNums.length === 0) return this.dice.between(low, high);
    return toIntegerInRange(low, high, randomNums[this.randomIndex2++ % randomNums.length] / HUNDRED_PERCENT);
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

  // Effects that depend on hit points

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

  /** Casts the skills that passive rules trigger at few hit points. */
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

  // Shaking, sounds and animations

  shakeScene(amplitude: number, seconds: number) {
    this.shakesAndSounds.shake(amplitude, seconds);
  }

  shakeSceneByType(type: number) {
    const shake = BattleUtil.skakeType[type];
    if (shake) this.shakeScene(...shake);
  }

  clearAllShake() {
    this.shakesAndSounds.stopShaking();
  }

  playBattleAudio(kind: BattleSoundType, skill: SkillRow) {
    this.shakesAndSounds.play(skill[kind]);
  }

  playOnce(name: string, animation: string, onEnd?: () => void) {
    const spine = BattleObjPoolUtil.takeSpine(`Spine/${name}`);
    spine.setAnimationSpeed(this.getBattleSpeed());
    spine.setAnimation(0, animation, false);
    spine.setCompleteListener(this.addTemporarySpine(spine, onEnd));
    return spine;
  }

  /** For a skeleton that belongs to no fighter. */
  addTemporarySpine(spine: BattleSpine, onEnd?: () => void) {
    const end = () => {
      this.temporarySpineRemovers.delete(end);
      BattleObjPoolUtil.returnSpine(spine);
      onEnd?.();
    };
    this.entityParent.addChild(spine);
    this.temporarySpineRemovers.add(end);
    return end;
  }

  clearTemporarySpines() {
    for (const end of this.temporarySpineRemovers) end();
  }

  // Lingering effects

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
