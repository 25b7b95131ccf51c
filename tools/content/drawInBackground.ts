import { constants, setPriority } from "node:os";
import type { Output } from "./Output";
import { retryWhileDiskFull } from "./writeAtomically";

/** So many files are on their way at a time, which leaves the threads free for what somebody waits for. */
const AT_ONCE = 4;

/** What every player sees first, while the game's code is still being put together. */
const FIRST = /^(uikit_ver\/(login|uipublic|mainui|battlescene)|ui\/login|bg\/login)/;

/**
 * Draws all that is missing while somebody plays already. The process that serves them names what they are waiting for:
 * that comes first, and the rest waits for it.
 */
export async function drawInBackground(output: Output, folder: string) {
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
    await Promise.all(Array.from({ length: AT_ONCE }, drawNext));
  };
  await drawEach(output.undrawn.filter((path) => FIRST.test(path)));
  // From now on somebody may be playing, and the game needs the processor more.
  setPriority(constants.priority.PRIORITY_BELOW_NORMAL);
  await drawEach(output.undrawn);
  process.disconnect?.();
}
