import { reportError } from "./log";

type FrameCallback = (dt: number) => void;

/**
 * The frame clock. In a browser the stage drives it once per frame; a test advances it by hand.
 * Timers, components, tweens and skeletons all get the frame's seconds times `timeScale`.
 */
export class Clock {
  private static readonly phases: FrameCallback[][] & Record<FramePhase, FrameCallback[]> = [[], [], [], []];
  private static scale = 1;
  private static seconds = 0;

  /** Hears that frames go on after a pause in which nobody can have looked: the page was hidden, or the device asleep. */
  static onResume?: () => void;

  /** Frames since the start. */
  static frame = 0;

  /** Missing values and those below 1 count as 1: the game never runs slower than time. */
  static get timeScale() {
    return Clock.scale;
  }
  static set timeScale(value: number) {
    Clock.scale = Math.max(value || 1, 1);
  }

  /** Scaled seconds since the start. */
  static now() {
    return Clock.seconds;
  }

  /** Calls back in every frame; the answer ends it. */
  static onFrame(callback: FrameCallback, phase = FramePhase.Update): () => void {
    Clock.phases[phase] = [...Clock.phases[phase], callback];
    return () => {
      Clock.phases[phase] = Clock.phases[phase].filter((other) => other !== callback);
    };
  }

  /** One frame. A long pause counts as one short step, so that nothing has to catch up. */
  static tick(realSeconds: number) {
    const dt = Math.min(realSeconds, LONGEST_FRAME) * Clock.scale;
    Clock.frame++;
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
    if (realSeconds > LONG_PAUSE) Clock.onResume?.();
  }
}

/** The order in which a frame's work runs. */
export enum FramePhase {
  Update = 0,
  Tween = 1,
  LateUpdate = 2,
  Draw = 3,
}

const LONGEST_FRAME = 0.25;

/** In seconds. */
const LONG_PAUSE = 30;
