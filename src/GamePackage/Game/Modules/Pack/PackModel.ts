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

/** If the type is only known to be a number, the bag may be missing. */
type BagOf<Type> = 0 extends Type
  ? PackBaseModel | undefined
  : Type extends BagType
    ? InstanceType<(typeof bagKinds)[Type]>
    : undefined;

/** An item's amount is looked up in these bags, in this order. */
const COUNTED = [
  BagType.Normal,
  BagType.Equip,
  BagType.Skill,
  BagType.Collection,
  BagType.Pet,
  BagType.InternalDan,
];

/** In these bags, the first item of a kind is marked as new. */
const COLLECTED = [BagType.Pet, BagType.Equip, BagType.Skill];

/** Only the server's pushes change the bags. */
export class PackModel extends BaseModel {
  /** Who pauses the automatic opening of boxes, such as "KoiModel". */
  private readonly boxHolders = new Set<string>();
  private readonly bags = new Map<number, PackBaseModel>();
  private readonly paused = new Set<BagType>();

  override init() {
    for (const [type, Bag] of Object.entries(bagKinds)) this.bags.set(Number(type), new Bag(Number(type)));
  }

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

  /** The item was shown, so it no longer counts as new. */
  setIsFirstGetByCode(code: number) {
    for (const type of COLLECTED) this.getPackByType(type).delFirstGet(code);
  }

  /** `ex`: the chosen option of a choice box. Returns false while an earlier request is pending. */
  reqUseItem(item: ItemBase, amount: number, ex?: number, onUsed?: () => void) {
    const [itemId, bagType] = [item.getItemId(), item.getCategory()];
    return RPCReq.sendOrder("Bag_UseItem", { itemId, amount, bagType, ex }, onUsed);
  }

  reqComposeItem(fragment: ItemBase, composeNum: number, onComposed: () => void) {
    const [itemCode, bagType] = [fragment.getItemCode(), fragment.getCategory()];
    RPCReq.sendOrder("Bag_ComposeItem", { bagType, itemCode, composeNum }, onComposed);
  }

  /** Boxes stay closed until every `holder` has released them. For screens that show their rewards themselves. */
  setPauseOpenBox(isPaused: boolean, holder = "") {
    if (isPaused) this.boxHolders.add(holder);
    else this.boxHolders.delete(holder);
    this.getPackByType(BagType.OpenBox).useAllItems();
  }

  get isOpenBoxPaused() {
    return this.boxHolders.size > 0;
  }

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
