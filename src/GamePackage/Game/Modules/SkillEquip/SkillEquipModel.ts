/*
 * Holds the player's skills, slots and loadouts, on top of `SkillOrPetModel`, which supplies the
 * shared handling of records, slots and plans. Login data and server pushes enter here, update the
 * inherited state, and are announced by events such as `SkillEquip_update`, on which the page
 * redraws. Requests go out through the base class or `RPCReq`, and the levels are taken over only
 * from the reply. Much of the rest gives inherited members the names used by skill code.
 */
import { Dispatcher } from "#core";
import {
  type AttributeBonus,
  DynamicConfigData,
  type LevelChange,
  type LevelRecord,
  ModuleId,
  ModuleUtil,
  RedManager,
  type RosterSettings,
  SkillOrPetModel,
  SLOT_POSITIONS,
  type SlotChange,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    SkillEquipModel: SkillEquipModel;
  }
}

/** A skill that players can own. */
export type SkillRow = Tables["t_SkillEquip"];
export type Delays = Records["SkillDelay"][];

/**
 * If `ownSkillPara` isn't 0, each level of an owned skill up to this one adds less to its bonus than the last.
 * Above it, all levels add the same.
 */
const LAST_DAMPED_LEVEL = 100;

export class SkillEquipModel extends SkillOrPetModel<SkillRow> {
  readonly skillCount = SLOT_POSITIONS.length;
  /** Slots before the first locked one, as counted when the skills page was last opened. */
  openNum = 0;
  protected readonly settings: RosterSettings = {
    firstSlotModule: 4,
    place: "Skill_SkillEquip",
    usePlan: "Skill_SkillSquadEquip",
    updatePlan: "Skill_UpdateSkillSquad",
    changed: "Battle_Change_Skill",
    levelsChanged: "Battle_Change_SkillUp",
  };

  loginPlayerDataShare({ skill }: Records["PlayerBaseData"]) {
    this.takeLoginData(skill?.skillData, skill?.skillSquads, skill?.currentSquadId);
  }

  /** The first fragment of a skill has unlocked it. */
  Skill_ActivateSkill(_event: string, { skill }: Pushes["Skill_ActivateSkill"]) {
    this.updateSkillInfo(skill.id, skill);
    // The record is stored first, because the red dots and the views told by this call read it.
    this.pack_skill_change();
  }

  pack_skill_change() {
    this.RedCheck();
    Dispatcher.dispatchEvent("SkillEquip_update");
  }

  module_open(_event: string, id: number) {
    // Reacts to modules that unlock a slot: their ids lie above the page's own, up to that of the
    // last slot. A new slot may call for a red dot.
    if (id > ModuleId.SkillEquip.id && id <= this.slotModule(this.skillCount)) this.RedCheck();
  }

  // Skills and their levels

  get rows() {
    return DynamicConfigData.t_SkillEquip;
  }

  costAt(level: number): number | undefined {
    // `undefined` means that the skill can't rise above this level.
    return DynamicConfigData.t_SkillEquipLevel[level]?.cost;
  }

  get skillData() {
    return this.records;
  }

  getSkillConfig(id: number): SkillRow {
    return DynamicConfigData.t_SkillEquip[id];
  }

  /** @published */
  getSkillInfo(id: number) {
    return this.skillData[id];
  }

  updateSkillInfo(id: number, skill: LevelRecord) {
    // Changes the record only; no event is sent, so the caller has to announce it.
    this.skillData[id] = skill;
  }

  /** `id`: key of `t_SkillEquip`, not a battle skill's. 0 if not owned. */
  getSkillLevel(id: number) {
    return this.levelOf(id);
  }

  isHaveBySkillId(skillId: number) {
    // `skillId` is the battle skill's id, found in the row's `skill` field, and not the key of
    // `t_SkillEquip` that `getSkillLevel` takes.
    return this.owned.some(({ skill }) => skill === skillId);
  }

  getSkillLevelBySkillId(skillId: number) {
    return this.owned.find(({ skill }) => skill === skillId)?.level ?? 0;
  }

  getOwnSkillByQuality(rank: number) {
    return this.owned
      .filter(({ skill }) => DynamicConfigData.t_skill[skill]?.skillRank === rank)
      .map(({ skill, level }): [skillId: number, level: number] => [skill, level]);
  }

