/*
 * Draws boxes with round corners in any size and colour from one white disc, which is created for
 * the first box and shared by all later ones. Each box cuts the disc into quarters for its
 * corners, and scales itself so that the quarters get the wanted radius.
 */
import { CanvasSource, Color, Texture } from "pixi.js";
import { context2d, createCanvas } from "./createCanvas";
import type { Insets } from "./NineSliceMesh";
import { PictureView } from "./pixiViews";

/** Of the disc whose quarters are the round corners, in pixels. */
const RADIUS = 64;
/**
 * The quarters take up the whole texture, so the parts between them stretch its middle lines.
 */
const QUARTERS: Insets = [RADIUS, RADIUS, RADIUS, RADIUS];

let disc: Texture | undefined;

function drawDisc() {
  const resource = createCanvas(2 * RADIUS, 2 * RADIUS);
  const context = context2d(resource);
  // White, so that the tint gives exactly the fill colour.
  context.fillStyle = "#FFFFFF";
  context.arc(RADIUS, RADIUS, RADIUS, 0, 2 * Math.PI);
  context.fill();
  return new Texture({
    source: new CanvasSource({ resource, autoGenerateMipmaps: true, mipmapFilter: "nearest" }),
  });
}

/** A nine-slice picture, because shapes drawn by PixiJS have rough edges. */
export class RoundedBox extends PictureView {
  constructor() {
    super((disc ??= drawDisc()));
    this.slice(QUARTERS);
  }

  draw(width: number, height: number, radius: number, fill: string) {
    const color = new Color(fill);
    // For 200 x 50 with radius 12, the scale is 12 / 64 = 0.1875, and the size is divided by it to
    // make up for that. The radius and both sides must be above 0. Children of the box would be
    // scaled too.
    const scale = Math.min(radius, width / 2, height / 2) / RADIUS;
    this.scale.set(scale);
    this.setDisplaySize(width / scale, height / scale);
    this.tint = color.toNumber();
    this.alpha = color.alpha;
  }
}
