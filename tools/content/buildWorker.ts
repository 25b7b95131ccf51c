import { parentPort, workerData } from "node:worker_threads";
import { Mistakes } from "./Mistake";

try {
  // Within `try`, so that an error while a module loads is also reported to the parent thread.
  const { buildContent } = await import("./build");
  parentPort!.postMessage({ changed: await buildContent(workerData) });
} catch (error) {
  const mistakes = error instanceof Mistakes ? error.all : [{ file: "sandbox", advice: String(error) }];
  parentPort!.postMessage({
    mistakes: mistakes.map(({ file, line, advice }: Partial<Mistakes["all"][0]>) => [file, line, advice]),
  });
}
