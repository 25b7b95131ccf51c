import { constants, setPriority } from "node:os";
import type { Output } from "./Output";
import { retryWhileDiskFull } from "./writeAtomically";

/** Low, so that threads stay free for files that a player is waiting for. */
const PARALLEL_FILES = 4;

/** Every player sees these first. At the first start they are drawn while the client's code is still being built. */
const FIRST = /^(uikit_ver\/(login|uipublic|mainui|battlescene)|ui\/login|bg\/login)/;

/** The server process sends the paths that players are waiting for, which are drawn first. */
export async function drawRemainingFiles(output: Output, folder: string) {
  // The server process has been killed. Its next start draws the rest.
  const stop = () => process.exit();
  process.once("disconnect", stop);
  const draw = (path: string) => retryWhileDiskFull(() => output.draw(path, folder));
  let urgent: Promise<unknown> = Promise.resolve();
  process.on("message", (path: string) => {
    urgent = Promise.allSettled([urgent, draw(path)]);
  });
  const drawEach = async (all: string[]) => {
    const paths = all.values();
    const drawNext = async () => {
      for (const path of paths) {
        await urgent;
        await draw(path);
      }
    };
    await Promise.all(Array.from({ length: PARALLEL_FILES }, drawNext));
  };
  await drawEach(output.undrawn.filter((path) => FIRST.test(path)));
  // From here on somebody may be playing, and the game needs the processor more than this process.
  setPriority(constants.priority.PRIORITY_BELOW_NORMAL);
  await drawEach(output.undrawn);
  process.off("disconnect", stop);
  process.disconnect?.();
}
