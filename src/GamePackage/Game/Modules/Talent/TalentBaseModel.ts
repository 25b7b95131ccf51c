/*
 * Keeps the level of each talent and derives from the config tables which talents are full,
 * unlocked and affordable. Subclasses supply the tables, currencies, red dot keys and requests. A
 * successful raise or reset first changes `talentData`, then has the red dots checked, then
 * announces the change, and only then runs the caller's callback. Login data and changes of money
 * or modules lead to a red dot check alone.
 */
import { BaseModel } from "#core";
import {
  ModelManager,
  type ModuleEntry,
  ModuleUtil,
  type MoneyType,
  type RedKey,
  RedManager,
  RedUpdateManager,
  type ResEntry,
} from "#game";

/**
 * A row of the config. `type` is its tree, and `lock` lists the talents that must be full before
 * this one can be raised.
 */
export interface Talent {
  talentId: number;
  type: number;
  lock: readonly number[];
}

/** 1 is the basic one, 2 the advanced one. */
export type Tree = 1 | 2;
export const TREES = [1, 2] as const;

/** For the player's talents and the guild's. */
export abstract class TalentBaseModel extends BaseModel {
  /**
   * By talent id. A talent without a record counts as level 0.
   */
  talentData: Record<number, Records["TalentRecord"]> = {};
  private byId?: Map<number, Talent>;

  abstract readonly treeSettings: Record<Tree, { module: ModuleEntry; money: MoneyType }>;
  abstract readonly resetCost: readonly ResEntry[];
  /** By tree, floor and id. */
  protected abstract readonly trees: Readonly<Record<number, Record<number, Record<number, Talent>>>>;
  protected abstract readonly rows: Readonly<Record<number, Tables["t_TalentAttr"]>>;

  abstract treeKey(tree: number): RedKey;
  abstract talentKey(talent: Talent): RedKey;
  protected abstract requestLevelUp(
    id: number,
    onReply: (record: Records["TalentRecord"]) => void,
    onErr: () => boolean,
  ): void;
  protected abstract requestReset(tree: Tree, onReply: () => void): void;
  protected abstract dispatchChange(): void;

  setLoginTalentData(data?: TalentBaseModel["talentData"]) {
    // Without data the present records stay. An empty object, in contrast, replaces them.
    if (!data) return;
    this.talentData = data;
    this.redCheck();
  }

  /**
   * The record is stored before `onRaised` runs, so the callback already sees the new level.
   */
  reqLevelUp(id: number, onRaised: () => void) {
    const onReply = (record: Records["TalentRecord"]) => {
      this.updateTalent(id, record);
      onRaised();
    };
    // On a slow connection, quick taps may request more levels than exist or can be paid for. Don't show an error then.
    this.requestLevelUp(id, onReply, () => !this.getIsFullById(id) && this.isAffordable(id));
  }

  reqReset(tree: Tree, onReset: () => void) {
    this.requestReset(tree, () => {
      this.resetTalent(tree);
      onReset();
    });
  }

  updateTalent(id: number, record: Records["TalentRecord"]) {
    this.talentData[id] = record;
    this.redCheck();
    this.dispatchChange();
  }

  resetTalent(tree: Tree) {
    // The records stay and only their level changes, because the reply passes on no new ones.
    for (const record of this.recordsOf(tree)) record.level = 0;
    this.redCheck();
    this.dispatchChange();
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (TREES.some((tree) => changed[this.treeSettings[tree].money])) this.redCheck();
  }

  module_open(_event: string, id: number) {
    if (TREES.some((tree) => this.treeSettings[tree].module.id === id)) this.redCheck();
  }

  /** Sorted by id. The lowest floor comes first. */
  floorsOf(tree: Tree): Talent[][] {
    // JavaScript lists integer keys in ascending order, which yields the sorting by floor and by
    // id.
    return Object.values(this.trees[tree]).map((floor) => Object.values(floor));
  }

  getConfigById(id: number) {
    // Built on first use from both trees and then kept, so later lookups don't walk through the
    // tables.
    this.byId ??= new Map(
      TREES.flatMap((tree) => this.floorsOf(tree).flat()).map((row) => [row.talentId, row]),
    );
    return this.byId.get(id);
  }

  getAttrConfigById(id: number) {
    return this.rows[id];
  }

  getTalentLevelById(id: number) {
    return this.talentData[id]?.level ?? 0;
  }

  getIsFullById(id: number) {
    const row = this.getAttrConfigById(id);
    if (!row) console.log("config not found", id);
    // A talent without a config row never counts as full, so whatever it locks stays locked.
    return !!row && this.getTalentLevelById(id) >= row.levelMax;
  }

  getIsUnlockedById(id: number) {
    // An empty `lock` list means unlocked, since `every` is true for it. An unknown id means
    // locked.
    return !!this.getConfigById(id)?.lock.every((other) => this.getIsFullById(other));
  }

  canRise(id: number) {
    return this.getIsUnlockedById(id) && !this.getIsFullById(id);
  }

  private isAffordable(id: number) {
    return ModelManager.PlayerModel.canPay(this.getAttrConfigById(id).cost);
  }

  isNoActive(tree: Tree) {
    // Also true if the tree has no records at all.
    return this.recordsOf(tree).every(({ level }) => level === 0);
  }

  getLevelEffect(id: number, level: number) {
    const { initialAtt, levelAdd, levelMax } = this.getAttrConfigById(id);
    const [base] = initialAtt;
    // `initialAtt` is the value at level 1. With 100 there, 20 per level and 5 levels, level 3
    // gives 100 + 20 * 2 = 140. Level 6 is cut to 5 and gives 180, so callers may ask for the
    // level after the last.
    return { id: base.id, value: base.value + levelAdd[0].value * (Math.min(level, levelMax) - 1) };
  }

  isOpen(tree: Tree) {
    return ModuleUtil.isOpen(this.treeSettings[tree].module.id);
  }

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  private _redCheck() {
    for (const tree of TREES) {
      const isOpen = this.isOpen(tree);
      const talents = this.floorsOf(tree).flat();
      const lit = talents.filter(({ talentId: id }) => isOpen && this.canRise(id) && this.isAffordable(id));
      // Unlit talents are updated too, or their dots would stay on after a raise, a reset or a
      // loss of money.
      for (const talent of talents) RedManager.updateValue(this.talentKey(talent), lit.includes(talent));
      RedManager.updateValue(this.treeKey(tree), lit.length > 0);
    }
  }

  private recordsOf(tree: Tree) {
    // The tree is looked up in the config by the record's id. Records whose id is in neither tree
    // are left out.
    return Object.values(this.talentData).filter(({ id }) => this.getConfigById(id)?.type === tree);
  }
}
