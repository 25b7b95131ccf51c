import { createCanvas } from "@napi-rs/canvas";
import { OWN_FAMILY } from "../tools/content/fontFiles";

// PixiJS reads the global `navigator` when it is imported, and Node 20 has none.
globalThis.navigator ??= { userAgent: "node", platform: "" } as Navigator;

const { font, setCanvasFactory } = await import("#engine");
// The game's own font, so that texts have the same size on every machine.
font.family = OWN_FAMILY;
setCanvasFactory(
  (width, height) => createCanvas(Math.max(width, 1), Math.max(height, 1)) as unknown as HTMLCanvasElement,
);
