/*
 * Keeps the player's treasures, their loadouts and the set now in effect, and sends the requests
 * that change them. Login data fills the fields first and takes effect in a second step; after
 * that, replies and pushes update them. Changes to the set in effect go through `wear`, which
 * announces them to the fight and refreshes the red dots. Costs come from the config tables, and
 * the checks for raising and editing also take pending requests into account, so that quick
 * actions don't work from outdated data.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  mergeEntries,
  NEW_PLAN,
  PathConfiger,
  RedManager,
  type SquadRecord,
  type WornItem,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    CollectionModel: CollectionModel;
  }
}

export type Treasure = Tables["t_CollectionSkill"];
export type OwnedTreasure = Records["CollectionRecord"];
/** The treasures in a loadout. Their position is the number of their main type, such as weapons or charms. */
type Slots = Record<number, Records["SquadEntry"]>;

export const MAIN_TYPES = [1, 2, 3, 4, 5, 6] as const;
/** The loadout in which a newly found treasure is put into a free slot. */
const FIRST_PLAN = 1;

/** All treasures give attribute bonuses; those in the current loadout also have effects in fights. */
export class CollectionModel extends BaseModel {
  /**
   * By treasure id. A treasure that isn't in here isn't owned and counts as level 0.
   */
  collectData: Record<number, OwnedTreasure> = {};
  /**
   * The slots that are in effect now. It can be the same object as the current loadout's `squads`,
   * so replace it through `wear` rather than changing it in place.
   */
  collectEquip: Slots = {};
  collectionSquads: Record<number, SquadRecord | undefined> = {};
  currentSquadId = 0;

  get collectConfig() {
    return DynamicConfigData.t_CollectionSkill;
  }

  /**
   * Groups the owned treasures by main type. It is rebuilt on each read, and a type without owned
   * treasures has no key.
   */
  get mainTypeConfig() {
    const types: Partial<Record<number, OwnedTreasure[]>> = {};
    for (const one of this.owned) (types[this.collectConfig[one.id].MainType] ??= []).push(one);
    return types;
  }

  private get owned() {
    return Object.values(this.collectData);
  }

  loginPlayerDataShare({ collection }: Records["PlayerBaseData"]) {
    this.collectData = collection?.collectionData ?? {};
    this.collectionSquads = collection?.collectionSquads ?? {};
    this.currentSquadId = collection?.currentSquadId ?? 0;
    this.collectEquip = collection?.collectionEquip ?? {};
  }

  /**
   * Separate from storing the data, because `wear` notifies others and checks red dots, which read
   * other models too.
   */
  loginPlayerDataFinish() {
    this.wear(this.collectEquip);
  }

