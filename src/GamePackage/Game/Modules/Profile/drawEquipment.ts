/*
 * Draws what another player wears into the slots of the profile: companions, gear and magic gear.
 * Which pieces are worn comes from the loaded panel data, while their looks come from the viewer's
 * own models and config tables. `PlayerInfoView` calls the first two functions when it opens, and
 * `drawMagicGear` when its gear panel is switched.
 */
import {
  AppearanceType,
  BackModelPosType,
  BagType,
  BindManager,
  backFigure,
  DynamicConfigData,
  EQUIP_SLOTS,
  FIRST_CAREER,
  type GodEquipHole,
  ItemsUtil,
  ModelManager,
  mountFigure,
  PathConfiger,
  PLACEHOLDER,
  PlayerFigure,
  showFigureInSlot,
  showItemInSlot,
  weaponFigure,
} from "#game";
import type { Part } from "#uikit";

type Panel = Records["PlayerPanelData"];

/**
 * If nothing is worn or the id is unknown, there is no config row. `&&` then hands that empty
 * value to the slot without building a figure from it.
 */
export function drawCompanions({ ui }: Part<"Player/InfoStage">, { useAppearance: worn, mount = 0 }: Panel) {
  const { MountModel, HiddenWeaponsModel, BackDecorationModel } = ModelManager;
  const { Mount, Artifact, Back } = AppearanceType;
  const mountRow = MountModel.getModelConfigs()[mount];
  // The mount's animation depends on its level, so the row is looked up by mount and then by the
  // level in the worn appearance.
  const stars = DynamicConfigData.t_MountSeniorAttr[mount]?.[PlayerFigure.getAppearanceLevel(worn, Mount)];
  showFigureInSlot(ui.mainEquipBigItem2, mountRow && mountFigure(mountRow, MountModel.getSpineAnim(stars)));
  const weapon = HiddenWeaponsModel.getModelConfigs()[PlayerFigure.getAppearanceId(worn, Artifact)];
  showFigureInSlot(ui.mainEquipBigItem3, weapon && weaponFigure(weapon));
  const back = BackDecorationModel.getModelConfigs()[PlayerFigure.getAppearanceId(worn, Back)];
  showFigureInSlot(
    ui.mainEquipBigItem4,
    back && backFigure(back, BackDecorationModel.getModelPosConfig(back.id, BackModelPosType.mainUi)),
  );
}

export function drawGear({ ui }: Part<"Player/InfoGear">, panel: Panel) {
  for (const type of EQUIP_SLOTS) {
    const [slot, piece] = [ui[`equip${type}`].ui, panel.equips?.[type]];
    BindManager.bindEquipItemCell(slot.itemCell).setWearData(piece, careerOf(panel));
    slot.default.url = PathConfiger.getEquipItemDefIcon(type);
    // The slot's default icon is shown just while no piece covers it.
    slot.default.visible = !piece;
  }
  ui.equip11.ui.default.url = PathConfiger.getEquipItemDefIcon(PLACEHOLDER.treasure);
  ui.equip12.ui.default.url = PathConfiger.getEquipItemDefIcon(PLACEHOLDER.spirit);
  // These two slots aren't part of `EQUIP_SLOTS`. The models choose which single piece represents
  // the collection and the spirits, and a missing record is passed as an empty one.
  showItemInSlot(ui.equip11, ModelManager.CollectionModel.lastWorn(panel.collectionEquip ?? {}));
  showItemInSlot(ui.equip12, ModelManager.WarriorSpiritModel.bestWorn(panel.warriorSpiritEquip ?? {}));
}

export function drawMagicGear({ ui }: Part<"Player/InfoGear">, panel: Panel) {
  ui.magicEquips.fill(EQUIP_SLOTS, (slot, type) => {
    const cell = BindManager.bindMagicEquipItemCell(slot.ui.itemCell);
    // The piece belongs to another player, so the cell is for looking only.
    cell.isCantOperate = true;
    cell.setEquipType(type, true);
    cell.setWearData(magicPieceIn(panel, type), careerOf(panel));
  });
}

/** Without a career, the equipment's cells would use that of the player who is looking. */
const careerOf = ({ career }: Panel) => career || FIRST_CAREER;

/**
 * The hole only holds the id of the worn item, and the item itself lies in the bag of equipped
 * magic gear. If either is missing, the result is undefined.
 */
function magicPieceIn({ godEquip, bagInfos }: Panel, type: number): GodEquipHole | undefined {
  const hole = godEquip?.holeDatas?.[type];
  const data = bagInfos?.[BagType.GodEquipEquiped]?.items?.[hole?.wearItemId ?? 0];
  if (!hole || !data) return undefined;
  const itemData = ItemsUtil.createItemData({ data });
  itemData.setBagType(BagType.GodEquipEquiped);
  // A copy, so that the panel's own hole data doesn't gain the item.
  return { ...hole, itemData };
}
