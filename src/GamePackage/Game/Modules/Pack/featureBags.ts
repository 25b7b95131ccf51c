// Bags that differ only in their order, or in the feature whose red dots follow them.
import { type ItemBase, ModelManager } from "#game";
import { PackBaseModel } from "./PackBaseModel";

export class EquipmentPackModel extends PackBaseModel {
  protected override sortKeys(item: ItemBase) {
    const { color, star = 0, level = 0 } = item.getItemInfo();
    return [-color, -star, -level, -item.getItemCode()];
  }
}

export class PetPackModel extends PackBaseModel {
  override redCheck() {
    // AWAITS PetModel: its RedCheck() goes here
  }
}

export class SkillPackModel extends PackBaseModel {
  override redCheck() {
    ModelManager.SkillEquipModel.RedCheck();
  }
}

export class EquipGemPackModel extends PackBaseModel {
  override redCheck() {
    // AWAITS EquipGemModel: its redCheck() goes here
  }
}

export class ElixirPackModel extends PackBaseModel {
  override redCheck() {
    // AWAITS elixirRedCheck: that check of PlayerModel goes here
  }
}

export class CollectionPackModel extends PackBaseModel {}
export class WarriorSpiritPackModel extends PackBaseModel {}
export class FishPackModel extends PackBaseModel {}

/** The pieces of magic equipment that are worn; a slot knows its piece by id. */
export class GodEquipmentEquipedPackModel extends PackBaseModel {}
