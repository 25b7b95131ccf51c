/**
 * Wraps a canvas's WebGL 2 draw functions so that each call is counted and still carried out.
 */
const DRAWING = ["drawElements", "drawArrays", "drawElementsInstanced", "drawArraysInstanced"] as const;

/** From now on. */
export function countDrawCalls(canvas: HTMLCanvasElement) {
  const gl = canvas.getContext("webgl2");
  if (!gl) throw new Error("the canvas has no WebGL 2");
  const calls = { count: 0 };
  for (const name of DRAWING) {
    // Taken from the prototype, so wrapping the same canvas again doesn't count calls twice.
    const draw = WebGL2RenderingContext.prototype[name];
    gl[name] = (...parts: number[]) => {
      calls.count++;
      Reflect.apply(draw, gl, parts);
    };
  }
  return { gl, calls };
}
