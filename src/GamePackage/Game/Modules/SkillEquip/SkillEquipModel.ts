import { BaseModel, Dispatcher } from "#core";
import {
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  NEW_PLAN,
  planName,
  RedManager,
  RedUpdateManager,
  type SquadRecord,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    SkillEquipModel: SkillEquipModel;
  }
}

export type SkillRecord = Records["SkillRecord"];
/** A row of the skills that can be owned. */
export type Scroll = Tables["t_SkillEquip"];
export type Slots = Records["SquadRecord"]["squads"] & {};
export type Plan = SquadRecord & { squads: Slots };
export type Delays = Records["SkillDelay"][];

export interface Raised extends SkillRecord {
  oldLevel: number;
}

export const PLAN_IDS = [1, 2, 3] as const;
export const POSITIONS = [0, 1, 2, 3, 4];

/** Each slot is a module of its own. */
export const slotModule = (pos: number) => 4 + pos;
export const isSlotOpen = (pos: number) => ModuleUtil.moduleOpen(slotModule(pos), false);

/** Past it the factor of a skill's bonus stays as it is. */
const LAST_DAMPED_LEVEL = 100;

/** The skills that the player owns, and the plans that say which of them are worn. */
export class SkillEquipModel extends BaseModel {
  readonly skillCount = POSITIONS.length;
  /** By the key of `t_SkillEquip`. */
  skillData: Record<number, SkillRecord | undefined> = {};
  sillSquadId = 1;
  /** The current plan's own slots, not a copy. */
  skillEquip: Slots = {};
  /** How many slots are open in a row, as the screen has last counted. */
  openNum = 0;
  private plans: Record<number, Plan | undefined> = {};

  loginPlayerDataFinish({ baseData }: Pushes["Login_PlayerDataEx"]) {
    const { skillData = {}, skillSquads = {}, currentSquadId } = baseData.skill ?? {};
    this.skillData = skillData;
    this.sillSquadId = currentSquadId || 1;
    this.plans = {};
    for (const plan of Object.values(skillSquads)) this.keepPlan(plan);
    this.changeSkillPlan();
    this.RedCheck();
  }

  /** Push: a skill has become the player's. */
  Skill_ActivateSkill(_event: string, { skill }: Pushes["Skill_ActivateSkill"]) {
    this.updateSkillInfo(skill.id, skill);
    this.pack_skill_change();
  }

  pack_skill_change() {
    this.RedCheck();
    Dispatcher.dispatchEvent("SkillEquip_update");
  }

  module_open(_event: string, id: number) {
    if (id > ModuleId.SkillEquip.id && id <= slotModule(this.skillCount)) this.RedCheck();
  }

  // What is owned

  getSkillConfig(id: number): Scroll {
    return DynamicConfigData.t_SkillEquip[id];
  }

  getSkillInfo(id: number) {
    return this.skillData[id];
  }

  updateSkillInfo(id: number, skill: SkillRecord) {
    this.skillData[id] = skill;
  }

  /** 0 for one that isn't owned. */
  getSkillLevel(id: number) {
    return this.skillData[id]?.level ?? 0;
  }