  getSkillEffectById(id: number, level: number): AttributeBonus {
    if (id === 0) return [0, 0];
    const { ownSkill, ownSkillLevel, ownSkillPara } = this.getSkillConfig(id);
    // `ownSkillPara` counts in ten-thousandths per level. With 10, a base of 100 and 10 per level,
    // level 1 gives 100. Level 101 gives (100 + 1000) × (1 − 0.001 × 99) = 991.1, as the damping
    // stops growing at level 100.
    const damping = 1 - (ownSkillPara / 10_000) * (Math.min(level, LAST_DAMPED_LEVEL) - 1);
    return [ownSkill[0].id, (ownSkill[0].value + ownSkillLevel[0].value * (level - 1)) * damping];
  }

  getAllSkillEffect() {
    return this.sumOf((id, level) => this.getSkillEffectById(id, level));
  }

  reqLevelUp(id: number, onRaised?: (skill: LevelRecord) => void) {
    RPCReq.sendOrder("Skill_LevelUp", { id }, ({ skill }) => this.takeLevel(skill, onRaised));
  }

  reqLevelUpBatch(onRaised?: (skills: LevelChange[]) => void) {
    RPCReq.send("Skill_LevelUpBatch", {}, ({ skillData }) => this.takeLevels(skillData, onRaised));
  }

  // Equipped skills

  get skillEquip() {
    return this.slots;
  }

  /** @published */
  getSkillEquipByPos(pos: number): Records["SquadEntry"] | undefined {
    return this.skillEquip[pos];
  }

  getFreeSkillPos() {
    return this.freePosition;
  }

  getAutoEquip() {
    // Needs both a free slot and an owned skill that isn't worn; better skills than those worn
    // don't count while all slots are full.
    return this.getFreeSkillPos() !== -1 && this.owned.some(({ id }) => this.positionOf(id) === undefined);
  }

  /** @published */
  reqSkillEquip(id: number, pos: number, onDone?: (change: SlotChange) => void) {
    this.place(id, pos, onDone);
  }

  reqOneKeyEquip() {
    // Best first: by quality, then by level, and then skills with the higher `noProfession`.
    const best = this.owned.sort(
      (a, b) => b.quality - a.quality || b.level - a.level || b.noProfession - a.noProfession,
    );
    this.placeBest(best);
  }

  // Loadouts

  /** @published */
  get sillSquadId() {
    return this.planId;
  }

  /** Call `changeSkillPlan` afterwards to apply the loadout's slots. @published */
  set sillSquadId(id: number) {
    this.planId = id;
  }

  get skillSquads() {
    return this.plans;
  }

  getSkillPlanData() {
    return this.plan;
  }

  getSkillDelay() {
    return this.getSkillPlanData()?.skillDelay;
  }

  getSkillDelayMap(planId: number): Record<number, number | undefined> {
    // An unknown loadout, or one without saved delays, gives an empty map.
    return Object.fromEntries((this.plans[planId]?.skillDelay ?? []).map(({ key, value }) => [key, value]));
  }

  /** In milliseconds: first the career skill's, then those of the slots. */
  getSkillDelayList(planId: number) {
    const delays = this.getSkillDelayMap(planId);
    // Key 0 is the career skill and key `pos + 1` the slot at `pos`; missing keys become 0. A
    // single saved delay { key: 3, value: 2000 } gives [0, 0, 0, 2000, 0, 0].
    return Array.from({ length: 1 + this.skillCount }, (_, key) => delays[key] ?? 0);
  }

  /** @published */
  changeSkillPlan() {
    this.useSlotsOfPlan();
  }

  protected checkRed() {
    if (!ModuleUtil.isOpen(ModuleId.SkillEquip.id)) return;
    // Both red dots are brought up to date before the events go out, so that listeners see the new
    // values.
    RedManager.updateValue("M_SKILL_equip", this.getAutoEquip());
    RedManager.updateValue("M_SkillStrengthAll", this.canLevelUpAny);
    Dispatcher.dispatchEvent("skill_skillEquipRedCheck");
    Dispatcher.dispatchEvent("wiki_RedCheck");
  }
}
