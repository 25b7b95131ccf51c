/** The slots of worn magic equipment are those of worn equipment. */
export { EquipType as MagicEquipType } from "./EquipType";
