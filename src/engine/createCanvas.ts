/**
 * Creates canvases through a replaceable factory. It is looked up at each call, so without a
 * document another must be set before the first canvas is made.
 */
export type Canvas = HTMLCanvasElement | OffscreenCanvas;

let create = (width: number, height: number): Canvas => {
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  return canvas;
};

export const createCanvas = (width: number, height: number) => create(width, height);

/** For Node.js, which has no document. */
export function setCanvasFactory(factory: typeof create) {
  create = factory;
}

export function context2d(canvas: Canvas) {
  return canvas.getContext("2d") as CanvasRenderingContext2D;
}
