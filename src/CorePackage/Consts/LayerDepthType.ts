/** From back to front. */
export enum LayerDepth {
  /** Out of sight: objects that are kept for reuse, or must go on while their screen is hidden. */
  Zero = 0,
  MainUI,
  PopMainUI,
  Window,
  /** Drawn in the layer `Window` too, but hide only each other, not the window behind them. */
  PopWindow,
  /** The chat, and other panels that open over a window without hiding it. */
  WindowUI,
  FaceWindow,
  TipsLow,
  /** Pop-ups, such as rewards, that don't hide those in `PopWindow`. */
  AlertWindow,
  Tips,
  Top,
  /** Notices that disappear by themselves, and the loading sign. */
  Message,
  Guide,
  Alert,
  RollTips,
  /** Covers such as `ReconnectCover`. */
  OverGame,
  UIEffect,
  /** The landscape left and right of the design area. It hides what the game draws there. */
  GAME_FRAME,
}
