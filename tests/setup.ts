import { createCanvas } from "@napi-rs/canvas";

// PixiJS looks at the navigator while it is imported; Node 20 has none.
globalThis.navigator ??= { userAgent: "node", platform: "" } as Navigator;

const { useCanvas } = await import("#engine");
useCanvas(
  (width, height) => createCanvas(Math.max(width, 1), Math.max(height, 1)) as unknown as HTMLCanvasElement,
);
