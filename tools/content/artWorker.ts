import { parentPort } from "node:worker_threads";
import { renderSvg } from "../../sandbox/art/render";
import { skeletons } from "../../sandbox/art/skeletons";
import type { Job } from "./Painter";

parentPort!.on("message", ({ id, job }: { id: number; job: Job }) => {
  try {
    parentPort!.postMessage({ id, files: work(job) });
  } catch (error) {
    parentPort!.postMessage({ id, error: error instanceof Error ? error.stack : String(error) });
  }
});

function work(job: Job): Record<string, Uint8Array | string> {
  if ("svg" in job) return { png: renderSvg(job.svg, job.scale).png() };
  const { skeleton, atlas, page } = skeletons[job.skeleton]();
  return { skel: JSON.stringify(skeleton), atlas, png: page };
}
