import { reportError } from "#engine";
import { LoadingScreen } from "./LoadingScreen";
import { retryWithBackoff } from "./retryWithBackoff";

/** Does what the start can't go on without until it succeeds. When that takes long, the player reads why. */
export async function retryWithNotice<Result>(what: string, attempt: () => Promise<Result>) {
  const result = await retryWithBackoff(attempt, (failures, error) => {
    reportError(`${what} error`, error);
    LoadingScreen.failed(failures);
  });
  LoadingScreen.recovered();
  return result;
}
