export { EquipType as MagicEquipType } from "./EquipType";
