import { Dispatcher, LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type PagerArgs,
  type RosterList,
  SkillOrPetPager,
  windowOf,
} from "#game";
import { PetCard } from "./PetCard";
import type { PetRow } from "./PetModel";

declare global {
  interface EventNames {
    /** The player wants to place a pet, but must first choose which one it replaces. */
    PetEquip_select: [index: number, itemId: number];
  }
}

/** An owned pet can be placed or upgraded, unless the window was opened from a link or a shared squad. */
export class PetUpgradeView extends windowOf("Pet/PetUpgradeView") {
  /** With `onChosen`, the one pet for a team fight is chosen. */
  declare _args: PagerArgs<PetRow> & { petList?: RosterList; onChosen?: (petId: number) => void };
  override _rootDepth = LayerDepth.Tips;
  declare private pager: SkillOrPetPager<PetRow>;

  private get card() {
    return BindManager.addBind(PetCard, this.ui.card);
  }

  override _initUI() {
    const { ui, _args: args } = this;
    const { pet_notget: missing, pet_strenth_sucess: raised } = DynamicConfigData.Desc;
    const close = this.whileOpen(() => this.closeView());
    this.pager = new SkillOrPetPager(ModelManager.PetModel, args.petList, args, { missing, raised });
    this.pager.bindPageButtons(ui, () => this.PetLevelUp_Success());
    ui.card.setPages({ fragments: args.isShare ? "hidden" : "shown" });
    const { btn_equip, btn_strenth, btn_get } = ui.foot.ui;
    btn_equip.addClickListener(() => {
      if (args.onChosen) this.choose(args.onChosen);
      else this.pager.equip(close, "PetEquip_select");
    });
    btn_strenth.addClickListener(() => this.strengthen());
    btn_get.addClickListener(() => {
      ModuleUtil.openModule(ModuleId.Summon_Pet);
      this.closeView();
    });
    this.PetLevelUp_Success();
  }

  PetLevelUp_Success() {
    const { isTips, isShare, level } = this._args;
    const { row: pet, level: owned } = this.pager;
    const { foot } = this.ui;
    foot.setPages({ state: isTips || isShare ? "shown" : owned ? "owned" : "missing" });
    this.card.setData(pet, level ?? owned);
    this.pager.showButtons(foot.ui);
    if (this._args.onChosen) foot.ui.btn_equip.grayed = false;
  }

  private choose(onChosen: (petId: number) => void) {
    onChosen(this.pager.row.id);
    Dispatcher.dispatchEvent("PetEquip_Success");
    this.closeView();
  }

  private strengthen() {
    const playSuccess = this.whileOpen(() => this.card.playLevelUp());
    this.pager.raise(() => {
      Dispatcher.dispatchEvent("PetLevelUp_Success");
      playSuccess();
    });
  }
}

/** Shows the pet whose fragment the player has tapped. */
export class PetTipsView extends windowOf("ItemTips/PetTipsView") {
  declare _args: { code: number };
  override _rootDepth = LayerDepth.Tips;

  override _initUI() {
    this._showOpenView(this._args);
  }

  /** The player has chosen another pet in the list of similar ones. */
  override _showOpenView(args: this["_args"]) {
    this._args = args;
    this.PetLevelUp_Success();
    BindManager.bindTestAdd(this.ui.testAdd).setData(args.code);
  }

  PetLevelUp_Success() {
    const pet = ItemConfiger.getPetInfoByItemCode(this._args.code);
    if (pet)
      BindManager.addBind(PetCard, this.ui.card).setData(pet, ModelManager.PetModel.getPetLevel(pet.id), "+");
  }
}
