/** The kind of an item: the `type` column of `t_item`. */
export enum ItemType {
  Normal = 0,
  RoleExp = 1,
  RoleStar = 2,
  Role = 3,
  Money = 4,
  Equip = 5,
  Skill = 6,
  Colletion = 7,
  SummonBox = 8,
  Pet = 9,
  HangReward = 10,
  Treasure = 11,
  RolePieces = 12,
  /** Gift box. The item's `effect` is the key of its contents in `t_DropReward`. */
  GiftBox = 13,
  ManorManure = 14,
  ManorSeed = 15,
  EquipGem = 16,
  WarriorSpirit = 17,
  /**
   * Choice box: the player takes one of several rewards. The item's `effect` is the key of these rewards in
   * `t_ChoiceBoxReward`.
   */
  ChoiceBox = 18,
  FurnaceFigue = 19,
  PrayLottery1 = 20,
  PrayLottery2 = 21,
  EggLottery1 = 22,
  EggLottery2 = 23,
  Fish = 24,
  GodEquip = 25,
  Mount = 26,
  HiddenWeapons = 27,
  Back = 28,
  InternalDan = 29,
  Fragment = 30,
  Skin = 31,
  FestivalExchange = 32,
  BoxLottery = 33,
}
