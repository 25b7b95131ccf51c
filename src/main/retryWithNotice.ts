/*
 * Repeats an attempt until it succeeds, and tells the error report and the loading screen about
 * each failure.
 */
import { reportError } from "#engine";
import { LoadingScreen } from "./LoadingScreen";
import { retryWithBackoff } from "./retryWithBackoff";

/** For required steps of the start. */
export async function retryWithNotice<Result>(what: string, attempt: () => Promise<Result>) {
  const result = await retryWithBackoff(attempt, (failures, error) => {
    reportError(`${what} error`, error);
    LoadingScreen.failed(failures);
  });
  // Also runs when the first attempt succeeds, without a failure before it.
  LoadingScreen.recovered();
  return result;
}
