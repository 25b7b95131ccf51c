import { createCanvas } from "@napi-rs/canvas";
import { OWN_FAMILY } from "../tools/content/ownFont";

// PixiJS looks at the navigator while it is imported; Node 20 has none.
globalThis.navigator ??= { userAgent: "node", platform: "" } as Navigator;

const { font, setCanvasFactory } = await import("#engine");
// Texts measure alike on every machine, whatever fonts it has.
font.family = OWN_FAMILY;
setCanvasFactory(
  (width, height) => createCanvas(Math.max(width, 1), Math.max(height, 1)) as unknown as HTMLCanvasElement,
);
