/** The layers of the screen, from back to front. */
export enum LayerDepth {
  /** The layer that holds invisible objects, which are kept for reuse. */
  Zero = 0,
  MainUI,
  PopMainUI,
  Window,
  /** Pop-up windows. They are drawn in the layer `Window` too, but hide only each other, not the window behind them. */
  PopWindow,
  /** The layer of the chat, and of other panels that open over a window without hiding it. */
  WindowUI,
  FaceWindow,
  TipsLow,
  /** Layer for pop-ups that cover the windows below them, such as rewards and new heroes. */
  AlertWindow,
  Tips,
  Top,
  /** Layer for announcements, which disappear by themselves. */
  Message,
  Guide,
  Alert,
  RollTips,
  /**
   * The layer of covers over the whole game, such as the one that is shown while the connection to the server is lost.
   */
  OverGame,
  UIEffect,
  /** The layer that hides what is drawn left and right of the design area. */
  GAME_FRAME,
}
