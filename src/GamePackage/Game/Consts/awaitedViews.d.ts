/**
 * Screens that the code asks for by name although their feature isn't built yet. Opening one logs a line. A name
 * leaves this list when its screen comes.
 */
interface AwaitedViews {
  ActivityPreviewView: unknown;
  BroadcastView: unknown;
  EnumView: unknown;
  DreamlandRankView: unknown;
  GetCardsView: unknown;
  GetCardsView: unknown;
  FirstRechargeNewGiftView2: unknown;
  GmTestView: unknown;
  MagicEquipComparisonView: unknown;
  MagicEquipDisposeMainView: unknown;
  ManorOtherView: unknown;
  ParkingMainView: unknown;
  PowerSavingView: unknown;
  SceneModeSettingView: unknown;
  PublcRankView: unknown;
}
