// What stands in the five small places beside the worn pieces.
import { type ModuleName, PathConfiger } from "#game";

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
  worn(): Worn | undefined;
}

export const treasure: Companion<WornItem> = {
  module: "Collection",
  redKey: "M_Collection",
  // AWAITS CollectionModel: getMaxCollect() gives its row of t_CollectionSkill: itemId, on the equipment frame MainType + 1
  worn: () => undefined,
};

export const spirit: Companion<WornItem> = {
  module: "WarriorSpirit",
  redKey: "M_WarriorSpirit",
  // AWAITS WarriorSpiritModel: the itemId of getPosMaxPos(), unless it is 0
  worn: () => undefined,
};

export const mount: Companion<WornFigure> = {
  module: "Mount",
  redKey: "M_MOUNT",
  // AWAITS MountModel: mountFigure(row of t_MountsModel of the first worn of equipData, "stand" of getMountModelAnimation)
  worn: () => undefined,
};

export const hiddenWeapon: Companion<WornFigure> = {
  module: "HiddenWeapons",
  redKey: "M_HiddenWeapons",
  // AWAITS HiddenWeaponsModel: weaponFigure(row of t_HiddenWeaponsModel of getHiddenWeaponsByRoleid(role)[1])
  worn: () => undefined,
};

export const backDecoration: Companion<WornFigure> = {
  module: "BackDecoration",
  redKey: "M_BackDecoration",
  // AWAITS BackDecorationModel: backFigure(row of t_BackModel of the worn one, getModelPosConfig for mainUi)
  worn: () => undefined,
};

interface ModelRow {
  model?: string;
  color?: number;
}

export const mountFigure = ({ model, color }: ModelRow, animation = "stand"): WornFigure => ({
  ...{ folder: "Spine/mount", model, animation, scaleAndPos: [0.3, 0, -55] },
  frame: PathConfiger.getEquipItemFrame(color ?? 0),
});

export const weaponFigure = ({ model, color }: ModelRow): WornFigure => ({
  ...{ folder: "Spine/weapon", model, animation: "animation", scaleAndPos: [0.45, 0, 0] },
  frame: color ? PathConfiger.getItemFrame(color) : undefined,
});

export const backFigure = (row: ModelRow, scaleAndPos: readonly number[]): WornFigure => ({
  ...weaponFigure(row),
  ...{ folder: "Spine/back", animation: "stand", scaleAndPos },
});
