import { BaseModel, Dispatcher } from "#core";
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
} from "./pieces";

declare global {
  interface Models {
    MagicEquipModel: MagicEquipModel;
  }
  interface RedDots {
    [slot: `M_MagicEquipItem${number}`]: true;
  }
}

/** The ten slots of magic equipment. The bags own the pieces, and only the server changes either. */
export class MagicEquipModel extends BaseModel {
  /** The bags are still arriving; their changes need no red check of their own. */
  firstRedCheck = true;
  hasLoginData = false;
  private readonly wearEquip = new Map<number, GodEquipHole>();

  private get godEquipBag() {
    return ModelManager.PackModel.getGodEquipBag();
  }

  private get godEquipEquipedBag() {
    return ModelManager.PackModel.getGodEquipEquipedBag();
  }

  override excludebindMapFun() {
    return { getRed_canChange: true, getRed_AdcancedByType: true, getRed_StrengthenByType: true };
  }

  // What the server says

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

  /** Dust has come or gone. */
  pack_item_change() {
    if (!this.firstRedCheck) this.redCheck();
  }

  /** The better pieces of a summon have waited until the player has seen all that it brought. */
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

  /** The slots in their order, with their names. */
  get category() {
    return EQUIP_SLOTS.map((id) => ({ id, type: id, show: slotName(id) }));
  }

  get worn() {
    return EQUIP_SLOTS.flatMap((slot) => this.getWearEquipByType(slot) ?? []);
  }

  /** A slot whose piece isn't in the worn bag is empty. */
  getWearEquipByType(slot: number) {
    const piece = this.wearEquip.get(slot);
    return piece && this.godEquipEquipedBag.getItemById(piece.wearItemId ?? 0) ? piece : undefined;
  }

  getEquipConfigById(code = 0): Tables["t_GodEquip"] | undefined {
    return DynamicConfigData.t_GodEquip[code];
  }

  /** The pieces of a slot that aren't worn. */
  getEquipTempList(slot: number, isSorted = false) {
    const pieces = this.godEquipBag.getItemlistByType(slot).map(holeOf);
    return isSorted ? pieces.sort(bySlotOrder) : pieces;
  }

  /** The same, and after them the worn one. */
  getAllGodEquipListByType(slot: number, isSorted = false) {
    const pieces = this.getEquipTempList(slot).concat(this.getWearEquipByType(slot) ?? []);
    return isSorted ? pieces.sort(bySlotOrder) : pieces;
  }

  /** What may be broken down, up to a quality. */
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

  // Worth

  /** Only base attributes count, at their plain worth: neither the slot's level nor the player's. */
  getEquipFightPoint(piece: GodEquipHole) {
    return estimatePower(
      { baseAttr: pieceValues(piece).baseAttr },
      Boolean(this.getWearEquipByType(piece.type)),
      0,
    );
  }

  /** Whether its slot is empty, or holds a piece that gives less. */
  isBetter(piece: GodEquipHole) {
    const worn = this.getWearEquipByType(piece.type);
    const power = (one: GodEquipHole) => exactPower({ baseAttr: pieceValues(one).baseAttr }, true, 0);
    return !worn || power(piece) > power(worn);
  }

  /** With `breakDown`, the player is asked whether the better piece should really go. */
  checkEquipBetter(piece: GodEquipHole, breakDown?: () => void) {
    const isBetter = this.isBetter(piece);
    if (isBetter && breakDown)
      Alert.show({ text: DynamicConfigData.Desc.sell_equip_tips1, type: "yes_no", onYes: breakDown });
    return isBetter;
  }

  /** It is better, and the player has the level for it. */
  isAdvised(piece: GodEquipHole) {
    return this.checkEquipBetter(piece) && mayWear(piece);
  }

  /** What a slot's level adds to an attribute of a piece of this code. */
  getEquipStrengthenAddition(code: number, level: number | undefined, attribute: number) {
    const isAsked = ({ attrId }: { attrId: number }) => attrId === attribute;
    const unit = DynamicConfigData.t_GodEquipAttrGroup[level ?? 0]?.find(isAsked)?.value[0] ?? 0;
    return unit * (this.getEquipConfigById(code)?.baseAttr.find(isAsked)?.multiple ?? 0);
  }

  /** The next level of a worn piece's slot; none at the highest. */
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

  /** A slot has at most one worn piece, which may advance; so any pieces of one code will do. Of use is what can be worn. */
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

  /** With 0, all slots as far as the dust goes. */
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

  /** What a second tap, a late effect or a late yes asks for may be worn or used up by now, or on its way to be. */
  private isSpare(id: number) {
    const isLeaving =
      RPCReq.pendingBodies("GodEquip_Wear").some(({ itemId }) => itemId === id) ||
      RPCReq.pendingBodies("Bag_Decompose").some(({ itemIds }) => itemIds.includes(id));
    return !isLeaving && this.godEquipBag.getItemById(id) !== undefined;
  }
}
