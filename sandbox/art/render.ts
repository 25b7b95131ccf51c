import { Resvg } from "@resvg/resvg-js";

export interface Rendering {
  width: number;
  height: number;
  png(): Uint8Array;
  /** Four bytes per pixel, with colours multiplied by alpha. */
  rgba(): Uint8Array;
}

/** Text isn't supported. */
export function renderSvg(svg: string, scale: number): Rendering {
  const image = new Resvg(svg, {
    fitTo: { mode: "zoom", value: scale },
    font: { loadSystemFonts: false },
  }).render();
  return {
    width: image.width,
    height: image.height,
    png: () => image.asPng(),
    rgba: () => image.pixels,
  };
}
