/*
 * Joins three sources into one record per spirit: the bag's items, the levels by uid and the
 * slots. resetDic rebuilds the records from the bag, while resetLvInfo and resetPosInfo apply
 * newer server data to the records already there. Answers to requests change the stored data
 * first, then refresh what is derived from it, and then announce the change to the views. Records
 * must exist before the slots are read, because slots with unknown spirits are dropped. The lists
 * start from the uids grouped by quality and skip those without a record.
 */
import { Dispatcher } from "#core";
import {
  BagType,
  DynamicConfigData,
  type ItemBase,
  type ItemData,
  ItemType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  mergeEntries,
  RedManager,
  type WornItem,
} from "#game";
import { RPCReq } from "#net";
import { ALL_TAGS, byQuality, SpiritTables } from "./SpiritTables";

declare global {
  interface Models {
    WarriorSpiritModel: WarriorSpiritModel;
  }
}

export interface WarriorSpiritRecord {
  uid: string;
  /** The type, which is also the item code. */
  id: number;
  lv: number;
  quality: number;
  tag: readonly number[];
  bagData?: ItemData;
}

type Slots = Record<number, Records["SpiritSlot"]>;

/** Combines the items in the bag with the levels and slots sent by the server. */
export class WarriorSpiritModel extends SpiritTables {
  /**
   * By uid. A spirit without an entry has level 1.
   */
  private levels: Record<string, Records["SpiritLevel"]> = {};
  /**
   * The slots as received. The two position maps below are derived from it by resetPosInfo.
   */
  warriorSpiritEquip: Slots = {};
  private readonly allCellData = new Map<string, WarriorSpiritRecord>();
  private readonly choseCellData = new Map<string, ItemBase>();
  /**
   * Quality to uids. It is rebuilt by resetDic alone, so it may still name spirits that were
   * broken down since.
   */
  private qualityUidDic = new Map<number, string[]>();
  /**
   * Uid to slot. The next map is the reverse, and both are replaced together.
   */
  private posUidCellData = new Map<string, number>();
  private posPosCellData = new Map<number, string>();

  // Data from the server

  loginPlayerDataShare({ warriorSpirit = {} }: Records["PlayerBaseData"]) {
    // Stores the data without building records; loginPlayerDataFinish does that.
    this.take(warriorSpirit);
  }

  loginPlayerDataFinish() {
    this.resetDic();
    this.announce();
  }

  pack_WarriorSpirit_change() {
    if (!ModuleUtil.isOpen(ModuleId.WarriorSpirit.id)) return;
    this.resetDic();
    this.redCheck();
  }

  /** Loads the spirits that the player got before the feature was unlocked. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.WarriorSpirit.id) this.pack_WarriorSpirit_change();
  }

  /** Winning chapters unlocks slots. */
  chapter_id_changed() {
    this.redCheck();
  }

  private take({ warriorSpiritData, warriorSpiritEquip }: Records["WarriorSpiritInfo"]) {
    // A part missing from the message leaves the stored one unchanged.
    this.levels = warriorSpiritData ?? this.levels;
    this.warriorSpiritEquip = warriorSpiritEquip ?? this.warriorSpiritEquip;
  }

  private resetDic() {
    this.allCellData.clear();
    this.choseCellData.clear();
    for (const item of ModelManager.PackModel.getPackByType(BagType.WarriorSpirit).getPackItems().values()) {
      // Choice boxes may be stacked, and stacks have no uuid.
      const uid = item.getUuid() ?? `${item.getItemId()}`;
      if (item.getType() === ItemType.ChoiceBox) this.choseCellData.set(uid, item);
      // A spirit whose type has no configuration gives undefined and gets no record.
      const record = item.getType() === ItemType.WarriorSpirit && this.initCellInfoWithId(item.getItemCode());
      if (record) this.allCellData.set(uid, { ...record, uid, lv: this.getLv(uid), bagData: item.getData() });
    }
    this.qualityUidDic = byQuality([...this.allCellData.values()], ({ uid }) => uid);
    // Needs the filled allCellData, and must precede the event so that listeners find the new
    // slots.
    this.resetPosInfo();
    Dispatcher.dispatchEvent("WarriorSpirit_updateCell");
  }

