import { Dispatcher, FileCacheManager } from "#core";
import { binderOf, clamp, HomeDot, ModuleId, ModuleUtil, withHomeDotLimit } from "#game";
import { BattleConfigure } from "../../Const/BattleConfigure";
import type { Keyed, Levelled } from "../../Const/playerFightData";
import type { Entity } from "../../Entity/Entity";
import type { BattleEvents } from "../../Tools/BattleEventUtil";
import type { BattleUtil } from "../../Tools/BattleUtil";
import { LocalPlayer } from "../../Tools/LocalPlayer";
import { effectRows, type SkillRow, scrollSkill, skillRow } from "../skillRows";
import { type CastCallback, careerSkill, type StartDelays, skillStateOf } from "./HeroSkillState";
import { SkillButton } from "./SkillButton";

declare global {
  interface EventNames {
    /** The player's stored choice of automatic casting has changed. */
    battle_autoUseSkill: [];
  }
}

/**
 * By a fight's `autoUseSkill`: whether skills are cast automatically at first. Without `isOn`, the player's stored
 * choice counts.
 */
const OPERATE_TYPES: { isOn?: boolean; isLocked?: boolean }[] = [
  {},
  { isOn: true },
  { isOn: false },
  { isOn: true, isLocked: true },
  { isOn: false, isLocked: true },
];

/** The next ids unlock the other slots. */
const FIRST_SLOT_MODULE = 4;
const TAP_KEY = 110;
/** Stored in battle records in place of a skill id. */
const RECORD_KEY = -1;

/**
 * Seconds between two automatic casts. Within these limits, the next skill waits for the last hit or shot of the
 * previous one, so that the player can tell them apart.
 */
export const CAST_GAP = { min: 0.35, max: 1.5 };

/**
 * The skill buttons of the player's hero: the career skill and five slots, cast by tapping or automatically. For a hero
 * from a battle report the buttons only display what a `VirtualSkillPanelCom` casts.
 */
export class ActiveSkillPanelCom extends binderOf("BattleScene/SkillPanel") {
  declare battleUtil: BattleUtil;
  useSkillTarget?: Entity;
  isAutoUseSkill = true;
  /** Battle seconds until skills are cast automatically. */
  waitAutoTime = 0;
  /** Battle seconds in which the hero has been able to cast skills, since `preinstallList` was set. */
  runTime = 0;
  preinstallList?: StartDelays;

  private buttons: SkillButton[] = [];
  private useSkillCB?: CastCallback;
  /** Of a hero in a duel or in the team dungeon. */
  private skillData?: Keyed<Levelled>;
  private careerId?: number;
  /** Id of the skill that each open slot held last; 0 for none. */
  private equipSkillIdTable: number[] = [];
  private operateType = 0;
  private isCasting = false;
  /** Earliest battle second of the next automatic cast. */
  private nextCastTime = 0;
  private opensSkillView = true;
  private readonly onMonsterSeen = () => this.autoUseSkill();

  override _initUI() {
    const { btn_skill_0, btn_skill_1, btn_skill_2, btn_skill_3, btn_skill_4, btn_skill_5 } = this.ui;
    const parts = [btn_skill_0, btn_skill_1, btn_skill_2, btn_skill_3, btn_skill_4, btn_skill_5];
    this.buttons = parts.map((part) => new SkillButton(part));
  }

  override _initEvent() {
    for (const [index, { part }] of this.buttons.entries())
      part.addClickListener(() => this.onTap(index), TAP_KEY);
    this.ui.btn_automatic.addSingleTapListener(() => this.onSwitch(), TAP_KEY);
    this.setOperateType(0);
  }

  override _exit() {
    this.battleUtil?.eventUtil.off("MonsterShowView", this.onMonsterSeen);
  }

  // Setup

  setUseTarget(cast: CastCallback) {
    this.useSkillCB = cast;
    this.battleUtil.eventUtil.off("MonsterShowView", this.onMonsterSeen);
    this.battleUtil.eventUtil.on("MonsterShowView", this.onMonsterSeen);
  }

