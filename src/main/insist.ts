import { reportError } from "#engine";
import { LoadingScreen } from "./LoadingScreen";
import { persist } from "./persist";

/** Does what the start can't go on without until it succeeds. When that takes long, the player reads why. */
export async function insist<Result>(what: string, attempt: () => Promise<Result>) {
  const result = await persist(attempt, (failures, error) => {
    reportError(`${what} error`, error);
    LoadingScreen.failed(failures);
  });
  LoadingScreen.recovered();
  return result;
}
