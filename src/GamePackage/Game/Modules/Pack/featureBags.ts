// Bags that differ little from their base class, or not at all.
import { type ItemBase, ModelManager, type SkillOrPetModel } from "#game";
import { type ChangeKind, PackBaseModel } from "./PackBaseModel";

export class EquipmentPackModel extends PackBaseModel {
  protected override sortKeys(item: ItemBase) {
    const { color, star = 0, level = 0 } = item.getItemInfo();
    return [-color, -star, -level, -item.getItemCode()];
  }
}

abstract class RosterPackModel extends PackBaseModel {
  protected abstract get roster(): SkillOrPetModel;

  override redCheck(item: ItemBase, _amount: number, kind: ChangeKind) {
    const code = item.getItemCode();
    // Fragments of what the player owns aren't new, although the server sends a stack that was used up before as added.
    if (kind === "add" && this.roster.owned.some(({ itemId }) => itemId === code)) this.delFirstGet(code);
    this.roster.RedCheck();
  }
}

export class PetPackModel extends RosterPackModel {
  protected get roster() {
    return ModelManager.PetModel;
  }
}

export class SkillPackModel extends RosterPackModel {
  protected get roster() {
    return ModelManager.SkillEquipModel;
  }
}

export class EquipGemPackModel extends PackBaseModel {}
export class ElixirPackModel extends PackBaseModel {}
export class CollectionPackModel extends PackBaseModel {}
export class WarriorSpiritPackModel extends PackBaseModel {}
export class FishPackModel extends PackBaseModel {}

/** The slots of worn magic equipment refer to these items by id. */
export class GodEquipmentEquipedPackModel extends PackBaseModel {}
