import { Clock } from "#engine";
import { stage } from "../../src/main/stage";
import { countDrawCalls } from "./countDrawCalls";
import { MARKS } from "./pageProtocol";

/** Also draws each frame during `run`. Returns the draw calls of each. */
export async function markFramesInTrace(canvas: HTMLCanvasElement, run: () => Promise<void>) {
  const { gl, calls } = countDrawCalls(canvas);
  const costs: number[] = [];
  const { tick } = Clock;
  Clock.tick = (seconds) => {
    calls.count = 0;
    console.timeStamp(MARKS.frameBegins);
    tick(seconds);
    stage.drawFrame();
    console.timeStamp(MARKS.frameEnds);
    costs.push(calls.count);
    // Reading a pixel waits until the graphics card has drawn this frame, so that the next one's time doesn't include
    // that.
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  };
  try {
    await run();
  } finally {
    Clock.tick = tick;
  }
  return costs;
}
