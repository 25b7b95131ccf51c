/**
 * Three subjects numbered from 1, so 0 stands for none of them.
 */
export enum SubscripType {
  HangUp = 1,
  Tunnel = 2,
  Research = 3,
}
