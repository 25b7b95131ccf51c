/** Slots for magic equipment: the same as for normal equipment. */
export { EquipType as MagicEquipType } from "./EquipType";
