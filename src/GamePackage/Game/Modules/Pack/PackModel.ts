import { BaseModel } from "#core";
import { BagType, type ItemBase, ItemsUtil, OperType, type UpdateCode } from "#game";
import { RPCReq } from "#net";
import { AutoUseBag, NormalPackModel, OpenBoxPackModel } from "./autoUseBags";
import * as bags from "./featureBags";
import { GodEquipmentPackModel } from "./GodEquipmentPackModel";
import type { BagContents, PackBaseModel } from "./PackBaseModel";

declare global {
  interface Models {
    PackModel: PackModel;
  }
}

const bagKinds = {
  [BagType.Normal]: NormalPackModel,
  [BagType.Equip]: bags.EquipmentPackModel,
  [BagType.Pet]: bags.PetPackModel,
  [BagType.Skill]: bags.SkillPackModel,
  [BagType.Collection]: bags.CollectionPackModel,
  [BagType.OpenBox]: OpenBoxPackModel,
  [BagType.EquipGem]: bags.EquipGemPackModel,
  [BagType.WarriorSpirit]: bags.WarriorSpiritPackModel,
  [BagType.Fish]: bags.FishPackModel,
  [BagType.GodEquip]: GodEquipmentPackModel,
  [BagType.InternalDan]: bags.ElixirPackModel,
  [BagType.Fragment]: NormalPackModel,
  [BagType.GiftBox]: NormalPackModel,
  [BagType.GodEquipEquiped]: bags.GodEquipmentEquipedPackModel,
};

/** A number from outside may name no bag. */
type BagOf<Type> = 0 extends Type
  ? PackBaseModel | undefined
  : Type extends BagType
    ? InstanceType<(typeof bagKinds)[Type]>
    : undefined;

/** The bags that are asked how much there is of an item, in this order. */
const COUNTED = [
  BagType.Normal,
  BagType.Equip,
  BagType.Skill,
  BagType.Collection,
  BagType.Pet,
  BagType.InternalDan,
];

/** The bags whose first gains are shown as new. */
const COLLECTED = [BagType.Pet, BagType.Equip, BagType.Skill];

/** All bags of the player. They change only by the server's pushes. */
export class PackModel extends BaseModel {
  /** Who has boxes wait. */
  private readonly boxHolders = new Set<string>();
  private readonly bags = new Map<number, PackBaseModel>();
  private readonly paused = new Set<BagType>();

  override init() {
    for (const [type, Bag] of Object.entries(bagKinds)) this.bags.set(Number(type), new Bag(Number(type)));
  }

  /** The bags stay the same objects. */
  override clear() {
    for (const bag of this.bags.values()) bag.clear();
    this.boxHolders.clear();
    this.paused.clear();
  }

  getPackByType<Type extends number>(type: Type): BagOf<Type>;
  getPackByType(type: number) {
    return this.bags.get(type);
  }

  getGemBag() {
    return this.getPackByType(BagType.EquipGem);
  }

  getGodEquipBag() {
    return this.getPackByType(BagType.GodEquip);
  }

  getGodEquipEquipedBag() {
    return this.getPackByType(BagType.GodEquipEquiped);
  }

  /** What the first bag says that holds some. Gems, spirits, fragments, boxes and magic equipment aren't found. */
  getItemsFromAllPackByCode(code: number) {
    for (const type of COUNTED) {
      const amount = this.getPackByType(type).getAmountByCode(code);
      if (amount > 0) return amount;
    }
    return 0;
  }

  getIsFirstGetByCode(code: number) {
    return COLLECTED.some((type) => this.getPackByType(type).isFirstGet(code));
  }

  /** The code has been shown and is new no more. */
  setIsFirstGetByCode(code: number) {
    for (const type of COLLECTED) this.getPackByType(type).delFirstGet(code);
  }

  /**
   * Uses some of a stack, of a choice box with what is chosen. Nothing is sent while an earlier use waits for its reply;
   * the answer is whether it was.
   */
  reqUseItem(item: ItemBase, amount: number, ex?: number, onUsed?: () => void) {
    const [itemId, bagType] = [item.getItemId(), item.getCategory()];
    return RPCReq.sendOrder("Bag_UseItem", { itemId, amount, bagType, ex }, onUsed);
  }

  /** Joins pieces into wholes. */
  reqComposeItem(piece: ItemBase, composeNum: number, onJoined: () => void) {
    const [itemCode, bagType] = [piece.getItemCode(), piece.getCategory()];
    RPCReq.sendOrder("Bag_ComposeItem", { bagType, itemCode, composeNum }, onJoined);
  }

  /** For whoever shows a request's rewards themselves: boxes wait until each `holder` has seen to that. */
  setPauseOpenBox(isPaused: boolean, holder = "") {
    if (isPaused) this.boxHolders.add(holder);
    else this.boxHolders.delete(holder);
    this.getPackByType(BagType.OpenBox).useAllItems();
  }

  get isOpenBoxPaused() {
    return this.boxHolders.size > 0;
  }

  /** The same for what another bag does by itself. */
  setPauseUseAllItems(type: BagType, isPaused: boolean) {
    if (isPaused) this.paused.add(type);
    else this.paused.delete(type);
    const bag = this.bags.get(type);
    if (bag instanceof AutoUseBag) bag.useAllItems();
  }

  isUsePaused(type: BagType) {
    return this.paused.has(type);
  }

  setPack(contents: BagContents) {
    const bag = this.bags.get(contents.type);
    if (bag) bag.setPack(contents);
    else console.warn(`背包不存在，type=${contents.type}`);
  }

  /** Applies one operation of the server; the answer is what others should hear of it. */
  updatePackItems({ operType, bagType, item }: Records["PItem_ItemOper"], reason?: UpdateCode) {
    const bag = this.bags.get(bagType);
    if (!bag) {
      console.warn("bagObj is nil");
      return undefined;
    }
    switch (operType) {
      case OperType.Add: {
        const arriving = ItemsUtil.createItemData({ data: item });
        arriving.setBagType(bagType);
        return bag.increateItem(arriving, reason);
      }
      case OperType.Update:
        return bag.updateItem(item, reason);
      case OperType.Del:
        return bag.deleteItem(item.id, reason);
      default:
        return undefined;
    }
  }
}
