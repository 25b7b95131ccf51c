import { reportError } from "./errorReporting";

type FrameCallback = (dt: number) => void;

/**
 * The frame clock. In a browser the stage advances it once per frame; tests do so by hand. Timers, components, tweens
 * and skeletons get the frame's duration in seconds, multiplied by `timeScale`.
 */
export class Clock {
  private static readonly phases: FrameCallback[][] & Record<FramePhase, FrameCallback[]> = [[], [], [], []];
  private static scale = 1;
  private static seconds = 0;

  /** Called when frames continue after a long pause: the page was hidden, or the device was asleep. */
  static onResume?: () => void;

  static frame = 0;
  /** Real duration of the last frame, in seconds. */
  static frameSeconds = 0;

  static get timeScale() {
    return Clock.scale;
  }
  static set timeScale(value: number) {
    Clock.scale = Math.max(value || 1, 1);
  }

  /** Seconds of game time since the start. */
  static now() {
    return Clock.seconds;
  }

  static onFrame(callback: FrameCallback, phase = FramePhase.Update): () => void {
    Clock.phases[phase] = [...Clock.phases[phase], callback];
    return () => {
      Clock.phases[phase] = Clock.phases[phase].filter((other) => other !== callback);
    };
  }

  /** A long pause counts as one short step, so that nothing has to catch up. */
  static tick(realSeconds: number) {
    const dt = Math.min(realSeconds, MAX_FRAME_SECONDS) * Clock.scale;
    Clock.frame++;
    Clock.frameSeconds = realSeconds;
    Clock.seconds += dt;
    for (const callbacks of Clock.phases) {
      for (const callback of callbacks) {
        try {
          callback(dt);
        } catch (error) {
          reportError("a frame callback failed", error);
        }
      }
    }
    if (realSeconds > LONG_PAUSE_SECONDS) Clock.onResume?.();
  }
}

/** In the order in which they run. */
export enum FramePhase {
  Update = 0,
  Tween = 1,
  LateUpdate = 2,
  Draw = 3,
}

const MAX_FRAME_SECONDS = 0.25;

const LONG_PAUSE_SECONDS = 30;