  Collect_ActivateCollect(_event: string, { collect }: Pushes["Collect_ActivateCollect"]) {
    this.collectData[collect.id] = collect;
    Dispatcher.dispatchEvent("Collection_updateCell");
    this.RedCheck();
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (changed[MoneyType.Spade]) this.RedCheck();
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.Collection.id) this.RedCheck();
  }

  getCurCollectNum() {
    return this.owned.length;
  }

  getCanGetNum() {
    return Object.keys(DynamicConfigData.t_CollectionWeight).length;
  }

  getCollectLevel(id: number) {
    return this.collectData[id]?.level ?? 0;
  }

  getAllCollectTotalLevel() {
    return this.owned.reduce((sum, { level }) => sum + level, 0);
  }

  ofMainType(mainType: number): Treasure[] {
    return Object.values(this.collectConfig).filter(({ MainType }) => MainType === mainType);
  }

  /**
   * Searches by the entry's own `pos`, not by its key. A loadout that doesn't exist and an empty
   * position both give null.
   */
  getItemByPos(planId: number, position: number) {
    return (
      Object.values(this.collectionSquads[planId]?.squads ?? {}).find(({ pos }) => pos === position) ?? null
    );
  }

  /**
   * The entry with the highest position, or undefined for an empty set. Sorting is harmless to the
   * set, as Object.values makes a new array.
   */
  getMaxCollect(set = this.collectEquip) {
    return Object.values(set)
      .sort((a, b) => a.pos - b.pos)
      .at(-1);
  }

  /** The slot beside the player's equipment shows it for the whole loadout. */
  lastWorn(set?: Records["PlayerPanelData"]["collectionEquip"]): WornItem | undefined {
    const entry = this.getMaxCollect(set);
    const row = entry && this.collectConfig[entry.id];
    return row && { itemId: row.itemId, frame: PathConfiger.getEquipItemFrame(row.MainType + 1) };
  }

  getAllCollectSkillId() {
    return Object.values(this.collectEquip).map(
      ({ id }) => [this.collectConfig[id].skill, this.getCollectLevel(id)] as const,
    );
  }

  /** Attribute, value, attribute, value, … */
  getAllCollectioEffect() {
    const { t_CollectionUpdata } = DynamicConfigData;
    const rows = this.owned.map(
      ({ id, level }) => t_CollectionUpdata[this.collectConfig[id].MainType][level],
    );
    // The first row supplies the attribute ids, and values are added by index, so all rows must
    // list the same attributes in the same order. Two treasures with 300 and 500 at index 0 give
    // 800; without treasures the sums are 0.
    return t_CollectionUpdata[1][1].ownAtt.flatMap(({ id }, i) => [
      id,
      rows.reduce((sum, { ownAtt }) => sum + ownAtt[i].value, 0),
    ]);
  }

  /** Of the next treasure; undefined once all are found. */
  get findCost() {
    // The price depends on how many treasures are owned: with 3 found, row 4 is read.
    return DynamicConfigData.t_CollectionWeight[this.getCurCollectNum() + 1]?.cost.at(0);
  }

  /** Of the next level; undefined at the maximum level. */
  levelCost(mainType: number, level: number) {
    return DynamicConfigData.t_CollectionUpdata[mainType]?.[level]?.cost.at(0);
  }

  /**
   * Whether there is another level that can be paid for, in addition to those already requested: a held button doesn't
   * wait for replies.
   */
  canRaise({ id, MainType, maxLevel }: Treasure) {
    // Requests for other treasures are left out here, so their cost isn't part of this check.
    const pendingCount = RPCReq.pendingBodies("Collection_LevelUp").filter(
      (earlier) => earlier.id === id,
    ).length;
    const level = this.getCollectLevel(id);
    // At level 5 with two requests pending, this collects the costs of levels 5, 6 and 7. The
    // player must be able to pay all three, as the pending ones are not yet deducted. A level
    // without a cost adds nothing.
    const costs = Array.from(
      { length: pendingCount + 1 },
      (_, i) => this.levelCost(MainType, level + i) ?? [],
    );
    return level + pendingCount < maxLevel && ModelManager.PlayerModel.canPay(mergeEntries(costs.flat()));
  }

  reqGetCollect(onFound?: (found: OwnedTreasure) => void) {
    RPCReq.sendOrder("Collection_getCollection", {}, ({ collection, pos }) => {
      if (!collection) return;
      this.collectData[collection.id] = collection;
      // Without a position the treasure is merely owned. With one, it goes into the first loadout
      // and into the slots in effect, and the spreads keep the other slots.
      if (pos) {
        const slot = { [pos]: { id: collection.id, pos } };
        const plan = this.collectionSquads[FIRST_PLAN] ?? { id: FIRST_PLAN };
        this.collectionSquads[FIRST_PLAN] = { ...plan, squads: { ...plan.squads, ...slot } };
        this.wear({ ...this.collectEquip, ...slot });
      }
      this.RedCheck();
      Dispatcher.dispatchEvent("Battle_Get_Collection");
      // Called last, so the callback already sees the new treasure in the model.
      onFound?.(collection);
    });
  }

  reqLevelUp(id: number, onRaised?: (reply: Requests["Collection_LevelUp"]["reply"]) => void) {
    RPCReq.send("Collection_LevelUp", { id }, (reply) => {
      if (!reply.collection) return;
      this.collectData[reply.collection.id] = reply.collection;
      // Runs after the new level is stored but before the event and the red dots.
      onRaised?.(reply);
      Dispatcher.dispatchEvent("Battle_Up_Collection");
      this.RedCheck();
    });
  }

  ReplaceCollectionSquad(planId: number, onSwitched?: () => void) {
    // The loadout is switched when the reply arrives, and to the id in the reply. If that loadout
    // isn't known yet, an empty one is created, which clears the slots in effect.
    RPCReq.sendQueued("Collection_CollectionSquadEquip", { id: planId }, ({ currentSquadId: id }) => {
      this.currentSquadId = id;
      this.wear((this.collectionSquads[id] ??= { id, squads: {} }).squads);
      Dispatcher.dispatchEvent("Collection_updateCell");
      onSwitched?.();
    });
  }

  updateCollectionSquad(
    oldId: number,
    plan: SquadRecord,
    onStored?: (reply: { squads: SquadRecord }) => void,
  ) {
    RPCReq.sendConcurrently("Collection_UpdateCollectionSquad", { oldId, squads: plan }, (reply) => {
      const { squads: stored } = reply;
      // Stored under the id from the reply, because a new loadout is sent with NEW_PLAN as its id.
      // Editing a loadout that isn't current leaves the fight untouched.
      this.collectionSquads[stored.id] = stored;
      if (stored.id === this.currentSquadId) this.wear(stored.squads);
      onStored?.(reply);
    });
  }

  /**
   * With `id` 0 it only renames the loadout; otherwise `name` only applies to a loadout that has no name yet. The
   * request also includes the changes of earlier requests that are still pending.
   */
  reqCollectEquip(planId: number, name: string, id: number, pos: number, onStored?: () => void) {
    // The latest pending request for this loadout already contains the earlier ones' changes, so
    // it is preferred to the stored state. Otherwise a second quick edit would undo the first.
    const pending = RPCReq.pendingBodies("Collection_UpdateCollectionSquad").findLast(
      ({ oldId }) => oldId === planId,
    );
    const stored = pending?.squads ?? this.collectionSquads[planId];
    const oldId = stored ? planId : NEW_PLAN;
    // Adding treasure 602 at position 6 to a loadout with position 2 filled sends both slots. With
    // `id` 0 the last spread adds nothing, and the slots are sent unchanged.
    const squads = { ...stored?.squads, ...(id > 0 && { [pos]: { id, pos } }) };
    const isKept = id > 0 && stored?.name;
    this.updateCollectionSquad(oldId, { id: oldId, name: isKept || name, squads }, onStored);
  }

  /**
   * A loadout without slots arrives as undefined and empties the set, so effects of the previous
   * loadout don't linger.
   */
  private wear(slots: Slots = {}) {
    this.collectEquip = slots;
    Dispatcher.dispatchEvent("Battle_Change_Collection");
    this.RedCheck();
  }

  RedCheck() {
    // While the module is closed the dots keep their state; `module_open` runs the check again.
    if (!ModuleUtil.isOpen(ModuleId.Collection.id)) return;
    const { PlayerModel } = ModelManager;
    for (const pos of MAIN_TYPES) {
      const worn = this.getItemByPos(this.currentSquadId, pos);
      // An empty position gives no cost, nor does a treasure at its maximum level, so the dot of
      // that type is turned off.
      const cost = worn && this.levelCost(pos, this.getCollectLevel(worn.id));
      const hasMore = !!cost && Number(PlayerModel.getMoneyByType(cost.code)) > cost.amount;
      RedManager.updateValue(`M_Collection_Enhance${pos}`, hasMore);
    }
    const { findCost } = this;
    RedManager.updateValue("M_Collection_Find", !!findCost && PlayerModel.canPay([findCost]));
  }
}
