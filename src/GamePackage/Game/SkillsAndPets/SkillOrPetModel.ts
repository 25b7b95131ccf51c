import { BaseModel, Dispatcher } from "#core";
import { runOutsideTap } from "#engine";
import { RPCReq } from "#net";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { RedUpdateManager } from "../Manager/RedUpdateManager";
import { NEW_PLAN, planName, type SquadRecord } from "../Types/SquadRecord";
import { ModuleUtil } from "../Utils/ModuleUtil";

/** `itemId` is the item code of the fragments. */
export interface RosterRow {
  id: number;
  itemId: number;
  quality: number;
  sort: number;
  /** If missing, only the table of levels limits the level. */
  maxLevel?: number;
}

export interface LevelRecord {
  id: number;
  level: number;
}

export interface LevelChange extends LevelRecord {
  oldLevel: number;
}

export interface SlotChange {
  id: number;
  pos: number;
  isEquip: boolean;
}

/** For owning a skill or pet. */
export type AttributeBonus = [attribute: number, value: number];

export type PlanSlots = SquadRecord["squads"] & {};
export type RosterPlan = SquadRecord & { squads: PlanSlots };

export const PLAN_IDS = [1, 2, 3] as const;
export const SLOT_POSITIONS = [0, 1, 2, 3, 4];

export interface RosterSettings {
  /** Each slot is a module of its own, with consecutive ids. */
  firstSlotModule: number;
  place: "Skill_SkillEquip" | "Pet_EquipPet";
  usePlan: "Skill_SkillSquadEquip" | "Pet_PetSquadEquip";
  updatePlan: "Skill_UpdateSkillSquad" | "Pet_UpdatePetSquad";
  /** Raised when slots or loadouts have changed. */
  changed: "Battle_Change_Skill" | "Battle_Change_Pet";
  levelsChanged: "Battle_Change_SkillUp" | "Battle_Change_PetLvUp";
}

/** Skills and pets are upgraded with their fragments, and have three loadouts of up to five for battle. */
export abstract class SkillOrPetModel<Row extends RosterRow = RosterRow> extends BaseModel {
  /** Of the current loadout. */
  planId = 1;
  /** The same object as in the current loadout. */
  slots: PlanSlots = {};
  protected records: Record<number, LevelRecord | undefined> = {};
  protected allPlans: Record<number, RosterPlan | undefined> = {};
  protected abstract readonly settings: RosterSettings;

