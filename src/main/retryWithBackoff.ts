/*
 * Repeats an attempt until it succeeds, with growing pauses in between. Each pause puts its `goOn`
 * into the shared set `waiting`, where `retryNow` finds it and can end the pause early.
 */
import { later } from "#engine";

const FIRST_DELAY_SECONDS = 0.5;
const MAX_DELAY_SECONDS = 10;

const waiting = new Set<() => void>();

export async function retryWithBackoff<Result>(
  attempt: () => Promise<Result>,
  onFailure: (failures: number, error: unknown) => void,
): Promise<Result> {
  // The pauses last 0.5, 1, 2, 4 and 8 s, then 10 s each.
  for (
    let failures = 1, wait = FIRST_DELAY_SECONDS;
    ;
    failures++, wait = Math.min(wait * 2, MAX_DELAY_SECONDS)
  ) {
    try {
      // Without `await`, a rejection would leave the function instead of reaching the `catch`.
      return await attempt();
    } catch (error) {
      onFailure(failures, error);
      await pause(wait);
    }
  }
}

export function retryNow() {
  for (const goOn of [...waiting]) goOn();
}

function pause(seconds: number) {
  return new Promise<void>((resolve) => {
    const goOn = () => {
      // If `retryNow` ends the pause, its timer is still running and has to be stopped.
      stop();
      waiting.delete(goOn);
      resolve();
    };
    const stop = later(seconds, goOn);
    waiting.add(goOn);
  });
}
