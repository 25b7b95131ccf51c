import { BaseModel, Dispatcher, ViewManager } from "#core";
import {
  Alert,
  type BagType,
  DynamicConfigData,
  EQUIP_SLOTS,
  type GodEquipHole,
  holeOf,
  ModelManager,
  mergeEntries,
  RedManager,
  RollTips,
} from "#game";
import { RPCReq } from "#net";
import { estimatePower, exactPower } from "../Equip/powerEstimate";
import {
  bySlotOrder,
  countLike,
  lackForNext,
  mayWear,
  pieceCode,
  pieceQuality,
  pieceRow,
  pieceStage,
  pieceValues,
  slotName,
} from "./magicPieces";

declare global {
  interface Models {
    MagicEquipModel: MagicEquipModel;
  }
  interface RedDots {
    [slot: `M_MagicEquipItem${number}`]: true;
  }
}

/**
 * The ten slots of magic equipment. The pieces themselves are items in two bags (worn and unworn). The slots change
 * only when the server sends them.
 */
export class MagicEquipModel extends BaseModel {
  /** While the bags are loading after login, their changes don't update the red dots. */
  firstRedCheck = true;
  hasLoginData = false;
  private readonly wearEquip = new Map<number, GodEquipHole>();

  private get godEquipBag() {
    return ModelManager.PackModel.getGodEquipBag();
  }

  private get godEquipEquipedBag() {
    return ModelManager.PackModel.getGodEquipEquipedBag();
  }

  override init() {
    this.godEquipBag.isAdvised = (piece) => this.isAdvised(piece);
  }

  override excludebindMapFun() {
    return { getRed_canChange: true, getRed_AdcancedByType: true, getRed_StrengthenByType: true };
  }

  // Events

  loginPlayerDataShare({ godEquip }: Records["PlayerBaseData"]) {
    this.setLoginData(godEquip);
  }

  setLoginData(godEquip?: Records["GodEquipInfo"]) {
    if (!godEquip) return;
    this.hasLoginData = true;
    this.takeSlots(godEquip);
  }

  GodEquip_UpdateInfo(_event: string, { godEquip }: Pushes["GodEquip_UpdateInfo"]) {
    this.takeSlots(godEquip);
  }

  Event_Bag_PostFinish() {
    this.redCheck();
    this.firstRedCheck = false;
  }

  pack_GodEquip_change() {
    if (!this.firstRedCheck && !ViewManager.isShow("MagicEquipDisposeMainView")) this.redCheck();
  }

  /** The amount of dust may have changed. */
  pack_item_change() {
    if (!this.firstRedCheck) this.redCheck();
  }

  /** After a summon, better pieces are only offered when the player has closed the result. */
  view_close(_event: string, name: string) {
    if (name === "SummonRewardView") this.godEquipBag.offerNext();
  }

  private takeSlots({ holeDatas = {} }: Records["GodEquipInfo"]) {
    for (const slot of Object.values(holeDatas)) {
      const itemData = this.godEquipEquipedBag.getItemById(slot.wearItemId ?? 0);
      if (itemData) this.wearEquip.set(slot.type, { ...slot, itemData });
      else this.wearEquip.delete(slot.type);
    }
    Dispatcher.dispatchEvent("Event_GodEquip_UpdateInfo");
    this.redCheck();
  }

  // Slots and pieces

  /** In display order. */
  get category() {
    return EQUIP_SLOTS.map((id) => ({ id, type: id, show: slotName(id) }));
  }

  get worn() {
    return EQUIP_SLOTS.flatMap((slot) => this.getWearEquipByType(slot) ?? []);
  }

  /** When a piece is taken off, the bag of worn pieces changes before the slot does. */
  getWearEquipByType(slot: number) {
    const piece = this.wearEquip.get(slot);
    return piece && this.godEquipEquipedBag.getItemById(piece.wearItemId ?? 0) ? piece : undefined;
  }

  getEquipConfigById(code = 0): Tables["t_GodEquip"] | undefined {
    return DynamicConfigData.t_GodEquip[code];
  }

  /** Unworn pieces. */
  getEquipTempList(slot: number, isSorted = false) {
    const pieces = this.godEquipBag.getItemlistByType(slot).map(holeOf);
    return isSorted ? pieces.sort(bySlotOrder) : pieces;
  }

  getAllGodEquipListByType(slot: number, isSorted = false) {
    const pieces = this.getEquipTempList(slot).concat(this.getWearEquipByType(slot) ?? []);
    return isSorted ? pieces.sort(bySlotOrder) : pieces;
  }

  /** Pieces that may be broken down. */
  getConditionList(highestQuality = 0) {
    return [...this.godEquipBag.getPackItems().values()]
      .map(holeOf)
      .filter((piece) => highestQuality > 0 && pieceQuality(piece) <= highestQuality)
      .sort(
        (a, b) =>
          pieceQuality(b) - pieceQuality(a) || pieceStage(b) - pieceStage(a) || pieceCode(a) - pieceCode(b),
      );
  }

