/*
 * Turns one job at a time into the bytes of its files, keyed by file ending. `serve` queues the
 * jobs and sends the replies, and the handler tells a job's kind by a property that the other
 * kinds lack.
 */
import { readFileSync } from "node:fs";
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { renderSvg } from "../../sandbox/art/render";
import { sounds } from "../../sandbox/art/sounds";
import type { Job } from "./ArtMaker";
import { withoutProfile } from "./removeWebpProfile";
import { makeSkeleton } from "./skeletons";
import { serve } from "./ThreadPool";

serve(async (job: Job): Promise<Record<string, Uint8Array>> => {
  if ("svg" in job) return { png: renderSvg(job.svg, job.scale).png() };
  if ("sound" in job) return { sound: sounds[job.sound]() };
  if ("skeleton" in job) {
    const { skeleton, atlas, page } = await makeSkeleton(job.skeleton, job.file);
    const encoder = new TextEncoder();
    // The skeleton travels as JSON text in bytes, since every result has to be a `Uint8Array`.
    return { skel: encoder.encode(JSON.stringify(skeleton)), atlas: encoder.encode(atlas), png: page };
  }
  if ("font" in job) {
    // Imported here, so that only threads that get a font job load the package.
    const { default: subsetFont } = await import("subset-font");
    return { woff2: await subsetFont(readFileSync(job.font), job.characters, { targetFormat: "woff2" }) };
  }
  if ("pieces" in job) {
    const page = createCanvas(job.width, job.height);
    // One after the other, so the pieces are drawn in the order of the list.
    for (const { png, x, y } of job.pieces) page.getContext("2d").drawImage(await loadImage(png), x, y);
    return { png: page.toBuffer("image/png") };
  }
  // Only the job with `as` is left here: the PNG is decoded and encoded again at its own size.
  const image = await loadImage(job.png);
  const canvas = createCanvas(image.width, image.height);
  canvas.getContext("2d").drawImage(image, 0, 0);
  if (job.as === "jpeg") return { jpeg: canvas.toBuffer("image/jpeg", job.quality) };
  return { webp: withoutProfile(canvas.toBuffer("image/webp", job.quality)) };
});
