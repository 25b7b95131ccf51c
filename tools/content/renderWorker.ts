/*
 * Renders SVGs to PNG on a worker thread, answering each message with its `id` and a picture or
 * error.
 */
import { parentPort } from "node:worker_threads";
import { renderSvg } from "../../sandbox/art/render";

parentPort!.on("message", ({ id, svg, scale }: { id: number; svg: string; scale: number }) => {
  try {
    parentPort!.postMessage({ id, png: renderSvg(svg, scale).png() });
  } catch (error) {
    parentPort!.postMessage({ id, error: String(error) });
  }
});
