export enum SexType {
  /** The player hasn't chosen a sex yet. */
  No = 0,
  Male = 1,
  Female = 2,
}
