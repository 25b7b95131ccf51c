import { BaseModel, Dispatcher } from "#core";
import { RPCReq } from "#net";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedUpdateManager } from "../Manager/RedUpdateManager";
import { NEW_PLAN, planName, type SquadRecord } from "../Types/SquadRecord";
import { ModuleUtil } from "../Utils/ModuleUtil";

/** A row of what can be owned: a skill or a pet. `itemId` is its fragment. */
export interface RosterRow {
  id: number;
  itemId: number;
  quality: number;
  sort: number;
  /** Where it ends before the table of levels does. */
  maxLevel?: number;
}

export interface LevelRecord {
  id: number;
  level: number;
}

export interface LevelChange extends LevelRecord {
  oldLevel: number;
}

/** What has gone into a slot, or has left it. */
export interface SlotChange {
  id: number;
  pos: number;
  isEquip: boolean;
}

/** What owning adds. */
export type AttributeBonus = [attribute: number, value: number];

export type PlanSlots = SquadRecord["squads"] & {};
export type RosterPlan = SquadRecord & { squads: PlanSlots };

export const PLAN_IDS = [1, 2, 3] as const;
export const SLOT_POSITIONS = [0, 1, 2, 3, 4];

/** Where one roster differs from the other. */
export interface RosterSettings {
  /** Each slot is a module of its own, from this one on. */
  firstSlotModule: number;
  place: "Skill_SkillEquip" | "Pet_EquipPet";
  usePlan: "Skill_SkillSquadEquip" | "Pet_PetSquadEquip";
  updatePlan: "Skill_UpdateSkillSquad" | "Pet_UpdatePetSquad";
  /** Raised when slots or plans have changed. */
  changed: "Battle_Change_Skill" | "Battle_Change_Pet";
  /** Raised when levels have. */
  risen: "Battle_Change_SkillUp" | "Battle_Change_PetLvUp";
}

/** Things that rise by their fragments, and three plans that say which five of them go into the fight. */
export abstract class RosterModel<Row extends RosterRow = RosterRow> extends BaseModel {
  /** The current plan. */
  planId = 1;
  /** Its own slots, not a copy. */
  slots: PlanSlots = {};
  protected records: Record<number, LevelRecord | undefined> = {};
  protected allPlans: Record<number, RosterPlan | undefined> = {};
  protected abstract readonly settings: RosterSettings;

  /** All that can be owned, by id. */
  abstract get rows(): Record<number, Row>;
  /** The fragments that lead from a level to the next; nothing at the highest. */
  abstract costAt(level: number): number | undefined;
  abstract reqLevelUp(id: number, onRaised?: (record: LevelRecord) => void): void;
  /** Calls back with those that rose, by rising id. */
  abstract reqLevelUpBatch(onRaised?: (raised: LevelChange[]) => void): void;
  protected abstract checkRed(): void;

  RedCheck() {
    RedUpdateManager.regCheck(this.checkRed, this);
  }

  protected takeLoginData(
    records: Record<number, LevelRecord> = {},
    plans: Record<number, SquadRecord> = {},
    planId = 0,
  ) {
    this.records = records;
    this.planId = planId || 1;
    this.allPlans = {};
    for (const plan of Object.values(plans)) this.keepPlan(plan);
    this.takeUpPlan();
  }

  loginPlayerDataFinish() {
    this.RedCheck();
  }

  // What is owned

  /** 0 for what isn't owned. */
  levelOf(id: number) {
    return this.records[id]?.level ?? 0;
  }

  get owned() {
    return Object.values(this.records).flatMap((record) => {
      const row: Row | undefined = record && this.rows[record.id];
      return record && row ? [{ ...row, level: record.level }] : [];
    });
  }

  fragmentsOf({ itemId }: Pick<RosterRow, "itemId">) {
    return ModelManager.PackModel.getItemsFromAllPackByCode(itemId);
  }

  /** The fragments for the level after this one; nothing if there is none. */
  nextCost({ maxLevel = Number.POSITIVE_INFINITY }: RosterRow, level: number) {
    return level < maxLevel ? this.costAt(level) : undefined;
  }

  /** Whether there is a level after this one, and the fragments for it are there. */
  canLevelUp(row: RosterRow, level: number) {
    const cost = this.nextCost(row, level);
    return cost !== undefined && this.fragmentsOf(row) >= cost;
  }

  protected get canAnyOwnedRise() {
    return this.owned.some((row) => this.canLevelUp(row, row.level));
  }

  /** The sum over all that is owned; they all add to one attribute. */
  protected sumOf(bonusOf: (id: number, level: number) => AttributeBonus): AttributeBonus {
    const [attribute] = bonusOf(Object.values(this.rows)[0].id, 1);
    const counted = this.owned.filter(({ level }) => level > 0);
    return [attribute, counted.reduce((sum, { id, level }) => sum + bonusOf(id, level)[1], 0)];
  }

  /** The reply to `reqLevelUp`. */
  protected takeLevel(record: LevelRecord | undefined, onRaised?: (record: LevelRecord) => void) {
    if (!record) return;
    this.records[record.id] = record;
    onRaised?.(record);
    this.tellRisen();
  }

  /** The reply to `reqLevelUpBatch`. */
  protected takeLevels(
    risen: Record<number, LevelRecord> | undefined,
    onRaised?: (raised: LevelChange[]) => void,
  ) {
    if (!risen) return;
    const raised = Object.values(risen).flatMap(({ id, level }) => {
      const record = this.records[id];
      if (!record) return [];
      const oldLevel = record.level;
      record.level = level;
      return [{ id, level, oldLevel }];
    });
    onRaised?.(raised);
    this.tellRisen();
  }

