// What stands in the five small places beside the worn pieces.
import { ModelManager, type ModuleName, PathConfiger } from "#game";
import { BackModelPosType } from "../../HiddenWeapons/Companion/MountBaseModel";

/** A thing that is shown as an item. */
export interface WornItem {
  itemId: number;
  /** In place of its quality's. */
  frame?: string;
}

/** A thing that is shown alive, in a holder that shrinks it to the size of the place. */
export interface WornFigure {
  folder: string;
  model?: string;
  animation: string;
  frame?: string;
  scaleAndPos: readonly number[];
}

export interface Companion<Worn> {
  module: ModuleName;
  redKey: string;
  /** What a tap opens, if not the window of its module. */
  view?: keyof Views;
  worn(): Worn | undefined;
}

export const treasure: Companion<WornItem> = {
  module: "Collection",
  redKey: "M_Collection",
  view: "CollectionView",
  worn: () => lastTreasure(),
};

/** Of the player's own worn treasures, or of somebody else's. */
export function lastTreasure(worn?: Records["PlayerPanelData"]["collectionEquip"]) {
  const { CollectionModel: model } = ModelManager;
  const entry = model.getMaxCollect(worn);
  const row = entry && model.collectConfig[entry.id];
  return row && { itemId: row.itemId, frame: PathConfiger.getEquipItemFrame(row.MainType + 1) };
}

export const spirit: Companion<WornItem> = {
  module: "WarriorSpirit",
  redKey: "M_WarriorSpirit",
  worn: () => bestSpirit(),
};

/** Of the player's own inlaid spirits, or of somebody else's. */
export function bestSpirit(inlaid?: Records["PlayerPanelData"]["warriorSpiritEquip"]) {
  const { itemId } = ModelManager.WarriorSpiritModel.getPosMaxPos(inlaid);
  return itemId ? { itemId } : undefined;
}

export const mount: Companion<WornFigure> = {
  module: "Mount",
  redKey: "M_MOUNT",
  worn() {
    const { MountModel: model } = ModelManager;
    const row = model.getModelConfigs()[model.wornId];
    return row && mountFigure(row, model.getSpineAnim(model.wornStarRow));
  },
};

export const hiddenWeapon: Companion<WornFigure> = {
  module: "HiddenWeapons",
  redKey: "M_HiddenWeapons",
  worn() {
    const { HiddenWeaponsModel: model } = ModelManager;
    const row = model.getModelConfigs()[model.wornId];
    return row && weaponFigure(row);
  },
};

export const backDecoration: Companion<WornFigure> = {
  module: "BackDecoration",
  redKey: "M_BackDecoration",
  worn() {
    const { BackDecorationModel: model } = ModelManager;
    const row = model.getModelConfigs()[model.wornId];
    return row && backFigure(row, model.getModelPosConfig(row.id, BackModelPosType.mainUi));
  },
};

interface ModelRow {
  model?: string;
  color?: number;
}

export const mountFigure = ({ model, color }: ModelRow, animation = "stand"): WornFigure => ({
  ...{ folder: "Spine/mount", model, animation, scaleAndPos: [0.24, -6, -50] },
  frame: PathConfiger.getEquipItemFrame(color ?? 0),
});

export const weaponFigure = ({ model, color }: ModelRow): WornFigure => ({
  ...{ folder: "Spine/weapon", model, animation: "animation", scaleAndPos: [0.52, 0, -4] },
  frame: color ? PathConfiger.getItemFrame(color) : undefined,
});

export const backFigure = (row: ModelRow, scaleAndPos: readonly number[]): WornFigure => ({
  ...weaponFigure(row),
  ...{ folder: "Spine/back", animation: "stand", scaleAndPos },
});
