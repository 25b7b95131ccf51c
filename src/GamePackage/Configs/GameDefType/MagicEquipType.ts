/** Magic equipment has the same slots as normal equipment. */
export { EquipType as MagicEquipType } from "./EquipType";