  initCellInfoWithId(id: number): WarriorSpiritRecord | undefined {
    const type = this.getWarriorconfigInfo(id);
    // A template with an empty uid and level 0; callers put in their own values.
    return type && { uid: "", id, lv: 0, quality: type.quality, tag: type.tag };
  }

  private resetLvInfo() {
    // Changes the records in place, so whoever holds one sees the new level.
    for (const record of this.allCellData.values()) record.lv = this.getLv(record.uid);
  }

  private resetPosInfo() {
    const slots = Object.values(this.warriorSpiritEquip).filter(({ uuid, pos }) => {
      // Slot 0 is refused because 0 stands for "no slot" in the searches below.
      const isKnown = this.allCellData.has(uuid) && pos !== 0;
      if (!isKnown) console.warn(`slot ${pos} holds the unknown spirit ${uuid}`);
      return isKnown;
    });
    this.posUidCellData = new Map(slots.map(({ uuid, pos }) => [uuid, pos]));
    this.posPosCellData = new Map(slots.map(({ uuid, pos }) => [pos, uuid]));
  }

  private announce(
    event?: "WarriorSpirit_LevelUp" | "WarriorSpirit_EquipPosUpdatate" | "WarriorSpirit_Resolve",
  ) {
    // Red dots are updated before the listeners run, and the specific event goes out before the
    // general one.
    this.redCheck();
    if (event) Dispatcher.dispatchEvent(event);
    Dispatcher.dispatchEvent("WarriorSpirit_update");
  }

  redCheck() {
    // Closed slots are not visited.
    for (const pos of this.getOpenlist())
      RedManager.updateValue(`M_Set_${pos}`, this.getPosOpenTag(pos).isRed);
  }

  // Requests

  reqGetInfo() {
    RPCReq.sendQuery("WarriorSpirit_GetInfo", {}, (reply) => {
      this.take(reply);
      this.resetLvInfo();
      this.resetPosInfo();
      this.announce();
    });
  }

  reqLv({ uid }: WarriorSpiritRecord) {
    RPCReq.sendOrder("WarriorSpirit_LevelUp", { uuid: uid }, ({ warriorSpirit }) => {
      // The answer carries one spirit's level, so the other entries stay.
      if (warriorSpirit?.uuid) this.levels[warriorSpirit.uuid] = warriorSpirit;
      this.resetLvInfo();
      this.announce("WarriorSpirit_LevelUp");
    });
  }

  /** Returns false if there is no slot for the spirit. */
  reqUp(record: WarriorSpiritRecord) {
    const pos = this.getUpEquipPos(record);
    // The request's body also reserves the slot: getUpEquipPos counts pending ones as taken.
    if (pos)
      RPCReq.sendConcurrently("WarriorSpirit_EquipWarriorSpirit", { uuid: record.uid, pos }, (reply) =>
        this.takeSlots(reply),
      );
    // True means that a request was sent, not that the server has accepted it.
    return pos !== 0;
  }

  reqDown({ uid }: WarriorSpiritRecord) {
    const pos = this.posUidCellData.get(uid);
    if (pos)
      RPCReq.sendConcurrently("WarriorSpirit_TakeOffWarriorSpirit", { pos }, (reply) =>
        this.takeSlots(reply),
      );
  }

  private takeSlots({ warriorSpiritEquip }: { warriorSpiritEquip?: Slots }) {
    // The answer replaces the whole table of slots, not a single entry.
    this.warriorSpiritEquip = warriorSpiritEquip ?? this.warriorSpiritEquip;
    this.resetPosInfo();
    this.announce("WarriorSpirit_EquipPosUpdatate");
  }

  reqResolve(uids: string[]) {
    if (uids.length === 0) return;
    RPCReq.sendOrder("WarriorSpirit_WarriorSpiritResolve", { uuids: uids }, ({ uuids = [] }) => {
      // Removes the spirits named in the answer, which need not be all that were asked for.
      for (const uid of uuids) {
        delete this.levels[uid];
        this.allCellData.delete(uid);
      }
      this.announce("WarriorSpirit_Resolve");
    });
  }