  isHaveBySkillId(skillId: number) {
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

  /** What owning a skill of this level adds. */
  getSkillEffectById(id: number, level: number): [attribute: number, value: number] {
    if (id === 0) return [0, 0];
    const { ownSkill, ownSkillLevel, ownSkillPara } = this.getSkillConfig(id);
    const damping = 1 - (ownSkillPara / 10_000) * (Math.min(level, LAST_DAMPED_LEVEL) - 1);
    return [ownSkill[0].id, (ownSkill[0].value + ownSkillLevel[0].value * (level - 1)) * damping];
  }

  getAllSkillEffect(): [attribute: number, value: number] {
    const [first] = Object.values(DynamicConfigData.t_SkillEquip);
    const bonuses = this.owned.map(({ id, level }) =>
      level > 0 ? this.getSkillEffectById(id, level)[1] : 0,
    );
    return [first.ownSkill[0].id, bonuses.reduce((sum, bonus) => sum + bonus, 0)];
  }

  fragmentsOf({ itemId }: Scroll) {
    return ModelManager.PackModel.getItemsFromAllPackByCode(itemId);
  }

  /** Whether there is a level after this one, and the fragments for it are there. */
  canRise(scroll: Scroll, level: number) {
    const cost = DynamicConfigData.t_SkillEquipLevel[level]?.cost;
    return cost !== undefined && this.fragmentsOf(scroll) >= cost;
  }

  reqLevelUp(id: number, onRaised?: (skill: SkillRecord) => void) {
    RPCReq.send("Skill_LevelUp", { id }, ({ skill }) => {
      if (!skill) return;
      this.updateSkillInfo(skill.id, skill);
      onRaised?.(skill);
      this.raised();
    });
  }

  /** Calls back with the skills that rose, by rising id. */
  reqLevelUpBatch(onRaised?: (skills: Raised[]) => void) {
    RPCReq.send("Skill_LevelUpBatch", {}, ({ skillData }) => {
      if (!skillData) return;
      const skills = Object.values(skillData).flatMap(({ id, level }) => {
        const record = this.skillData[id];
        if (!record) return [];
        const oldLevel = record.level;
        record.level = level;
        return [{ id, level, oldLevel }];
      });
      onRaised?.(skills);
      this.raised();
    });
  }

  // What is worn

  getSkillEquipByPos(pos: number): Records["SquadEntry"] | undefined {
    return this.skillEquip[pos];
  }

  /** The slot in which the current plan has a skill. */
  positionOf(id: number) {
    return Object.values(this.skillEquip).find((worn) => worn.id === id)?.pos;
  }

  /** -1 when all that are open are taken. */
  getFreeSkillPos() {
    return POSITIONS.find((pos) => isSlotOpen(pos) && !this.skillEquip[pos]) ?? -1;
  }

  /** Whether a slot is free and a skill could go there. */
  getAutoEquip() {
    return this.getFreeSkillPos() !== -1 && this.owned.some(({ id }) => this.positionOf(id) === undefined);
  }

  /** An `id` of 0 empties the slot; the callback then hears which skill was there. */
  reqSkillEquip(
    id: number,
    pos: number,
    onDone?: (change: { id: number; pos: number; isEquip: boolean }) => void,
  ) {
    RPCReq.send("Skill_SkillEquip", { id, pos }, ({ id, pos }) => {
      const change = { id: id || (this.skillEquip[pos]?.id ?? 0), pos, isEquip: id !== 0 };
      if (change.isEquip) this.skillEquip[pos] = { id, pos };
      else delete this.skillEquip[pos];
      onDone?.(change);
      Dispatcher.dispatchEvent("Battle_Change_Skill");
      RedManager.updateValue("M_SKILL_equip", this.getAutoEquip());
    });
  }

  /** Fills the open slots with the best skills, unless the best five are worn already. */
  reqOneKeyEquip() {
    const best = this.owned.sort(
      (a, b) => b.quality - a.quality || b.level - a.level || b.noProfession - a.noProfession,
    );
    if (POSITIONS.every((place) => best[place] && this.positionOf(best[place].id) !== undefined)) return;
    const open = POSITIONS.filter(isSlotOpen);
    for (const pos of open) RPCReq.send("Skill_SkillEquip", { id: 0, pos });
    this.keepPlan({ ...this.getSkillPlanData(), id: this.sillSquadId, squads: {} });
    const slots = this.skillEquip;
    let pending = Math.min(open.length, best.length);
    // A refusal counts too: screen and battle must hear of the slots that have changed.
    const answered = () => {
      if (--pending === 0) Dispatcher.dispatchEvent("Battle_Change_Skill");
      this.RedCheck();
      return true;
    };
    const worn = ({ id, pos }: Records["SquadEntry"]) => {
      slots[pos] = { id, pos };
      answered();
    };
    for (const [place, pos] of open.slice(0, pending).entries())
      RPCReq.send("Skill_SkillEquip", { id: best[place].id, pos }, worn, answered);
  }

  // Plans

  get skillSquads(): Readonly<Record<number, Plan | undefined>> {
    return this.plans;
  }

  getSkillPlanData() {
    return this.plans[this.sillSquadId];
  }

  getSkillDelay() {
    return this.getSkillPlanData()?.skillDelay;
  }

  getSkillDelayMap(planId: number): Record<number, number | undefined> {
    return Object.fromEntries((this.plans[planId]?.skillDelay ?? []).map(({ key, value }) => [key, value]));
  }

  /** Milliseconds for the career's skill and for each slot. */
  getSkillDelayList(planId: number) {
    const delays = this.getSkillDelayMap(planId);
    return Array.from({ length: 1 + this.skillCount }, (_, key) => delays[key] ?? 0);
  }

  changeSkillPlan() {
    this.skillEquip = this.getSkillPlanData()?.squads ?? {};
  }

  createMissingPlans() {
    for (const id of PLAN_IDS)
      if (!this.plans[id]) this.sendPlan(NEW_PLAN, { id, name: planName({ id }), squads: {} });
  }

  usePlan(id: number, onUsed?: () => void) {
    RPCReq.send("Skill_SkillSquadEquip", { id }, () => {
      this.sillSquadId = id;
      this.changeSkillPlan();
      this.RedCheck();
      onUsed?.();
      Dispatcher.dispatchEvent("Battle_Change_Skill");
    });
  }

  /** An update replaces the whole plan, so all of it is sent; and nothing changes here before the server has agreed. */
  changePlan(id: number, change: { name: string } | { skillDelay: Delays }, onChanged: () => void) {
    this.sendPlan(id, { id, squads: {}, ...this.plans[id], ...change }, () => {
      onChanged();
      Dispatcher.dispatchEvent("Battle_Change_Skill");
    });
  }

  // Red dots

  RedCheck() {
    RedUpdateManager.regCheck(this.checkRed, this);
  }

  private checkRed() {
    if (!ModuleUtil.moduleOpen(ModuleId.SkillEquip.id, false)) return;
    RedManager.updateValue("M_SKILL_equip", this.getAutoEquip());
    RedManager.updateValue(
      "M_SkillStrengthAll",
      this.owned.some((scroll) => this.canRise(scroll, scroll.level)),
    );
    Dispatcher.dispatchEvent("skill_skillEquipRedCheck");
    Dispatcher.dispatchEvent("wiki_RedCheck");
  }

  private get owned() {
    return Object.values(this.skillData).flatMap((record) => {
      const scroll = record && this.getSkillConfig(record.id);
      return scroll ? [{ ...scroll, level: record.level }] : [];
    });
  }

  private raised() {
    this.RedCheck();
    Dispatcher.dispatchEvent("Battle_Change_SkillUp");
  }

  private sendPlan(oldId: number, plan: SquadRecord, onKept?: () => void) {
    RPCReq.send("Skill_UpdateSkillSquad", { oldId, squads: plan }, ({ squads }) => {
      this.keepPlan(squads);
      onKept?.();
    });
  }

  private keepPlan(plan: SquadRecord) {
    this.plans[plan.id] = { ...plan, squads: plan.squads ?? {} };
    if (plan.id === this.sillSquadId) this.changeSkillPlan();
  }
}
