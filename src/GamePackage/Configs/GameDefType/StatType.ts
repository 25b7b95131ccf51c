/** The player's payment statistics. */
export enum StatType {
  ChargeEmoney = 1,
  ChargeRmb = 2,
  ConsumeEmoney = 3,
  ChargeItem = 4,
  FirstRmb = 5,
  /** Real money that the player has paid, in hundredths, such as cents. */
  ChargeRmbReal = 6,
}
