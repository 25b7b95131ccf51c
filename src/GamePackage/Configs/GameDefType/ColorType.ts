/** Qualities of items. */
export enum ColorType {
  /**
   * The numbers run from 1 to 10 without a gap, so 0 names no quality.
   */
  White = 1,
  Green = 2,
  Blue = 3,
  Purple = 4,
  Yellow = 5,
  Orange = 6,
  Red = 7,
  Pink = 8,
  Colours = 9,
  Golden = 10,
}