  reqReset({ uid }: WarriorSpiritRecord) {
    RPCReq.sendOrder("WarriorSpirit_WarriorSpiritReset", { uuids: [uid] }, ({ uuids = [] }) => {
      // Without its entry a spirit falls back to level 1 in getLv.
      for (const reset of uuids) delete this.levels[reset];
      this.resetLvInfo();
      this.announce();
    });
  }

  // Single spirits

  getCellData(uid = "") {
    return this.allCellData.get(uid);
  }

  getChoseCellData(uid: string) {
    return this.choseCellData.get(uid);
  }

  getLv(uid: string) {
    return this.levels[uid]?.level ?? 1;
  }

  recordsOf(uids: Iterable<string>) {
    // Keeps the order and leaves out uids without a record, which makes outdated lists harmless
    // here.
    return [...uids].flatMap((uid) => this.getCellData(uid) ?? []);
  }

  // Lists

  getAllCellQualityList() {
    return [...this.qualityUidDic.keys()];
  }

  getAllCellQualityUidList(quality: number): readonly string[] {
    return this.qualityUidDic.get(quality) ?? [];
  }

  sortLvUidList(uids: readonly string[]) {
    // The higher level goes first, and at equal levels the higher id. Level 3 with id 5, level 3
    // with id 9 and level 4 with id 1 come out as ids 1, 9, 5.
    return this.recordsOf(uids)
      .sort((a, b) => b.lv - a.lv || b.id - a.id)
      .map(({ uid }) => uid);
  }

  /** Best first. `qualities` must be in ascending order. */
  private listed(withInlaid: boolean, qualities: readonly number[] = this.getAllCellQualityList()) {
    // Qualities 3 and 5 give the spirits of 5 first. toReversed makes a copy, so the caller's
    // array keeps its order.
    const uids = qualities
      .toReversed()
      .flatMap((quality) => this.sortLvUidList(this.getAllCellQualityUidList(quality)));
    return this.recordsOf(uids).filter((record) => withInlaid || !this.getCellInfoIsUp(record));
  }

  getAllCellUidList(withInlaid: boolean, qualities?: readonly number[]) {
    return this.listed(withInlaid, qualities).map(({ uid }) => uid);
  }

  getTagUidList(tag: number, withInlaid: boolean, qualities?: readonly number[]) {
    return this.listed(withInlaid, qualities).flatMap((record) =>
      record.tag.includes(tag) ? record.uid : [],
    );
  }

  /** Spirits that aren't in a slot. */
  getConditionUidList(highest = 0) {
    // With a highest quality of 4, spirits of 3 and 4 stay and those of 5 go.
    return this.listed(false).flatMap(({ uid, quality }) => (quality <= highest ? uid : []));
  }

  getAllCellAndChoseUidList() {
    // Boxes come before the spirits.
    return [...this.choseCellData.keys(), ...this.getAllCellUidList(true)];
  }

  // Slots

  getPosData(pos: number) {
    return this.getCellData(this.posPosCellData.get(pos));
  }

  getCellInfoIsUp({ uid }: WarriorSpiritRecord) {
    return this.posUidCellData.has(uid);
  }

  private get inlaid() {
    return this.recordsOf(this.posPosCellData.values());
  }

  /** The slot of a worn spirit that can't be worn together with this type; 0 if there is none. */
  posCondition(id: number, skipped: number, slots = this.posPosCellData) {
    const keepsOut = (uid: string) =>
      this.getWarriorConditionList(this.getCellData(uid)?.id ?? 0).includes(id);
    // The skipped slot doesn't count, because its spirit would be replaced. With a rival in slot
    // 2, skipping 2 gives 0 and skipping 1 gives 2.
    return [...slots].find(([pos, uid]) => pos !== skipped && keepsOut(uid))?.[0] ?? 0;
  }

