/**
 * Numbers what research can improve, from attributes to idling online and offline.
 */
export enum ResearchEffectType {
  Attr = 1,
  IronAxeSpeed = 2,
  IronAxeLimit = 3,
  MineGain = 4,
  ResearchTime = 5,
  OnhookOnline = 6,
  OnhookOffline = 7,
}
