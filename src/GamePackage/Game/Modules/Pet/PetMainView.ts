/*
 * Shows the squad and the list of pets on a board shared with skills, which gets its data and
 * callbacks in `_initUI`. Taps lead to the pet's window or to requests of `PetModel`; the events
 * that follow come back to the methods below and redraw the board. While the player chooses which
 * pet to replace, such a redraw leaves the choice alone, and only returning to the page, leaving
 * it or "place all" ends it.
 */
import { Dispatcher, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  Face,
  levelUpResultWindowOf,
  ModelManager,
  ModuleId,
  ModuleUtil,
  pictures,
  RedManager,
  SkillOrPetBoard,
  showFigure,
  tabPageOf,
} from "#game";
import type { Part } from "#uikit";
import type { PetRow } from "./PetModel";

const FIGURE_SCALE = 0.33;

function showPlace(place: Part<"Pet/PetPlace">, pos: number, pet: PetRow | undefined, level: string) {
  const { pedestal, figure, level: sign } = place.ui;
  // Positions 0, 2 and 4 stand in front, 1 and 3 behind them.
  place.setPages({ row: pos % 2 ? "back" : "front" });
  // An empty slot still needs its row, so this check comes after it.
  if (!pet) return;
  pedestal.url = pictures.pedestal(pet.quality);
  showFigure(figure, `Spine/pet/${pet.model}`, FIGURE_SCALE)?.setSkin(Face.calm);
  sign.text = level;
}

/** The squad that follows the hero, and all pets below it. */
export class PetMainView extends tabPageOf("Pet/PetMainView") {
  private board?: SkillOrPetBoard;

  override _initUI() {
    const { PetModel: model } = ModelManager;
    const { btn_equipAll, btn_strengthAll, btn_get } = this.ui;
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    this.board = BindManager.addBind(SkillOrPetBoard, this.ui.board, {
      model,
      emptyTip: DynamicConfigData.Desc.pet_equipTips,
      help: DynamicConfigData.Desc.pet_desc1,
      bonus: () => model.getAllPetEffect(),
      slots: {
        item: "Pet/PetPlace",
        // For an empty slot `row` is undefined, and so is the pet that `showPlace` gets.
        show: (slot, pos, row, level) =>
          showPlace(slot as Part<"Pet/PetPlace">, pos, row && model.rows[row.id], level),
      },
      // The rows are read at the tap, so the index fits the list as it is then shown.
      showListed: (index) => ViewManager.open("PetUpgradeView", { petList: this.board?.rows, index }),
      showWorn: (equipPos) => ViewManager.open("PetUpgradeView", { petList: model.petEquip, equipPos }),
      shareArgs: (planId) => ({ sharePet: model.plans[planId] }),
      shareText: "skill_share_desc5",
      keepsChoice: true,
      raiseAll: {
        button: btn_strengthAll,
        refusal: DynamicConfigData.Desc.pet_strenth_not,
        view: "PetBatchSuccessView",
      },
    });
    RedManager.register("M_Pet_equip", btn_equipAll.ui.img_red);
    RedManager.register("M_PetStrengthAll", btn_strengthAll.ui.img_red);
    btn_equipAll.addClickListener(() => {
      // The whole squad is about to change, so a choice still open would refer to slots that no
      // longer hold the same pets.
      this.board?.endSelection();
      model.reqOneKeyEquip();
    });
    btn_get.addClickListener(() => ModuleUtil.openModule(ModuleId.Summon_Pet));
    this.board?.refresh();
  }

  override _onActived() {
    this.board?.showPlans(false);
    this.board?.endSelection();
  }

  override _onUIShowAgain() {
    this.board?.endSelection();
    this.board?.refresh();
  }

  /** Called when the player returns to this tab. */
  _refresh() {
    this.play("show");
    this.board?.endSelection();
    this.board?.refresh();
  }

  /**
   * Sent by a pet's window when the squad is full: the board now waits for the slot that this pet
   * shall take.
   */
  PetEquip_select(_event: string, index: number) {
    this.board?.select(index);
  }

  PetEquip_Success() {
    this.board?.refresh();
  }

  /**
   * Doesn't end the selection, since an upgrade changes levels but not the pending choice.
   */
  PetLevelUp_Success() {
    this.board?.refresh();
  }

  Battle_Change_Pet() {
    this.board?.refresh();
  }

  pack_pet_change() {
    this.board?.refresh();
  }

  /** A new slot may have been unlocked. */
  module_open() {
    this.board?.refresh();
  }
}

export class PetBatchSuccessView extends levelUpResultWindowOf("Pet/PetBatchSuccessView") {}
