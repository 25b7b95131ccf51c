/** Payment statistics. */
export enum StatType {
  ChargeEmoney = 1,
  ChargeRmb = 2,
  ConsumeEmoney = 3,
  ChargeItem = 4,
  FirstRmb = 5,
  /** Real money, in hundredths. */
  ChargeRmbReal = 6,
}
