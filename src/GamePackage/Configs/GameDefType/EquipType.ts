/** Slots of worn equipment. */
export enum EquipType {
  Attack = 1,
  Cap = 2,
  Face = 3,
  Scapula = 4,
  Clothing = 5,
  Bracelet = 6,
  Glove = 7,
  Belt = 8,
  Kneelet = 9,
  Shoe = 10,
}
