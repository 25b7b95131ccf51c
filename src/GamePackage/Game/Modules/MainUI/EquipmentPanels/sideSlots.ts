/*
 * Describes the side slots of the equipment panel as plain objects, so that the panel can treat
 * them alike. Each `worn` reads its model when called and thus gives the current state. Treasure
 * and spirit give items, while the others look up the row of the worn id and turn it into a
 * figure.
 */
import {
  BackModelPosType,
  backFigure,
  ModelManager,
  type ModuleName,
  mountFigure,
  type RedKey,
  type WornFigure,
  type WornItem,
  weaponFigure,
} from "#game";

export interface SideSlot<Worn> {
  module: ModuleName;
  redKey: RedKey;
  /** Opens on a tap; by default that of `module`. */
  view?: keyof Views;
  /**
   * Undefined if nothing is worn, which leaves the slot empty.
   */
  worn(): Worn | undefined;
}

export const treasure: SideSlot<WornItem> = {
  module: "Collection",
  redKey: "M_Collection",
  view: "CollectionView",
  worn: () => ModelManager.CollectionModel.lastWorn(),
};

export const spirit: SideSlot<WornItem> = {
  module: "WarriorSpirit",
  redKey: "M_WarriorSpirit",
  worn: () => ModelManager.WarriorSpiritModel.bestWorn(),
};

export const mount: SideSlot<WornFigure> = {
  module: "Mount",
  redKey: "M_MOUNT",
  worn() {
    const { MountModel: model } = ModelManager;
    const row = model.getModelConfigs()[model.wornId];
    // Without a row for the worn id there is no figure; otherwise the worn star row decides the
    // animation.
    return row && mountFigure(row, model.getSpineAnim(model.wornStarRow));
  },
};

export const hiddenWeapon: SideSlot<WornFigure> = {
  module: "HiddenWeapons",
  redKey: "M_HiddenWeapons",
  worn() {
    const { HiddenWeaponsModel: model } = ModelManager;
    const row = model.getModelConfigs()[model.wornId];
    return row && weaponFigure(row);
  },
};

export const backDecoration: SideSlot<WornFigure> = {
  module: "BackDecoration",
  redKey: "M_BackDecoration",
  worn() {
    const { BackDecorationModel: model } = ModelManager;
    const row = model.getModelConfigs()[model.wornId];
    // The position is the one configured for the main screen.
    return row && backFigure(row, model.getModelPosConfig(row.id, BackModelPosType.mainUi));
  },
};
