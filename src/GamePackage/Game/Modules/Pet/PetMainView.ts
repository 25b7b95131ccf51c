import { Dispatcher, LayerDepth, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  type Raised,
  RaisedSheet,
  RedManager,
  RollTips,
  RosterBoard,
  tabPageOf,
  windowOf,
} from "#game";

/** The squad that follows the hero, above all pets that there are. */
export class PetMainView extends tabPageOf("Pet/PetMainView") {
  private board?: RosterBoard;

  override _initUI() {
    const { PetModel: model } = ModelManager;
    const { btn_equipAll, btn_strengthAll, btn_get } = this.ui;
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    this.board = BindManager.addBind(RosterBoard, this.ui.board, {
      model,
      emptyTip: DynamicConfigData.Desc.pet_equipTips,
      help: DynamicConfigData.Desc.pet_desc1,
      bonus: () => model.getAllPetEffect(),
      showListed: (index) => ViewManager.open("PetUpgradeView", { petList: this.board?.rows, index }),
      showWorn: (equipPos) => ViewManager.open("PetUpgradeView", { petList: model.petEquip, equipPos }),
      share(planId) {
        if (!ViewManager.isShow(ModuleId.Chat.view))
          ModuleUtil.openModule(ModuleId.Chat, true, { sharePet: model.plans[planId] });
      },
    });
    RedManager.register("M_Pet_equip", btn_equipAll.ui.img_red);
    RedManager.register("M_PetStrengthAll", btn_strengthAll.ui.img_red);
    btn_equipAll.addClickListener(() => model.reqOneKeyEquip());
    btn_strengthAll.addClickListener(() => this.strengthenAll());
    btn_get.addClickListener(() => ModuleUtil.openModule(ModuleId.Summon_Pet));
    this.refreshList();
  }

  override _onActived() {
    this.board?.showPlans(false);
    this.board?.endSelection();
  }

  override _onUIShowAgain() {
    this.refreshList();
  }

  /** The tabbed window has turned back to this page. */
  _refresh() {
    this.play("show");
    this.refreshList();
  }

  PetEquip_select(_event: string, index: number) {
    this.board?.select(index);
  }

  PetEquip_Success() {
    this.refreshList();
  }

  PetLevelUp_Success() {
    this.refreshList();
  }

  Battle_Change_Pet() {
    this.refreshList();
  }

  pack_pet_change() {
    this.refreshList();
  }

  /** A place may have opened. */
  module_open() {
    this.refreshList();
  }

  private refreshList() {
    if (!this.board) return;
    this.board.refresh();
    this.ui.btn_strengthAll.grayed = !this.board.canRaiseAny;
  }

  private strengthenAll() {
    if (!this.board?.canRaiseAny) return RollTips.show(DynamicConfigData.Desc.pet_strenth_not);
    ModelManager.PetModel.reqLevelUpBatch(
      this.whileOpen((raised) => {
        if (raised.length > 0) ViewManager.open("PetBatchSuccessView", { raised });
        this.refreshList();
      }),
    );
  }
}

/** The pets that have risen at a stroke. */
export class PetBatchSuccessView extends windowOf("Pet/PetBatchSuccessView") {
  declare _args: { raised: readonly Raised[] };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    BindManager.addBind(RaisedSheet, this.ui.win, {
      model: ModelManager.PetModel,
      raised: this._args.raised,
      close: () => this.closeView(),
    });
  }
}
