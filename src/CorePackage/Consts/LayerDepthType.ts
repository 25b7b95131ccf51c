/** The layers of the screen, from back to front. */
export enum LayerDepth {
  /** Holds invisible objects that are kept for reuse. */
  Zero = 0,
  MainUI,
  PopMainUI,
  Window,
  /** Pop-up windows. They are drawn in the same layer as windows, but only the front one of each kind is visible. */
  PopWindow,
  /** Chat, and other panels that open beside a window. */
  WindowUI,
  FaceWindow,
  TipsLow,
  /** Layer for rewards and new heroes. */
  AlertWindow,
  Tips,
  Top,
  /** Layer for announcements, which disappear by themselves. */
  Message,
  Guide,
  Alert,
  RollTips,
  /** Shown while the connection to the server is lost. */
  OverGame,
  UIEffect,
  /** Hides what is drawn left and right of the design area. */
  GAME_FRAME,
}
