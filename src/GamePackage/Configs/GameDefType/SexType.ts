export enum SexType {
  /** Not chosen yet. */
  No = 0,
  Male = 1,
  Female = 2,
}
