import { Clock, FramePhase, runSafely } from "#engine";
import { host } from "#host";
import { type UIComponent, UIRoot } from "#uikit";

/** A part with at most this many children is drawn together with others. */
const FEW_CHILDREN = 3;

export type Steps = Generator<void, void, void>;

/**
 * Lets the browser draw frames between the steps; with `unseenFor` only every so many milliseconds. `last` runs at the
 * end of a frame, so that the work that it schedules, such as list items, is done in the next frame. Returns a function
 * that cancels everything.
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

/**
 * Draws the screen invisibly, part by part, so that its textures and batches are on the GPU before it is first shown.
 */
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
