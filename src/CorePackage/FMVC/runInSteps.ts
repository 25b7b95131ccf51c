import { Clock, FramePhase, runSafely } from "#engine";
import { host } from "#host";
import { type UIComponent, UIRoot } from "#uikit";

/** Parts with no more children than this are drawn along with the next large one. */
const FEW_CHILDREN = 3;

/** Work that pauses now and then. */
export type Steps = Generator<void, void, void>;

/**
 * Does the steps one after the other, and lets the device draw between them, or only after so many milliseconds. What
 * comes last has the end of a frame, so that what it starts for the next one, such as the rows of lists, doesn't add to
 * it. The answer gives it all up.
 */
export function runInSteps(what: string, steps: Steps, last: () => void, unseenFor?: number) {
  let isWanted = true;
  const run = async () => {
    for (let isDone = false; !isDone; ) {
      await host.yieldToMain?.(unseenFor);
      if (!isWanted) return;
      isDone = true;
      runSafely(`${what} can't be prepared`, () => (isDone = !!steps.next().done));
    }
    const stop = Clock.onFrame(() => {
      stop();
      if (isWanted) last();
    }, FramePhase.LateUpdate);
  };
  void run();
  return () => {
    isWanted = false;
  };
}

/** Draws a screen invisibly, a part more in each step, so that the graphics card knows all of it when it is first shown. */
export function* warmUpScreen(screen: UIComponent): Steps {
  const { stage } = UIRoot.instance;
  const parts = screen.children.filter(({ node }) => node.active);
  for (const { node } of parts) node.isDrawn = false;
  screen.alpha = 0;
  UIRoot.instance.addChild(screen, 0);
  for (const { node } of parts) {
    yield;
    node.isDrawn = true;
    if (node.children.length > FEW_CHILDREN) stage.drawFrame();
  }
  yield;
  stage.drawFrame();
  screen.removeFromParent();
  screen.alpha = 1;
}
