/*
 * Builds the paths of pictures from codes, qualities and icon names. Nearly all methods only put
 * their argument into a fixed pattern and don't check that such a picture exists. `getItemIcon`
 * and `getHeroIcon` first look into the tables, so they take codes, while `getBaseItemIcon`
 * expects the icon's name.
 */
import { DynamicConfigData } from "../../Configs/DynamicConfigData";

type Name = string | number;

export class PathConfiger {
  /** `size` is "S" for small cells. */
  static getItemFrame(quality: number, size = "") {
    // Quality 3 with the size "S" gives `itemFrameS_3.png`.
    return `Icon/itemFrame/itemFrame${size}_${quality}.png`;
  }

  /** Quality 0 is the empty frame. */
  static getEquipItemFrame(quality: number, _size = "") {
    return `Icon/equipItemFrame/colorBg${quality}.png`;
  }

  /** 1 to 10 for equipment, 11 for a treasure, 12 for a spirit. */
  static getEquipItemDefIcon(slot: number) {
    return `Icon/equipItemFrame/def${slot}.png`;
  }

  static getMagicEquipItemDefIcon(slot: number) {
    return `Icon/godEquipItemFrame/def${slot}.png`;
  }

  static getMountFrame(quality: number) {
    return `Icon/mountFrame/MountFrame_${quality}.png`;
  }

  static getWeaponFrame(quality: number) {
    return `Icon/weaponFrame/WeaponFrame_${quality}.png`;
  }

  static getCollectionFrame(frame: number) {
    return `Icon/collectionFrame/frame${frame}.png`;
  }

  static getItemIcon(code: Name) {
    // A code without a row is used as the icon's name. 0 or an empty code gives an empty path
    // instead of one to a picture named "0".
    return code ? PathConfiger.getBaseItemIcon(DynamicConfigData.t_item?.[code]?.icon ?? code) : "";
  }

  static getBaseItemIcon(icon: Name) {
    return `Icon/item/${icon}.png`;
  }

  /** @published */
  static getHeroIcon(hero: Name) {
    // Goes from the hero to its item and then to that item's icon. For an unknown hero the empty
    // code makes `getItemIcon` return an empty path.
    return PathConfiger.getItemIcon(DynamicConfigData.t_Hero?.[hero]?.itemId ?? "");
  }

  static getSkillIcon(icon: Name) {
    return `Icon/skill/${icon}.png`;
  }

  static getAttrIcon(attribute: number) {
    return `Icon/attr/${attribute}.png`;
  }

  static getCareerIcon(icon: Name) {
    // No icon gives an empty path, not `Icon/career/.png`.
    return icon ? `Icon/career/${icon}.png` : "";
  }

  static getApperanceIcon(icon: Name) {
    return `Icon/appearance/${icon}.png`;
  }

  static getRechargeIcon(icon: Name) {
    // The word is repeated in the file's name: 5 gives `recharge5.png`.
    return `Icon/recharge/recharge${icon}.png`;
  }

  static getBg(file: string) {
    // Unlike the icons, `file` must bring its own extension.
    return `Bg/${file}`;
  }

  static getArenaTitlePath(title: Name) {
    return `UI/Arena/${title}.png`;
  }

  static getSpineWeapon(weapon: Name) {
    return `Spine/equip/${weapon}.png`;
  }

  static GetTravelAtlasIcon(picture: Name) {
    return `Icon/SmallGame/${picture}.png`;
  }

  static GetWiveIcon(picture: Name) {
    return `UI/Wive/${picture}.png`;
  }
}
