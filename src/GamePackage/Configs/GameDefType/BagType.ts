export enum BagType {
  Normal = 1,
  Equip = 2,
  Pet = 3,
  Skill = 4,
  Collection = 5,
  /** Bag for boxes, which the client opens as soon as they are received. */
  OpenBox = 6,
  EquipGem = 7,
  WarriorSpirit = 8,
  Fish = 9,
  /** Bag for magic equipment that is not worn. */
  GodEquip = 10,
  InternalDan = 11,
  Fragment = 12,
  GiftBox = 13,
  /** Bag for magic equipment that is worn. */
  GodEquipEquiped = 101,
}