  getListDestroyReward(itemIds: readonly number[]) {
    const codes = itemIds.map((id) => this.godEquipBag.getItemById(id)?.getItemCode());
    return mergeEntries(codes.flatMap((code) => this.getEquipConfigById(code)?.decompose ?? []));
  }

  // Power

  /** An estimate from the base attributes only, without the levels of slot and player. */
  getEquipFightPoint(piece: GodEquipHole) {
    return estimatePower(
      { baseAttr: pieceValues(piece).baseAttr },
      Boolean(this.getWearEquipByType(piece.type)),
      0,
    );
  }

  isBetter(piece: GodEquipHole) {
    const worn = this.getWearEquipByType(piece.type);
    const power = (one: GodEquipHole) => exactPower({ baseAttr: pieceValues(one).baseAttr }, 0);
    return !worn || power(piece) > power(worn);
  }

  /** For a better piece, asks the player before calling `breakDown`. Otherwise the caller must call it. */
  checkEquipBetter(piece: GodEquipHole, breakDown?: () => void) {
    const isBetter = this.isBetter(piece);
    if (isBetter && breakDown)
      Alert.show({ text: DynamicConfigData.Desc.GodEquip_decompose3, type: "yes_no", onYes: breakDown });
    return isBetter;
  }

  isAdvised(piece: GodEquipHole) {
    return this.checkEquipBetter(piece) && mayWear(piece);
  }

  /** `level`: the slot's. */
  getEquipStrengthenAddition(code: number, level: number | undefined, attribute: number) {
    const isSameAttribute = ({ attrId }: { attrId: number }) => attrId === attribute;
    const unit = DynamicConfigData.t_GodEquipAttrGroup[level ?? 0]?.find(isSameAttribute)?.value[0] ?? 0;
    return unit * (this.getEquipConfigById(code)?.baseAttr.find(isSameAttribute)?.multiple ?? 0);
  }

  /** For the slot of a worn piece; undefined at the highest level. */
  nextLevelOf({ type, strengthenLv = 0 }: GodEquipHole) {
    const levels: Partial<Tables["t_GodEquipStrengthen"]> =
      DynamicConfigData.t_GodEquipStrengthen[type] ?? {};
    return levels[strengthenLv + 1];
  }

  // Red dots

  player_updateLevel() {
    this.redCheck();
  }

  redCheck() {
    for (const slot of EQUIP_SLOTS) {
      const canGrow = () => this.getRed_AdcancedByType(slot) || this.getRed_StrengthenByType(slot);
      RedManager.updateValue(`M_MagicEquipItem${slot}`, this.getRed_canChange(slot) || canGrow());
    }
  }

  getRed_canChange(slot: number) {
    return this.getEquipTempList(slot).some((piece) => this.isAdvised(piece));
  }

  /** The worn piece counts too, because it can be the one that advances. */
  getRed_AdcancedByType(slot: number) {
    const pieces = this.getAllGodEquipListByType(slot);
    return pieces.some((piece) => {
      const row = pieceRow(piece);
      return row?.nextId && countLike(piece, pieces) >= row.upLevelNum && !lackForNext(piece);
    });
  }

  getRed_StrengthenByType(slot: number) {
    const worn = this.getWearEquipByType(slot);
    const price = worn && this.nextLevelOf(worn)?.cost[0];
    return (
      price !== undefined && ModelManager.PackModel.getItemsFromAllPackByCode(price.code) >= price.amount
    );
  }

  // Requests

  reqWear(itemId: number) {
    if (this.isSpare(itemId)) RPCReq.sendOrder("GodEquip_Wear", { itemId });
  }

  /** @published */
  reqUnWear(partType: number) {
    RPCReq.sendConcurrently("GodEquip_UnWear", { partType });
  }

  /** 0 strengthens all slots that aren't empty, as long as there is enough dust. */
  reqStrengthen(partType: number, onDone?: () => void) {
    RPCReq.send("GodEquip_Strengthen", { partType }, onDone);
  }

  reqUpLevel(bagType: BagType, itemId: number, materialIds: number[]) {
    if (materialIds.every((id) => this.isSpare(id)))
      RPCReq.sendOrder("Bag_UpLevel", { bagType, itemId, materialIds }, () =>
        RollTips.show(DynamicConfigData.Desc.GodEquip_advanced),
      );
  }

  reqDecompose(bagType: BagType, pieces: number[]) {
    const itemIds = pieces.filter((id) => this.isSpare(id));
    if (itemIds.length > 0)
      RPCReq.sendConcurrently("Bag_Decompose", { bagType, itemIds }, ({ reward = [] }) =>
        RollTips.showTipsGetRewardList(reward),
      );
  }

  /** A double tap, a late confirmation or a long animation may ask for a piece that is already worn or used up. */
  private isSpare(id: number) {
    const isLeaving =
      RPCReq.pendingBodies("GodEquip_Wear").some(({ itemId }) => itemId === id) ||
      RPCReq.pendingBodies("Bag_Decompose").some(({ itemIds }) => itemIds.includes(id));
    return !isLeaving && this.godEquipBag.getItemById(id) !== undefined;
  }
}
