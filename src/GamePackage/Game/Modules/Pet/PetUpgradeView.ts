import { Dispatcher, LayerDepth } from "#core";
import {
  BindManager,
  CodeType,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  RollTips,
  type Slots,
  windowOf,
} from "#game";
import { PetCard } from "./PetCard";
import type { PetRow } from "./PetModel";

declare global {
  interface EventNames {
    /** No place is free for this pet of the list. */
    PetEquip_select: [index: number, itemId: number];
  }
}

/** A pet to page to; one that was reached through its place has a position. */
interface Page {
  id: number;
  pos?: number;
}

/** One pet, to place and to raise; from a link or a shared squad only to look at. */
export class PetUpgradeView extends windowOf("Pet/PetUpgradeView") {
  declare _args: {
    petList?: readonly Page[] | Slots;
    index?: number;
    equipPos?: number;
    /** Shown if there is no list. */
    config?: PetRow;
    /** In place of the player's own. */
    level?: number;
    isTips?: boolean;
    isShare?: boolean;
  };
  override _rootDepth = LayerDepth.Tips;
  private pages: readonly Page[] = [];
  private index = 0;

  private get card() {
    return BindManager.addBind(PetCard, this.ui.card);
  }

  private get pet() {
    return ModelManager.PetModel.getPetConfig(this.pages[this.index].id);
  }

  override _initUI() {
    const { petList, config, index, equipPos, isShare } = this._args;
    const { btn_left, btn_right, btn_equip, btn_strenth, card } = this.ui;
    this.pages = petList ? Object.values(petList) : config ? [config] : [];
    if (petList) this.index = index ?? this.pages.findIndex(({ pos }) => pos === equipPos);
    btn_left.visible = btn_right.visible = this.pages.length > 1;
    card.ui.pg_exp.visible = !isShare;
    btn_left.addClickListener(() => this.leaf(-1));
    btn_right.addClickListener(() => this.leaf(1));
    btn_equip.addClickListener(() => this.equip());
    btn_strenth.addClickListener(() => this.strengthen());
    this.showPage();
  }

  PetLevelUp_Success() {
    this.showPage();
  }

  private leaf(by: number) {
    this.index = (this.index + by + this.pages.length) % this.pages.length;
    this.showPage();
  }

  private showPage() {
    const { PetModel: model } = ModelManager;
    const { descAuto323: takeOff, skill_equip: putOn, skill_raise, common_maxlevel } = DynamicConfigData.Desc;
    const { isTips, isShare, level } = this._args;
    const { btn_equip, btn_strenth } = this.ui;
    const { pet } = this;
    const owned = model.getPetLevel(pet.id);
    const isInPlace = this.pages[this.index].pos !== undefined;
    this.turn({ state: isTips || isShare ? "shown" : owned ? "owned" : "missing" });
    this.card.setData(pet, level ?? owned);
    btn_equip.text = isInPlace ? takeOff : putOn;
    btn_equip.grayed = !isInPlace && (!owned || model.positionOf(pet.id) !== undefined);
    btn_strenth.text = owned >= pet.maxLevel ? common_maxlevel : skill_raise;
    btn_strenth.grayed = !owned || !model.canRise(pet, owned);
  }

  private equip() {
    const { PetModel: model } = ModelManager;
    const { pet_notget, common_skill_hadEquip } = DynamicConfigData.Desc;
    const { index, pet } = this;
    const { pos } = this.pages[index];
    const close = this.whileOpen(() => this.closeView());
    if (!model.getPetLevel(pet.id)) return RollTips.show(pet_notget);
    if (pos !== undefined) return model.reqPetEquip(0, pos, close);
    if (model.positionOf(pet.id) !== undefined) return RollTips.show(common_skill_hadEquip);
    if (model.getFreePetPos() >= 0) return model.reqPetEquip(pet.id, model.getFreePetPos(), close);
    close();
    Dispatcher.dispatchEvent("PetEquip_select", index, pet.itemId);
  }

  private strengthen() {
    const { PetModel: model, PlayerModel } = ModelManager;
    const { pet_notget, common_maxlevel, pet_strenth_sucess } = DynamicConfigData.Desc;
    const { id, itemId } = this.pet;
    const level = model.getPetLevel(id);
    const amount = model.nextCost(this.pet, level);
    if (!level) return RollTips.show(pet_notget);
    if (amount === undefined) return RollTips.show(common_maxlevel);
    if (!PlayerModel.isCostEnough([{ type: CodeType.ITEM, code: itemId, amount }])) return;
    const rejoice = this.whileOpen(() => this.card.rejoice());
    model.reqLevelUp(id, () => {
      Dispatcher.dispatchEvent("PetLevelUp_Success");
      RollTips.show(pet_strenth_sucess);
      rejoice();
    });
  }
}

/** What a tap on a pet's fragment shows, anywhere. */
export class PetTipsView extends windowOf("ItemTips/PetTipsView") {
  declare _args: { code: number };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    this.PetLevelUp_Success();
  }

  PetLevelUp_Success() {
    const pet = ItemConfiger.getPetInfoByItemCode(this._args.code);
    if (pet)
      BindManager.addBind(PetCard, this.ui.card).setData(pet, ModelManager.PetModel.getPetLevel(pet.id), "+");
  }
}
