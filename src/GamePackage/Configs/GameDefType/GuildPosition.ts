/**
 * Positions in a guild. The leader has the lowest number, the plain member the highest.
 */
export enum GuildPosition {
  Leader = 1,
  Manager = 2,
  Honey = 3,
  Member = 4,
}
