import { Dispatcher } from "#core";
import type { Point } from "#engine";
import { type Appearance, type BigNumLike, BigNumUtil, Face, FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import {
  BattleCampType,
  BattleEntityZIndex,
  BattleRecordMarkType,
  CharacterState,
  ComeType,
  DamageType,
  EntityType,
  FightType,
  FlyTextKind,
} from "../Const/enums";
import type { PetRow } from "../Const/fightRowTypes";
import { NOT_WORN, type ReportSide } from "../Const/playerFightData";
import { AttributeManager, type AttrValue } from "../Manager/AttributeManager";
import type { BuffExtra } from "../Manager/Buff";
import type { Damage } from "../Manager/damage";
import { BattleConfigUtil } from "../Skill/BattleConfigUtil";
import { CollectionSkillManager } from "../Skill/Collection/CollectionSkillManager";
import type { SkillUtil } from "../Skill/SkillUtil";
import { type BuffTriggerType, HUNDRED_PERCENT, SkillTrigger } from "../Skill/skillEnums";
import { type BuffRow, effectRows, type SkillRow, skillRow } from "../Skill/skillRows";
import { StateMachine } from "../Structure/StateMachine";
import type { Cooldown } from "../Tools/BattleUtil";
import { battleLog, damageLog } from "../Tools/battleLog";
import { ATTRIBUTES, capped, decimal, difference, share } from "../Tools/bigNumberArithmetic";
import { FormulaUtil } from "../Tools/FormulaUtil";
import { ComponentNode } from "./ComponentNode";
import { damageOf, extraDamage, performAttack } from "./dealDamage";
import { Figure } from "./Figure";
import type { FighterEvents } from "./fighterEvents";
import { HpEntity } from "./HpEntity";
import { SkillCooldowns } from "./SkillCooldowns";
import { type DamageContext, takeHit } from "./takeDamage";

type StateCalls = {
  [State in keyof FighterEvents]?: (entity: Entity, ...details: FighterEvents[State]) => unknown;
};

/** Battle seconds. */
const COMBO_PAUSE = 0.04;
/** Guests (`HeroKind.Guest`) belong to no `party`, so they have no skill buttons. */
export const GUEST_SEAT = -1;

const UNSELECTABLE = [CharacterState.Halt, CharacterState.Come, CharacterState.Dead, CharacterState.Leave];

/**
 * Base class of all fighters. Components decide, move and attack in every step; the fighter reports what happens to it
 * through callbacks (`setCallState`). Amounts are big numbers in decimal text, ratios are ten-thousandths.
 */
export class Entity extends ComponentNode {
  /** Must be set right after the fighter was created. */
  declare skillUtil: SkillUtil;
  /** Unset for summoned creatures. */
  entityType?: EntityType = undefined;
  /** Key of the table row: a career, pet or monster. In shared boss fights also a player's id. */
  entityId = -1;
  careerId = -1;
  /** Must be set before `init`, which applies the buffs of the whole side. */
  campType = BattleCampType.Left;
  /**
   * Number on its side: 0 for heroes; pets, bosses and other monsters each count from 1. In the team dungeon, the lane.
   */
  entityOrder = 1;
  /** Of a hero in a team fight, the player's place (from 1). `GUEST_SEAT` for guests, else 0. */
  seat = 0;
  /** From which the hero was created; unset if the data come from `LocalPlayer`. A clone has its hero's. */
  record?: ReportSide = undefined;
  level = 1;
  isBoss = false;
  isHaveHpObj = true;
  isShowHpObj = true;
  isHasFace = true;
  /**
   * Another player's hero in a shared boss fight, or the invisible target. Skills that hit it give it no buffs, except
   * those for its whole side. Effects of its own buffs aren't shown.
   */
  isDummy = false;
  /** Whether a skill can kill the fighter instantly. Buffs that kill instantly don't check this. */
  isCrush = false;
  isBanAttack = false;
  /** Placed farther away, by the distance that the ground still scrolls until the heroes are back in their slots. */
  isStatic = false;

  AttackRange = 0;
  attackId = 0;
  /** Seconds added to the time between two normal attacks. */
  attackCd = 0;
  /** Battle time before which the fighter doesn't counter-attack again. */
  beaBackTimeMs = 0;
  bulletTimes = 1;
  isOpenSeekTargetObj = false;
  isOpenSeekLineTargetObj = false;
  targetObj?: Entity = undefined;
  /** For skills that are cast when there is no enemy. */
  dummyObj?: Entity = undefined;
  leaderObj?: Entity = undefined;
  leaderDistance = 0;
  bornPoint: Point = { x: 0, y: 0 };
  comeType = ComeType.None;
  appearance: Appearance = {};
  petConfig?: PetRow = undefined;
  followTargetObj?: Entity = undefined;

  /** Skills that are cast automatically, and the passive rules among the fighter's own skills. */
  skillBag: [skillId: number, level: number][] = [];
  /**
   * Added to `skillBag`: from companions and magic equipment, the monster's table row, the `record` or the game mode.
   */
  extraSkillList: number[] = [];
  /** Of the skill panel, by slot. */
  equipSkills: NonNullable<ReportSide["skills"]> = {};
  /** Seconds until automatic skills are cast. Starts again with each wave. */
  waitSkillBagTime = 0;

  /** In seconds of battle time. */
  birthTime = 0;
  /** Seconds for which a pained face is still shown. */
  beHurtTime = 0;
  isInvincible = false;
  hpObj?: HpEntity = undefined;
  stateMachineCall: StateCalls = {};
  /** The object returns here when the fighter leaves the field. */
  entityPool?: Entity[] = undefined;
  readonly figure = new Figure(this);
  declare attributeManager: AttributeManager;
  declare collectionSkillManager: CollectionSkillManager;
  declare stateMachine: StateMachine;
  declare cooldowns: SkillCooldowns;

  private isCleared = false;
  private readonly waiting = new Set<() => void>();

  /** Called again when the object is reused for a new fighter. */
  init() {
    this.isCleared = false;
    this.beHurtTime = this.beaBackTimeMs = 0;
    this.birthTime = this.battleUtil.getRunTime();
    this.cooldowns = new SkillCooldowns(this);
    this.collectionSkillManager = new CollectionSkillManager(this);
    this.attributeManager = new AttributeManager(this);
    this.stateMachine = new StateMachine();
    this.stateMachine.registerState(CharacterState.Come, () => this.onCome());
    this.stateMachine.registerState(CharacterState.Standby, () => this.onStandby());
    this.stateMachine.registerState(CharacterState.Walking, () => this.onWalking());
    this.stateMachine.registerState(CharacterState.Attacking, () => this.onAttacking());
    this.stateMachine.registerState(CharacterState.Dead, () => this.onDead());
    this.attributeManager.updateBuffAttr();
  }

  onClear() {
    if (this.isCleared) return;
    this.isCleared = true;
    this.stateMachine.end();
    this.clearAllComp();
    this.attributeManager.removeAllBuff();
    for (const cancel of this.waiting) cancel();
    this.waiting.clear();
    this.figure.clear();
    this.targetObj = this.dummyObj = undefined;
    if (!this.entityPool || !this.isValid) return this.destroy();
    this.skillBag = [];
    this.stateMachineCall = {};
    this.hpObj?.setVisible(false);
    this.removeFromParent();
    this.active = true;
    this.scale = 1;
    this.entityPool.push(this);
  }

  override destroy() {
    this.hpObj?.destroy();
    super.destroy();
  }

  /** In battle seconds, unless the fighter has been cleared by then. */
  after(seconds: number, callback: () => void) {
    const cancel = this.battleUtil.after(seconds, () => {
      this.waiting.delete(cancel);
      if (this.isValid) callback();
    });
    this.waiting.add(cancel);
  }

  // State and relations

  get state() {
    return this.stateMachine.getState();
  }

  get isAlive() {
    return this.isValid && this.state !== CharacterState.Dead;
  }

  get isInSight() {
    return this.activeInHierarchy && this.x <= BattleConfigure.SceneLength;
  }

  get liveTarget(): Entity | undefined {
    return this.targetObj?.isAlive ? this.targetObj : undefined;
  }

  /** For a pet or summoned creature, the fighter to whom it belongs. */
  get master(): Entity {
    return this.followTargetObj ?? this;
  }

  /** A whole side or, in a team fight, one player's fighters. They share their skill buttons. */
  get party() {
    const { seat, campType } = this.master;
    if (seat === GUEST_SEAT) return BattleCampType.Not;
    return seat > 0 ? BattleCampType.Right + seat : campType;
  }

  isLeader() {
    return this.leaderObj === this;
  }

  isNotSelectable() {
    return UNSELECTABLE.includes(this.state);
  }

  isControlledState() {
    return this.state === CharacterState.KnockFly;
  }

  setTarget(target: Entity | undefined) {
    this.targetObj = target;
    Dispatcher.dispatchEvent("Battle_Role_AddTarget");
  }

  setCallState<State extends keyof FighterEvents>(state: State, callback: StateCalls[State]) {
    this.stateMachineCall[state] = callback;
  }

  onCallStateMachineCall<State extends keyof FighterEvents>(state: State, ...details: FighterEvents[State]) {
    const callback = this.stateMachineCall[state];
    return callback ? !!callback(this, ...details) : true;
  }

  showNotice(kind: FlyTextKind) {
    this.onCallStateMachineCall(CharacterState.Harmed, { amount: "", kind, isNotice: true });
  }

  onCome() {
    this.onCallStateMachineCall(CharacterState.Come);
  }

  onStandby() {
    this.onCallStateMachineCall(CharacterState.Standby);
    this.figure.loopAfterAttack("stand");
  }

  onWalking() {
    this.onCallStateMachineCall(CharacterState.Walking);
  }

  onAttacking() {
    this.onCallStateMachineCall(CharacterState.Attacking);
  }

  onDead() {
    this.onClear();
  }

  // Attributes

  setAttr(attribute: FightAttrType, value: AttrValue) {
    this.attributeManager.setAttr(attribute, value);
  }

  getAttr(attribute: FightAttrType, fallback = "0"): string {
    const value = this.attributeManager.getAttr(attribute);
    return typeof value === "number" ? decimal(value) : value || fallback;
  }

  attr(attribute: FightAttrType) {
    const value = this.getAttr(attribute);
    return value === "0" ? 0 : Number(value);
  }

  getOriginaltAttr(attribute: FightAttrType) {
    return this.attributeManager.getOriginaltAttr(attribute);
  }

  getAllAttr() {
    return new Map(ATTRIBUTES.map(([, attribute]) => [attribute, this.getOriginaltAttr(attribute)]));
  }

  getTemporaryAttr(attribute: FightAttrType, skill?: SkillRow) {
    return this.attributeManager.getTemporaryAttr(attribute, skill);
  }

  rollChance(chance: number, type: BattleRecordMarkType, skillId: number) {
    return this.battleUtil.proxyIsLottery(chance, HUNDRED_PERCENT, { target: this, type, skillId }) === 1;
  }

  // Appearance

  get skinObj() {
    return this.figure.body;
  }

  get skinParent() {
    return this.figure.holder;
  }

  /** `name`: path below "Spine/". */
  initSkin(name: string) {
    if (this.isHaveHpObj) this.addHpEntity();
    this.figure.setBody(name);
    this.initFace();
  }

  initSkinEx(appearance: Appearance) {
    this.appearance = appearance;
    if (this.careerId !== -1) this.figure.showWeapon(this.careerId, appearance);
  }

  changeSkin(name: string) {
    this.birthTime = this.battleUtil.getRunTime();
    this.attributeManager.removeAllBuff();
    this.initSkin(name);
  }

  initFace() {
    if (this.isHasFace) this.skinObj?.setSkin(Face.calm);
  }

  getSkinSlotPosition(castPoint: number) {
    return this.figure.castPoint(castPoint);
  }

  isHaveMount() {
    return !!this.figure.mount;
  }

  addMount(mount = NOT_WORN) {
    this.figure.setMount(mount);
  }

  addHiddenWeapon(weapon = NOT_WORN) {
    this.figure.setHiddenWeapon(weapon);
  }

  addBackDecoration(decoration = NOT_WORN) {
    this.figure.setBackDecoration(decoration);
  }

  /** Called last when a hero is equipped. */
  addGodEquip(_equipment = NOT_WORN) {
    this.figure.settle();
  }

  /** A reused fighter keeps its bar on the same battlefield. A new bar stays hidden until it is positioned. */
  addHpEntity() {
    const { entityParent } = this.battleUtil;
    if (this.hpObj?.parent !== entityParent) {
      this.hpObj?.destroy();
      this.hpObj = entityParent.addChild(new HpEntity(this, this.isBoss ? "HpBossComponent" : "HpComponent"));
      this.hpObj.order = BattleEntityZIndex.HpBar;
      this.hpObj.active = false;
    }
    this.hpObj.setVisible(this.isShowHpObj);
  }

  updateHpPos() {
    this.figure.updateHpPos();
  }

  updateHpBarPos() {
    if (this.hpObj) this.figure.placeBar(this.hpObj);
  }

  // Attacks

  setAttackId(skillId: number) {
    const skill = skillRow(skillId);
    this.attackId = skillId;
    this.attackCd = skill ? ((effectRows(skill.skillEffect)[0]?.duration ?? 0) + skill.coolDown) / 1000 : 0;
  }

  /** One hit of the normal attack. */
  onUseSkill(type = DamageType.Ordinary) {
    if (this.isValid && !this.isCleared) performAttack(this, type);
  }

  /** Immediately, even during the skill's cooldown. */
  cast(skillId: number, level = 1) {
    const skill = skillRow(skillId);
    if (skill && !this.isCleared) this.skillUtil.playSkill(DamageType.Use, this, skill, level);
  }

  calculateDamageValue(
    type: DamageType,
    target: Entity | undefined,
    skill: SkillRow,
    level: number,
    context: DamageContext = {},
  ): Damage {
    return damageOf(this, type, target, skill, level, context);
  }

  /** In battle seconds. */
  strikeAfter(seconds: number, hits: number) {
    if (hits > 1) damageLog(this, "连击次数：", hits - 1);
    this.after(seconds, () => {
      if (!this.isAlive || this.isControlledState() || isStopped(this.entityType)) return;
      this.onUseSkill();
      for (let hit = 1; hit < hits; hit++)
        this.after(hit * COMBO_PAUSE, () => {
          damageLog(this, "连击执行");
          this.onUseSkill(DamageType.Pelt);
        });
    });
  }

  // Hit points

  initHp() {
    this.hpObj?.initHp(BigNumUtil.strToBig(this.getAttr(FightAttrType.finalHp)).toString());
  }

  getHp() {
    return this.hpObj?.nowHp;
  }

  /** While this is "0", other fighters don't attack this one. */
  getRecordHp() {
    return this.getHp();
  }

  getMaxHp() {
    return this.hpObj?.maxHp ?? "0";
  }

  setMaxHp(amount: string) {
    this.hpObj?.setMaxHp(BigNumUtil.strToBig(amount).toString());
  }

  /** What counts as 100 %: the maximum or, for a boss with stages, the total damage at which the current stage ends. */
  getCurHp() {
    return this.getMaxHp();
  }

  /** Hit points left; for a boss with stages, the damage that is still needed to end the current one. */
  getBossHp() {
    return this.getHp() ?? "0";
  }

  /** Of a boss with stages. Some buffs grow with their caster's stage. */
  get stageNumber() {
    return 1;
  }

  /**
   * Share of hit points left, from 0 to 1. Also 1 if none are left, so that this triggers no skills meant for few hit
   * points.
   */
  getNotRate() {
    return this.hpObj?.nowRate || 1;
  }

  /** Returns whether the hit landed. The fighter dies in its next step, not here. */
  subHp(
    amount: string,
    type = DamageType.Ordinary,
    at?: Point,
    skill?: SkillRow,
    context: DamageContext = {},
  ) {
    return takeHit(this, { amount, type, at, skill, context });
  }

  /** No shield, dodge or reduction applies. */
  loseHp(amount: string) {
    this.hpObj?.subHp(amount);
    this.beHurtTime = BattleConfigure.HitFaceTime;
  }

  onCrush() {
    const all = this.getHp();
    if (!all || all === "0") return;
    this.loseHp(all);
    this.onHarmed(all, FlyTextKind.Crushed);
  }

  subFinalHpByRatio(ratio: number, cap?: BigNumLike) {
    battleLog(this, "被按生命上限血量值比例减少血量，比例：", ratio);
    this.subHp(capped(share(this.getAttr(FightAttrType.finalHp), ratio), cap));
  }

  /** @published */
  subHpByRatio(ratio: number) {
    this.subHp(share(this.getBossHp(), ratio));
  }

  onHarmed(
    amount: string,
    kind = FlyTextKind.Plain,
    at?: Point,
    skill?: SkillRow,
    attackerId = 0,
    attacker = this.targetObj,
  ) {
    this.onCallStateMachineCall(CharacterState.Harmed, { amount, kind, isNotice: false, attackerId });
    if (!skill || this.isCleared) return;
    const [pause] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.KillResetsCooldown);
    if (pause !== undefined && this.getHp() === "0" && attacker?.isValid)
      attacker.resetSkillCD(skill.skillId, this.battleUtil.getRunTime() + pause / 1000);
    this.figure.flinch();
    if (at) this.figure.showImpact(skill, at);
    this.attributeManager.executeBuffType17();
  }

  addHp(amount: string, isActive = false) {
    if (!this.hpObj || this.isCleared) return;
    this.hpObj.addHp(amount);
    battleLog(this, isActive ? "主动恢复生命:" : "被动恢复生命：", amount, "，当前", this.getHp());
    this.onCallStateMachineCall(CharacterState.Treatment, { amount, isActive });
  }

  addHpByRatio(ratio: number, isActive = false) {
    this.addHp(share(this.getAttr(FightAttrType.finalHp), ratio), isActive);
  }

  addLoseHpByRatio(ratio: number, isActive = false) {
    this.addHp(share(difference(this.getAttr(FightAttrType.finalHp), this.getHp()), ratio), isActive);
  }

  // Buffs

  addBuff(
    caster: Entity,
    skill: SkillRow | undefined,
    id: number,
    row: BuffRow,
    level: number,
    origin: BuffTriggerType,
    extra?: BuffExtra,
    usesChance = false,
  ) {
    if (this.isCleared) return;
    const key = { target: this, type: BattleRecordMarkType.Buff, skillId: id };
    if (usesChance && !FormulaUtil.isLottery(row.probability, HUNDRED_PERCENT, key)) return;
    this.attributeManager.addBuff(this, id, row, level, origin, extra);
    for (const hurt of caster.collectionSkillManager.addBuffTriggerDamage.get(row.buffType) ?? [])
      this.subHp(extraDamage(caster, hurt, FightType.None, undefined, skill));
  }

  removeBuff(id: number) {
    this.attributeManager.removeBuff(id);
  }

  hasBuff(id: number) {
    return !!this.attributeManager.buffBag.get(id);
  }

  // Cooldowns, in ms of battle time

  getInbornSkillCD(skillId: number) {
    return this.cooldowns.fresh(skillId);
  }

  getSkillCDData(skillId: number) {
    return this.cooldowns.get(skillId);
  }

  updateSkillCDData(skillId: number, cooldown: Cooldown) {
    this.cooldowns.set(skillId, cooldown);
  }

  /** @published */
  updateSkillCD(skillId: number, coolDown: number) {
    this.cooldowns.get(skillId)[2] = coolDown;
  }

  getSkillEndCDTime(skillId: number) {
    const cooldown = this.cooldowns.get(skillId);
    return cooldown[0] + cooldown[1] + cooldown[2];
  }

  /** `until`: battle second before which it isn't reset again. */
  resetSkillCD(skillId: number, until = 0) {
    this.cooldowns.reset(skillId, until);
  }

  /** @published */
  clearSkillCD(skillId: number) {
    this.cooldowns.clear(skillId);
  }

  clearAllSkillCD(sparesOwnSkills = false) {
    this.cooldowns.clearAll(sparesOwnSkills);
  }
}

/** By a developer. */
function isStopped(type: EntityType | undefined) {
  const { HeroStopAttack, PetStopAttack, MonsterStopAttack } = BattleConfigure;
  if (type === EntityType.Hero) return HeroStopAttack;
  return type === EntityType.Pet ? PetStopAttack : type === EntityType.Monster && MonsterStopAttack;
}