  getCellIsCanUp(record: WarriorSpiritRecord, pos: number) {
    return !this.getCellInfoIsUp(record) && this.posCondition(record.id, pos) === 0;
  }

  /** The slot of the worn spirit that this one must replace, otherwise the first empty one; 0 if there is none. */
  getUpEquipPos(record: WarriorSpiritRecord) {
    if (this.getCellInfoIsUp(record)) return 0;
    // A copy, because the pending requests added below are not yet facts. With slots 1 to 3 open,
    // slot 1 filled and slot 2 requested, a spirit without rivals gets slot 3.
    const taken = new Map(this.posPosCellData);
    for (const { pos, uuid } of RPCReq.pendingBodies("WarriorSpirit_EquipWarriorSpirit"))
      taken.set(pos, uuid);
    // A rival's slot wins over an empty one, since the two can't be worn together.
    return this.posCondition(record.id, 0, taken) || (this.getOpenlist().find((pos) => !taken.has(pos)) ?? 0);
  }

  /** `isRed`: whether a better spirit is available for the slot. `tag`: the filter that a tap on the slot selects. */
  getPosOpenTag(pos: number) {
    const current = this.getPosData(pos);
    // An empty slot counts as quality 0 and level 1, so a spirit of any higher quality improves
    // it.
    const { quality = 0, lv = 1 } = current ?? {};
    // Quality decides, and level counts when qualities are equal. Against quality 5 at level 10,
    // quality 6 at level 1 is better (1), and so is quality 5 at level 12 (0, then 2), but quality
    // 4 is not (-1). The list is best first, so the first match is the best.
    const better = this.listed(false).find(
      (record) => (record.quality - quality || record.lv - lv) > 0 && this.getCellIsCanUp(record, pos),
    );
    return { isRed: better !== undefined, tag: (better ?? current)?.tag[0] ?? ALL_TAGS };
  }

  /** The best spirit in the player's slots, or with `entries` in those of another player's profile. */
  getPosMaxPos(entries?: Record<number, { id: number; level: number }>) {
    const ofEntry = ({ id, level }: { id: number; level: number }) => {
      const record = this.initCellInfoWithId(id);
      return record ? { ...record, lv: level } : [];
    };
    let best: WarriorSpiritRecord | undefined;
    // At equal quality the earlier spirit stays.
    for (const record of entries ? Object.values(entries).flatMap(ofEntry) : this.inlaid)
      if (!best || (record.quality > best.quality && record.lv && best.lv)) best = record;
    return { quality: best?.quality ?? 0, itemId: best?.id ?? 0 };
  }

  /** As the small slots beside the equipment show it. */
  bestWorn(entries?: Records["PlayerPanelData"]["warriorSpiritEquip"]): WornItem | undefined {
    const { itemId } = this.getPosMaxPos(entries);
    return itemId ? { itemId } : undefined;
  }

  // Totals

  /**
   * Of all spirits in slots: the attributes' ids (`list`) under a heading (`nameList`), and their values (`attrDic`).
   */
  getPosAllAttr() {
    const attrDic: Record<number, number> = {};
    for (const { id, value } of this.inlaid.flatMap(({ id, lv }) => this.getLvAttrList(id, lv)))
      attrDic[id] = (attrDic[id] ?? 0) + value;
    // Attributes without info or with a total of 0 are not listed, though attrDic still holds
    // them.
    const shown = Object.keys(attrDic)
      .flatMap((id) => this.getAttrInfo(Number(id)) ?? [])
      .filter(({ att }) => attrDic[att])
      .sort((a, b) => a.sort - b.sort);
    return {
      list: [shown.map(({ att }) => att)],
      nameList: [DynamicConfigData.Desc.WarriorSpirit_str11],
      attrDic,
    };
  }

  getListDestroyReward(uids: Iterable<string>) {
    // Rewards depend on each spirit's level, and equal items from several spirits are merged.
    return mergeEntries(
      this.recordsOf(uids).flatMap(({ id, lv }) => this.getLevelInfo(id, lv)?.breakdownReward ?? []),
    );
  }
}