  private tellRisen() {
    this.RedCheck();
    Dispatcher.dispatchEvent(this.settings.risen);
  }

  // Slots

  slotModule(pos: number) {
    return this.settings.firstSlotModule + pos;
  }

  isSlotOpen(pos: number) {
    return ModuleUtil.moduleOpen(this.slotModule(pos), false);
  }

  /** The slot in which the current plan has it. */
  positionOf(id: number) {
    return Object.values(this.slots).find((entry) => entry.id === id)?.pos;
  }

  /** The first that is open and empty, or -1. One counts as the server will have it once it has answered. */
  get freePosition() {
    const asked = new Map(RPCReq.pendingBodies(this.settings.place).map(({ id, pos }) => [pos, id]));
    const isTaken = (pos: number) => Boolean(asked.get(pos) ?? this.slots[pos]);
    return SLOT_POSITIONS.find((pos) => this.isSlotOpen(pos) && !isTaken(pos)) ?? -1;
  }

  /** It is on its way into a slot, or out of its own. */
  isMoving(id: number) {
    return RPCReq.pendingBodies(this.settings.place).some((asked) =>
      [asked.id, this.slots[asked.pos]?.id].includes(id),
    );
  }

  /** An `id` of 0 empties the slot; the callback then hears what was there. */
  place(id: number, pos: number, onDone?: (change: SlotChange) => void) {
    const answered = ({ id, pos }: Records["SquadEntry"]) => {
      const change = { id: id || (this.slots[pos]?.id ?? 0), pos, isEquip: id !== 0 };
      if (change.isEquip) this.slots[pos] = { id, pos };
      else delete this.slots[pos];
      onDone?.(change);
      Dispatcher.dispatchEvent(this.settings.changed);
      this.RedCheck();
    };
    // A slot that was on its way to be free lights the dot, but the line may swallow the request.
    RPCReq.sendConcurrently(this.settings.place, { id, pos }, answered, () => this.RedCheck());
  }

  /** Fills the open slots anew from the head of a ranking, unless its first five are placed already. */
  protected placeBest(best: readonly { id: number }[], onDone?: () => void) {
    if (SLOT_POSITIONS.every((rank) => best[rank] && this.positionOf(best[rank].id) !== undefined)) return;
    const open = SLOT_POSITIONS.filter((pos) => this.isSlotOpen(pos));
    if (!this.plan) this.keepPlan({ id: this.planId, squads: {} });
    // A slot is bare only once the server has said so: the requests may get lost with their line.
    for (const pos of open)
      RPCReq.sendConcurrently(this.settings.place, { id: 0, pos }, () => delete this.slots[pos]);
    let pending = Math.min(open.length, best.length);
    // A refusal counts too: screen and battle must hear of the slots that have changed.
    const answered = () => {
      if (--pending === 0) {
        onDone?.();
        Dispatcher.dispatchEvent(this.settings.changed);
      }
      this.RedCheck();
      return true;
    };
    const placed = ({ id, pos }: Records["SquadEntry"]) => {
      this.slots[pos] = { id, pos };
      answered();
    };
    for (const [rank, pos] of open.slice(0, pending).entries())
      RPCReq.sendConcurrently(this.settings.place, { id: best[rank].id, pos }, placed, answered);
  }

  // Plans

  get plans(): Readonly<Record<number, RosterPlan | undefined>> {
    return this.allPlans;
  }

  get plan() {
    return this.allPlans[this.planId];
  }

  createMissingPlans() {
    for (const id of PLAN_IDS)
      if (!this.allPlans[id]) this.sendPlan(NEW_PLAN, { id, name: planName({ id }), squads: {} });
  }

  usePlan(id: number, onUsed?: () => void) {
    RPCReq.sendQueued(this.settings.usePlan, { id }, () => {
      this.planId = id;
      this.takeUpPlan();
      this.RedCheck();
      onUsed?.();
      Dispatcher.dispatchEvent(this.settings.changed);
    });
  }

  /** An update replaces the whole plan, so all of it is sent; and nothing changes here before the server has agreed. */
  changePlan(id: number, change: Pick<SquadRecord, "name" | "skillDelay">, onChanged: () => void) {
    this.sendPlan(id, { ...this.planToCome(id), ...change }, () => {
      onChanged();
      Dispatcher.dispatchEvent(this.settings.changed);
    });
  }

  /** As the server will have it once it has answered. */
  private planToCome(planId: number): RosterPlan {
    const update = RPCReq.pendingBodies(this.settings.updatePlan).findLast(
      ({ squads }) => squads.id === planId,
    );
    const plan = { id: planId, ...this.allPlans[planId], ...update?.squads };
    const squads = { ...plan.squads };
    const moves = planId === this.planId ? RPCReq.pendingBodies(this.settings.place) : [];
    for (const { id, pos } of moves)
      if (id) squads[pos] = { id, pos };
      else delete squads[pos];
    return { ...plan, squads };
  }

  protected takeUpPlan() {
    this.slots = this.plan?.squads ?? {};
  }

  private sendPlan(oldId: number, plan: SquadRecord, onKept?: () => void) {
    RPCReq.sendConcurrently(this.settings.updatePlan, { oldId, squads: plan }, ({ squads }) => {
      this.keepPlan(squads);
      onKept?.();
    });
  }

  private keepPlan(plan: SquadRecord) {
    this.allPlans[plan.id] = { ...plan, squads: plan.squads ?? {} };
    if (plan.id === this.planId) this.takeUpPlan();
  }
}