  /** By id. */
  abstract get rows(): Record<number, Row>;
  /** Fragments for the next level; undefined at the end of the table of levels. */
  abstract costAt(level: number): number | undefined;
  abstract reqLevelUp(id: number, onRaised?: (record: LevelRecord) => void): void;
  /** Upgrades all that can be upgraded. `raised` is ordered by id. */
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
    this.useSlotsOfPlan();
  }

  loginPlayerDataFinish() {
    this.RedCheck();
  }

  // Owned ones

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

  nextCost({ maxLevel = Number.POSITIVE_INFINITY }: RosterRow, level: number) {
    return level < maxLevel ? this.costAt(level) : undefined;
  }

  canLevelUp(row: RosterRow, level: number) {
    const cost = this.nextCost(row, level);
    return cost !== undefined && this.fragmentsOf(row) >= cost;
  }

  protected get canLevelUpAny() {
    return this.owned.some((row) => this.canLevelUp(row, row.level));
  }

  /** All bonuses are for the same attribute. */
  protected sumOf(bonusOf: (id: number, level: number) => AttributeBonus): AttributeBonus {
    const [attribute] = bonusOf(Object.values(this.rows)[0].id, 1);
    const counted = this.owned.filter(({ level }) => level > 0);
    return [attribute, counted.reduce((sum, { id, level }) => sum + bonusOf(id, level)[1], 0)];
  }

  /** Handles the reply to `reqLevelUp`. */
  protected takeLevel(record: LevelRecord | undefined, onRaised?: (record: LevelRecord) => void) {
    if (!record) return;
    this.records[record.id] = record;
    onRaised?.(record);
    this.notifyLevelsChanged();
  }

  protected takeLevels(
    newLevels: Record<number, LevelRecord> | undefined,
    onRaised?: (raised: LevelChange[]) => void,
  ) {
    if (!newLevels) return;
    const raised = Object.values(newLevels).flatMap(({ id, level }) => {
      const record = this.records[id];
      if (!record) return [];
      const oldLevel = record.level;
      record.level = level;
      return [{ id, level, oldLevel }];
    });
    onRaised?.(raised);
    this.notifyLevelsChanged();
  }

  private notifyLevelsChanged() {
    this.RedCheck();
    Dispatcher.dispatchEvent(this.settings.levelsChanged);
  }

  // Slots of the current loadout

  slotModule(pos: number) {
    return this.settings.firstSlotModule + pos;
  }

  isSlotOpen(pos: number) {
    return ModuleUtil.isOpen(this.slotModule(pos));
  }

  positionOf(id: number) {
    return Object.values(this.slots).find((entry) => entry.id === id)?.pos;
  }

  /** -1 if no slot is free. Pending requests count as if they had succeeded. */
  get freePosition() {
    const pending = new Map(RPCReq.pendingBodies(this.settings.place).map(({ id, pos }) => [pos, id]));
    const isTaken = (pos: number) => Boolean(pending.get(pos) ?? this.slots[pos]);
    return SLOT_POSITIONS.find((pos) => this.isSlotOpen(pos) && !isTaken(pos)) ?? -1;
  }

  /** A pending request equips or removes it. */
  isMoving(id: number) {
    return RPCReq.pendingBodies(this.settings.place).some((request) =>
      [request.id, this.slots[request.pos]?.id].includes(id),
    );
  }

  /** Id 0 empties the slot; `onDone` then gets the id that was removed. */
  place(id: number, pos: number, onDone?: (change: SlotChange) => void) {
    const onReply = ({ id, pos }: Records["SquadEntry"]) => {
      // The server has created the loadout if it was missing.
      if (!this.plan) this.keepPlan({ id: this.planId, squads: {} });
      const change = { id: id || (this.slots[pos]?.id ?? 0), pos, isEquip: id !== 0 };
      if (change.isEquip) this.slots[pos] = { id, pos };
      else delete this.slots[pos];
      onDone?.(change);
      Dispatcher.dispatchEvent(this.settings.changed);
      this.RedCheck();
    };
    // The red dot counts pending requests as done, so it must be checked again if this one fails.
    RPCReq.sendConcurrently(this.settings.place, { id, pos }, onReply, () => this.RedCheck());
  }

  /** In all unlocked slots, unless the best five are equipped already. */
  protected placeBest(best: readonly { id: number }[], onDone?: () => void) {
    if (SLOT_POSITIONS.every((rank) => best[rank] && this.positionOf(best[rank].id) !== undefined)) return;
    const open = SLOT_POSITIONS.filter((pos) => this.isSlotOpen(pos));
    if (!this.plan) this.keepPlan({ id: this.planId, squads: {} });
    // Empty each slot only when the server has confirmed it, as a request may be lost with the connection.
    for (const pos of open)
      RPCReq.sendConcurrently(this.settings.place, { id: 0, pos }, () => delete this.slots[pos]);
    let pending = Math.min(open.length, best.length);
    // Also called if a slot wasn't filled.
    const onReply = () => {
      if (--pending === 0) {
        onDone?.();
        Dispatcher.dispatchEvent(this.settings.changed);
      }
      this.RedCheck();
    };
    const onPlaced = ({ id, pos }: Records["SquadEntry"]) => {
      this.slots[pos] = { id, pos };
      onReply();
    };
    for (const [rank, pos] of open.slice(0, pending).entries())
      RPCReq.sendConcurrently(this.settings.place, { id: best[rank].id, pos }, onPlaced, onReply);
  }

  // Loadouts

  get plans(): Readonly<Record<number, RosterPlan | undefined>> {
    return this.allPlans;
  }

  get plan() {
    return this.allPlans[this.planId];
  }

  /** Sent outside the tap that opens the window, so that a lost request is repeated by itself. */
  createMissingPlans() {
    for (const id of PLAN_IDS)
      if (!this.allPlans[id] && !this.pendingUpdate(id))
        runOutsideTap(() => this.sendPlan(NEW_PLAN, { id, name: planName({ id }), squads: {} }));
  }

  usePlan(id: number, onUsed?: () => void) {
    RPCReq.sendQueued(this.settings.usePlan, { id }, () => {
      this.planId = id;
      this.useSlotsOfPlan();
      this.RedCheck();
      onUsed?.();
      Dispatcher.dispatchEvent(this.settings.changed);
    });
  }

  /** Sends the whole loadout, as the server requires. */
  changePlan(id: number, change: Pick<SquadRecord, "name" | "skillDelay">, onChanged: () => void) {
    this.sendPlan(id, { ...this.predictedPlan(id), ...change }, () => {
      onChanged();
      Dispatcher.dispatchEvent(this.settings.changed);
    });
  }

  /** As it will be when the server has handled the pending requests. */
  private predictedPlan(planId: number): RosterPlan {
    const plan = { id: planId, ...this.allPlans[planId], ...this.pendingUpdate(planId) };
    const squads = { ...plan.squads };
    const moves = planId === this.planId ? RPCReq.pendingBodies(this.settings.place) : [];
    for (const { id, pos } of moves)
      if (id) squads[pos] = { id, pos };
      else delete squads[pos];
    return { ...plan, squads };
  }

  private pendingUpdate(planId: number) {
    return RPCReq.pendingBodies(this.settings.updatePlan).findLast(({ squads }) => squads.id === planId)
      ?.squads;
  }

  protected useSlotsOfPlan() {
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
    if (plan.id === this.planId) this.useSlotsOfPlan();
  }
}
