export enum ManorLogType {
  Harvested = 1,
  Sowed = 2,
  Manured = 3,
  Stole = 4,
  WasDrivenOut = 5,
  DroveOut = 6,
  WasRobbed = 7,
}

/** The player's own work is no news. */
export const isNews = ({ id }: { id: ManorLogType }) => id > ManorLogType.Manured;
