import { parentPort } from "node:worker_threads";
import { createCanvas, loadImage } from "@napi-rs/canvas";
import { renderSvg } from "../../sandbox/art/render";
import { skeletons } from "../../sandbox/art/skeletons";
import { sounds } from "../../sandbox/art/sounds";
import type { Job } from "./Painter";

parentPort!.on("message", async ({ id, job }: { id: number; job: Job }) => {
  try {
    parentPort!.postMessage({ id, files: await work(job) });
  } catch (error) {
    parentPort!.postMessage({ id, error: error instanceof Error ? error.stack : String(error) });
  }
});

async function work(job: Job): Promise<Record<string, Uint8Array | string>> {
  if ("svg" in job) return { png: renderSvg(job.svg, job.scale).png() };
  if ("sound" in job) return { sound: sounds[job.sound]() };
  if ("skeleton" in job) {
    const { skeleton, atlas, page } = skeletons[job.skeleton]();
    return { skel: JSON.stringify(skeleton), atlas, png: page };
  }
  const image = await loadImage(job.png);
  const canvas = createCanvas(image.width, image.height);
  canvas.getContext("2d").drawImage(image, 0, 0);
  return { [job.as]: await canvas.encode(job.as, job.quality) };
}
