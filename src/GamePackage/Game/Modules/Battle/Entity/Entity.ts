import { Dispatcher } from "#core";
import type { Point } from "#engine";
import { type Appearance, type BigNumLike, BigNumUtil, Face, FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { NOT_WORN, type ReportSide } from "../Const/battleReport";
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
import type { PetRow } from "../Const/fightRows";
import { AttributeManager, type AttrValue } from "../Manager/AttributeManager";
import type { BuffExtra } from "../Manager/Buff";
import type { Damage } from "../Manager/damage";
import { BattleConfigUtil } from "../Skill/BattleConfigUtil";
import { CollectionSkillManager } from "../Skill/Collection/CollectionSkillManager";
import type { SkillUtil } from "../Skill/SkillUtil";
import { type BuffTriggerType, SkillTrigger, WHOLE } from "../Skill/skillEnums";
import { type BuffRow, effectRows, type SkillRow, skillRow } from "../Skill/skillRows";
import { StateMachine } from "../Structure/StateMachine";
import type { Cooldown } from "../Tools/BattleUtil";
import { battleLog, damageLog } from "../Tools/battleLog";
import { ATTRIBUTES, capped, decimal, difference, share } from "../Tools/bigNumberText";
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

/** Battle seconds between the hits of a double attack. */
const COMBO_PAUSE = 0.04;
/** The seat of a guest, who is of no party. */
export const GUEST_SEAT = -1;

const UNSELECTABLE = [CharacterState.Halt, CharacterState.Come, CharacterState.Dead, CharacterState.Leave];

/**
 * Whoever fights. Its components decide, move and attack in every step; what happens to it, it reports through the
 * callbacks that the scene has given it. Amounts are big numbers in decimal text, ratios ten-thousandths.
 */
export class Entity extends ComponentNode {
  // Set before `init`
  declare skillUtil: SkillUtil;
  /** A summoned creature has none. */
  entityType?: EntityType = undefined;
  /** The key of its row: a career, a pet or a monster. */
  entityId = -1;
  careerId = -1;
  campType = BattleCampType.Left;
  /** Its place on its side, which is also its lane. */
  entityOrder = 1;
  /** In a team of players the place of its own one, from 1; 0 where a side is one player's. */
  seat = 0;
  /** From which it was made; without one it is the viewer's own, or nobody's. */
  record?: ReportSide = undefined;
  level = 1;
  isBoss = false;
  isHaveHpObj = true;
  isShowHpObj = true;
  isHasFace = true;
  /** Only stands for somebody: it gets no buffs and shows no effects. */
  isDummy = false;
  /** Can be killed outright. */
  isCrush = false;
  isBanAttack = false;
  /** Stands on the ground, whatever the heroes do. */
  isStatic = false;

  AttackRange = 0;
  attackId = 0;
  /** Seconds that it pauses after each normal attack. */
  attackCd = 0;
  /** The battle's time before which it doesn't counter again. */
  beaBackTimeMs = 0;
  bulletTimes = 1;
  isOpenSeekTargetObj = false;
  isOpenSeekLineTargetObj = false;
  targetObj?: Entity = undefined;
  /** What it aims at when it has no target. */
  dummyObj?: Entity = undefined;
  leaderObj?: Entity = undefined;
  leaderDistance = 0;
  bornPoint: Point = { x: 0, y: 0 };
  comeType = ComeType.None;
  appearance: Appearance = {};
  /** Only a pet has these two. */
  petConfig?: PetRow = undefined;
  followTargetObj?: Entity = undefined;

  /** What it casts by itself. */
  skillBag: [skillId: number, level: number][] = [];
  /** Those that come with what it wears, or with the mode. */
  extraSkillList: number[] = [];
  /** Those of the skill panel, by slot. */
  equipSkills: NonNullable<ReportSide["skills"]> = {};
  /** Seconds before it casts anything by itself. */
  waitSkillBagTime = 0;

  /** The battle second of its `init`. */
  birthTime = 0;
  /** Seconds for which it still looks hurt. */
  beHurtTime = 0;
  isInvincible = false;
  hpObj?: HpEntity = undefined;
  stateMachineCall: StateCalls = {};
  /** Where it waits for its next life; without a pool it has only one. */
  entityPool?: Entity[] = undefined;
  readonly figure = new Figure(this);
  declare attributeManager: AttributeManager;
  declare collectionSkillManager: CollectionSkillManager;
  declare stateMachine: StateMachine;
  declare cooldowns: SkillCooldowns;

  private isCleared = false;
  private readonly waiting = new Set<() => void>();

  /** Begins a life. */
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

  /** Ends a life, once. */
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

  /** Calls back after so many battle seconds, unless this life is over by then. */
  after(seconds: number, callback: () => void) {
    const cancel = this.battleUtil.after(seconds, () => {
      this.waiting.delete(cancel);
      if (this.isValid) callback();
    });
    this.waiting.add(cancel);
  }

  // States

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

  /** Whom it fights for: itself, unless it is a pet or was summoned. */
  get master(): Entity {
    return this.followTargetObj ?? this;
  }

  /** Those of one party share their skill buttons: a side, or each player of a team. Guests have none. */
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

  /** Answers what the callback does; true without one. */
  onCallStateMachineCall<State extends keyof FighterEvents>(state: State, ...details: FighterEvents[State]) {
    const callback = this.stateMachineCall[state];
    return callback ? !!callback(this, ...details) : true;
  }

  /** Lets a word rise above it. */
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

  /** The same as a plain number. */
  attr(attribute: FightAttrType) {
    const value = this.getAttr(attribute);
    return value === "0" ? 0 : Number(value);
  }

  getOriginaltAttr(attribute: FightAttrType) {
    return this.attributeManager.getOriginaltAttr(attribute);
  }

  /** Without buffs. */
  getAllAttr() {
    return new Map(ATTRIBUTES.map(([, attribute]) => [attribute, this.getOriginaltAttr(attribute)]));
  }

  getTemporaryAttr(attribute: FightAttrType, skill?: SkillRow) {
    return this.attributeManager.getTemporaryAttr(attribute, skill);
  }

  /** A draw of this fighter's, with a chance in ten-thousandths. */
  rollChance(chance: number, type: BattleRecordMarkType, skillId: number) {
    return this.battleUtil.proxyIsLottery(chance, WHOLE, { target: this, type, skillId }) === 1;
  }

  // Figure

  get skinObj() {
    return this.figure.body;
  }

  get skinParent() {
    return this.figure.holder;
  }

  /** Gives it a body, by the skeleton's path below "Spine/", and its bar. */
  initSkin(name: string) {
    if (this.isHaveHpObj) this.addHpEntity();
    this.figure.setBody(name);
    this.initFace();
  }

  initSkinEx(appearance: Appearance) {
    this.appearance = appearance;
    if (this.careerId !== -1) this.figure.arm(this.careerId, appearance);
  }

  /** Another body, and with it a fresh start. */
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

  /** Magic equipment gives skills; in a fight it isn't seen. */
  addGodEquip(_equipment = NOT_WORN) {
    this.figure.settle();
  }

  /** A bar from an earlier life serves again, if it was on this field. A new one isn't seen before it has its place. */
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

  // Its blows

  setAttackId(skillId: number) {
    const skill = skillRow(skillId);
    this.attackId = skillId;
    this.attackCd = skill ? ((effectRows(skill.skillEffect)[0]?.duration ?? 0) + skill.coolDown) / 1000 : 0;
  }

  /** One hit of its normal attack. */
  onUseSkill(type = DamageType.Ordinary) {
    if (this.isValid && !this.isCleared) performAttack(this, type);
  }

  /** Casts a skill at once, whatever its cooldown. */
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

  /** Lets the hits of one attack fall, the first after so many battle seconds: as its weapon lands, if it still does. */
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

  /** What those go by who look for a target. */
  getRecordHp() {
    return this.getHp();
  }

  getMaxHp() {
    return this.hpObj?.maxHp ?? "0";
  }

  setMaxHp(amount: string) {
    this.hpObj?.setMaxHp(BigNumUtil.strToBig(amount).toString());
  }

  /** What shares of its hit points are measured by, and what is left of it. A boss with stages answers for one stage. */
  getCurHp() {
    return this.getMaxHp();
  }

  getBossHp() {
    return this.getHp() ?? "0";
  }

  /** For buffs that grow with their caster's stage. */
  get stageNumber() {
    return 1;
  }

  /** The fraction of its hit points that is left; 1 when none are. */
  getNotRate() {
    return this.hpObj?.nowRate || 1;
  }

  /** Answers whether the hit landed. It doesn't die here: its next decision finds that it has no hit points. */
  subHp(
    amount: string,
    type = DamageType.Ordinary,
    at?: Point,
    skill?: SkillRow,
    context: DamageContext = {},
  ) {
    return takeHit(this, { amount, type, at, skill, context });
  }

  /** Past everything that might have softened it. */
  loseHp(amount: string) {
    this.hpObj?.subHp(amount);
    this.beHurtTime = BattleConfigure.HitFaceTime;
  }

  /** One whom a blow has felled already isn't killed once more. */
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

  onHarmed(amount: string, kind = FlyTextKind.Plain, at?: Point, skill?: SkillRow, attackerId = 0) {
    this.onCallStateMachineCall(CharacterState.Harmed, { amount, kind, isNotice: false, attackerId });
    if (!skill || this.isCleared) return;
    const [pause] = BattleConfigUtil.triggerNumbers(skill, SkillTrigger.KillResetsCooldown);
    if (pause !== undefined && this.getHp() === "0" && this.targetObj?.isValid)
      this.targetObj.resetSkillCD(skill.skillId, this.battleUtil.getRunTime() + pause / 1000);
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

  /** Heals a share of what it has lost. */
  addLoseHpByRatio(ratio: number, isActive = false) {
    this.addHp(share(difference(this.getAttr(FightAttrType.finalHp), this.getHp()), ratio), isActive);
  }

  // Buffs

  /** With `isDrawn` the buff's own chance decides first. */
  addBuff(
    caster: Entity,
    skill: SkillRow | undefined,
    id: number,
    row: BuffRow,
    level: number,
    origin: BuffTriggerType,
    extra?: BuffExtra,
    isDrawn = false,
  ) {
    if (this.isCleared) return;
    const key = { target: this, type: BattleRecordMarkType.Buff, skillId: id };
    if (isDrawn && !FormulaUtil.isLottery(row.probability, WHOLE, key)) return;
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

  // Cooldowns, in milliseconds of battle time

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

/** Whether a developer has told this kind of fighter not to attack. */
function isStopped(type: EntityType | undefined) {
  const { HeroStopAttack, PetStopAttack, MonsterStopAttack } = BattleConfigure;
  if (type === EntityType.Hero) return HeroStopAttack;
  return type === EntityType.Pet ? PetStopAttack : type === EntityType.Monster && MonsterStopAttack;
}
