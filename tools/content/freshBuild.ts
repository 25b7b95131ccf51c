import { parentPort, workerData } from "node:worker_threads";
import { buildContent } from "./build";
import { Mistakes } from "./Mistake";

try {
  parentPort!.postMessage({ changed: await buildContent(workerData) });
} catch (error) {
  if (!(error instanceof Mistakes)) throw error;
  parentPort!.postMessage({ mistakes: error.all.map(({ file, line, advice }) => [file, line, advice]) });
}
