import { Clock } from "#engine";
import { stage } from "../../src/main/stage";
import type { FrameCost } from "./orders";

/** Draws each frame that passes meanwhile and notes its cost. What the graphics card does with it isn't counted. */
export async function costOfFrames(canvas: HTMLCanvasElement, pass: () => Promise<void>) {
  const gl = canvas.getContext("webgl2");
  if (!gl) throw new Error("the canvas has no WebGL 2");
  const costs: FrameCost[] = [];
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
    const start = performance.now();
    tick(seconds);
    stage.drawFrame();
    costs.push({ script: performance.now() - start, drawCalls });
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
