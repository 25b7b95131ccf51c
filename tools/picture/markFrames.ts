import { Clock } from "#engine";
import { stage } from "../../src/main/stage";
import { MARKS } from "./orders";

/** Draws and marks each frame that passes meanwhile, and tells its draw calls. The graphics card's work lies outside the marks. */
export async function markFrames(canvas: HTMLCanvasElement, pass: () => Promise<void>) {
  const gl = canvas.getContext("webgl2");
  if (!gl) throw new Error("the canvas has no WebGL 2");
  const costs: number[] = [];
  let drawCalls = 0;
  for (const name of [
    "drawElements",
    "drawArrays",
    "drawElementsInstanced",
    "drawArraysInstanced",
  ] as const) {
    const draw = WebGL2RenderingContext.prototype[name];
    gl[name] = (...parts: number[]) => {
      drawCalls++;
      Reflect.apply(draw, gl, parts);
    };
  }
  const { tick } = Clock;
  Clock.tick = (seconds) => {
    drawCalls = 0;
    console.timeStamp(MARKS.frameBegins);
    tick(seconds);
    stage.drawFrame();
    console.timeStamp(MARKS.frameEnds);
    costs.push(drawCalls);
    // Reading a pixel waits for the card, so that the next frame doesn't.
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  };
  try {
    await pass();
  } finally {
    Clock.tick = tick;
  }
  return costs;
}
