/** The layers of the screen, from back to front. */
export enum LayerDepth {
  /** Holds what waits for its next use; never seen. */
  Zero = 0,
  MainUI,
  PopMainUI,
  Window,
  /** Pop-ups stand among the windows and count as their own kind there. */
  PopWindow,
  /** Chat and what else opens beside a window. */
  WindowUI,
  FaceWindow,
  TipsLow,
  /** Rewards and new heroes. */
  AlertWindow,
  Tips,
  Top,
  /** News that pass by. */
  Message,
  Guide,
  Alert,
  RollTips,
  /** The line to the server is lost. */
  OverGame,
  UIEffect,
  /** Hides what lies left and right of the design. */
  GAME_FRAME,
}
