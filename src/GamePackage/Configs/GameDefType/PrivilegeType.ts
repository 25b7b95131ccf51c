/**
 * Kinds of privileges. `CopyItem1` to `CopyItem4` have the same numbers as `Copy1` to `Copy4` in
 * `CopyType`.
 */
export enum PrivilegeType {
  CopyItem1 = 1,
  CopyItem2 = 2,
  CopyItem3 = 3,
  CopyItem4 = 4,
  CopyWipeup = 5,
  Contract = 6,
  Summon = 7,
  RunChampionship = 8,
}