  setSkillData(skills: Keyed<Levelled>, careerId: number) {
    this.skillData = skills;
    this.careerId = careerId;
    this.equipSkillIdTable = [];
    for (const { part } of this.buttons) part.touchable = false;
    this.setData();
  }

  /** In milliseconds, by button. */
  initPreinstall(delays?: readonly { key: number; value?: number }[]) {
    this.preinstallList =
      delays && Object.fromEntries(delays.map(({ key, value = 0 }) => [key, value / 1000]));
    if (delays) this.runTime = 0;
  }

  /** By tapping an empty slot. */
  get isCanOpenSkillView() {
    return this.opensSkillView;
  }
  set isCanOpenSkillView(isOpen: boolean) {
    this.opensSkillView = isOpen;
    this.showEmptySlotHints();
  }

  setOperateType(type: number) {
    this.operateType = OPERATE_TYPES[type] ? type : 0;
    const { isOn, isLocked = false } = OPERATE_TYPES[this.operateType];
    this.ui.btn_automatic.touchable = !isLocked;
    this.ui.btn_automatic.setPages({ lock: isLocked ? "locked" : "free" });
    this.switchTo(isOn ?? FileCacheManager.getBoolForKey(storedChoice(), true));
  }

  setData(clearsCooldowns = false) {
    if (clearsCooldowns) for (const hero of this.battleUtil.heroQueue.getAllObj()) hero.clearAllSkillCD();
    this.careerId ??= LocalPlayer.careerId;
    const [career, ...slots] = this.buttons;
    career.setSkill(careerSkill(this.careerId), 1, true);
    for (const [slot, button] of slots.entries()) this.fillSlot(slot, button);
    this.showEmptySlotHints();
    this.updateButtons();
  }

  // During the fight

  onTweenUpdate(dt: number) {
    this.updateButtons();
    this.waitAutoTime = Math.max(0, this.waitAutoTime - dt);
    if (this.waitAutoTime > 0 || !this.caster?.canFire) return;
    this.runTime += dt;
    this.autoUseSkill();
  }

  /** First the slots in order, then the career skill. */
  autoUseSkill() {
    if (!this.isAutoUseSkill || this.waitAutoTime > 0 || this.isCasting || this.skillData) return;
    const { caster } = this;
    if (!caster?.canFire || caster.awaitsTarget) return;
    const now = this.battleUtil.getRunTime();
    // A cast can give a fighter a target, which triggers another automatic cast.
    this.isCasting = true;
    try {
      for (let turn = 1; turn <= this.buttons.length && now >= this.nextCastTime; turn++) {
        const index = turn % this.buttons.length;
        if (this.buttons[index].state !== "ready" || (this.preinstallList?.[index] ?? 0) > this.runTime)
          continue;
        this.use(index, !BattleConfigure.HeroStopUseSkill);
        this.nextCastTime = now + gapAfter(this.buttons[index].skill);
      }
    } finally {
      this.isCasting = false;
    }
  }

  onBattleReduceSkillCD([party, seconds]: BattleEvents["Battle_Reduce_SkillCD"][0]) {
    this.casterOf(party)?.shortenAny(this.skillsFrom(1), seconds, RECORD_KEY);
  }

  onBattleReduceAllSkillCD([party, seconds]: BattleEvents["Battle_Reduce_All_SkillCD"][0]) {
    this.casterOf(party)?.shortenAll(this.skillsFrom(0), seconds);
  }

  onBattleReduceLongSkillCD([party, rank, factor]: BattleEvents["Battle_Reduce_LongSkillCD"][0]) {
    this.casterOf(party)?.shortenLongest(this.skillsFrom(1), rank, factor);
  }

  private casterOf(party: number) {
    return !this.skillData && this.useSkillTarget?.party === party ? this.caster : undefined;
  }

  // Global events and buttons

  /** Also reaches the fight on the home screen, which goes on behind other fights' windows. */
  battle_autoUseSkill() {
    if (this.operateType === 0) this.setOperateType(0);
  }

  Battle_Change_Skill() {
    if (!this.battleUtil) return;
    this.setData();
    this.autoUseSkill();
  }

