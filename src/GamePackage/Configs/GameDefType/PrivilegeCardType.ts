/** The number is also the id of the card's first grade; some cards have higher ones. */
export enum PrivilegeCardType {
  k_Week = 1,
  k_Monthly = 2,
  k_Life = 3,
  k_Ad = 4,
  k_Zhuang_yuan = 5,
  k_mining = 6,
  k_Lian_qi = 9,
  k_Fight = 12,
  k_Research = 14,
  k_Reward = 15,
  k_Fish = 16,
  k_Fire = 17,
  k_SceneBoss = 18,
}
