export enum BagType {
  Normal = 1,
  Equip = 2,
  Pet = 3,
  Skill = 4,
  Collection = 5,
  /** For boxes that the client opens as soon as they are received. */
  OpenBox = 6,
  EquipGem = 7,
  WarriorSpirit = 8,
  Fish = 9,
  /** Magic equipment that isn't worn. */
  GodEquip = 10,
  InternalDan = 11,
  Fragment = 12,
  GiftBox = 13,
  GodEquipEquiped = 101,
}
