/** From back to front. */
export enum LayerDepth {
  /** Invisible objects, which are kept for reuse. */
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
  /** Pop-ups that cover the windows below them, such as rewards and new heroes. */
  AlertWindow,
  Tips,
  Top,
  /** Announcements, which disappear by themselves. */
  Message,
  Guide,
  Alert,
  RollTips,
  /** Covers over the whole game, such as the one that is shown while the connection to the server is lost. */
  OverGame,
  UIEffect,
  /** Hides what is drawn left and right of the design area. */
  GAME_FRAME,
}