  Battle_Change_SkillUp() {
    this.Battle_Change_Skill();
  }

  update_careerInfo() {
    if (this.skillData || !this.careerId || this.careerId === LocalPlayer.careerId) return;
    this.careerId = LocalPlayer.careerId;
    this.Battle_Change_Skill();
  }

  Battle_Role_AddTarget() {
    this.autoUseSkill();
  }

  module_open() {
    if (this.battleUtil) this.setData();
  }

  private get caster() {
    return skillStateOf(this.useSkillTarget);
  }

  private skillsFrom(firstButton: number) {
    return this.buttons.slice(firstButton).flatMap(({ skill }) => skill ?? []);
  }

  /** A skill that is put into a slot during the fight starts on cooldown. */
  private fillSlot(slot: number, button: SkillButton) {
    const { skillData } = this;
    const isOpen = ModuleUtil.isOpen(FIRST_SLOT_MODULE + slot);
    const worn = skillData || isOpen ? (skillData ?? LocalPlayer.skills)[slot] : undefined;
    const skill = worn && (scrollSkill(worn.id) ?? skillRow(worn.id));
    const before = this.equipSkillIdTable[slot];
    if (skill && before !== undefined && before !== skill.skillId) this.caster?.begin(skill, 0);
    if (skillData || isOpen) this.equipSkillIdTable[slot] = skill?.skillId ?? 0;
    button.setSkill(skill, worn?.level ?? 1, isOpen);
  }

  private showEmptySlotHints() {
    const opensSkillsScreen =
      this.opensSkillView && !this.skillData && ModuleUtil.isOpen(ModuleId.SkillEquip.id);
    for (const { part, state } of this.buttons) {
      // Only the fight on the home screen shows this red dot.
      if (opensSkillsScreen) withHomeDotLimit(part.ui.red_img, HomeDot.Growth).setVisible(state === "empty");
      else part.ui.red_img.visible = false;
      part.ui.plus.alpha = opensSkillsScreen ? 1 : 0;
    }
  }

  private updateButtons() {
    const { caster } = this;
    if (caster) for (const button of this.buttons) button.update(caster);
  }

  private onTap(index: number) {
    if (this.skillData) return;
    const { state } = this.buttons[index];
    if (state === "ready") this.use(index);
    else if (state === "locked") ModuleUtil.moduleOpen(FIRST_SLOT_MODULE + index - 1);
    else if (state === "empty" && this.isCanOpenSkillView) ModuleUtil.openModule(ModuleId.SkillEquip.id);
  }

  private use(index: number, isCast = true) {
    const { caster, battleUtil, preinstallList } = this;
    const button = this.buttons[index];
    if (preinstallList?.[index]) this.preinstallList = { ...preinstallList, [index]: 0 };
    const enemies = battleUtil.monsterQueue.getObjCount() + battleUtil.heroRightCampQueue.getObjCount();
    if (!button.skill || !caster?.hero.isAlive || caster.hero.isControlledState() || enemies === 0) return;
    // The button may still show the state before the last cast.
    if (caster.phaseOf(button.skill) !== "ready") return;
    caster.begin(button.skill);
    button.update(caster);
    if (isCast) this.useSkillCB?.(caster.hero, button.skill, button.level);
  }

  private onSwitch() {
    if (this.operateType !== 0) return this.switchTo(!this.isAutoUseSkill);
    FileCacheManager.setBoolForKey(storedChoice(), !this.isAutoUseSkill);
    Dispatcher.dispatchEvent("battle_autoUseSkill");
  }

  private switchTo(isOn: boolean) {
    this.isAutoUseSkill = isOn;
    this.setPages({ c1: isOn ? "on" : "off" });
    this.ui.btn_automatic.setPages({ c1: isOn ? "on" : "off" });
    this.autoUseSkill();
  }
}

function gapAfter(skill: SkillRow | undefined) {
  const seconds = (effectRows(skill?.skillEffect ?? 0)[0]?.duration ?? 0) / 1000;
  return clamp(seconds, CAST_GAP.min, CAST_GAP.max);
}

const storedChoice = () => `AutoUseSkill${LocalPlayer.playerId}`;
