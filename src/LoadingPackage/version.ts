import { host, storage } from "#host";
import { globals } from "../main/globals";
import { retryNow, retryWithBackoff } from "../main/retryWithBackoff";
import { LoadingPHPUtil, type WebReply } from "../NetPackage/Web/boot";
import { LoadingConfig, type VersionRecord } from "./LoadingConfig";

/** Where the content is, and how this build is to behave, in the backend's words. */
export function askVersion() {
  return new Promise<VersionRecord>((resolve, reject) =>
    LoadingPHPUtil.getVersion(
      ({ data }) => resolve(data),
      ({ data }: WebReply) => reject(new Error(String(data))),
    ),
  );
}

/** Where a client that makes way for the next one leaves its version. */
const EARLIER = "earlierVersion";
let question: Promise<boolean> | undefined;

/**
 * A page that stays open over an update has the old code, and asks for files that are gone. So whoever comes back to the
 * login, or enters, asks for the version once more, until the backend answers, and starts anew if it is another one. Who
 * is in the game by then plays on, up to the next login. The answer is whether the client starts anew.
 */
export function restartIfUpdated() {
  if (question) retryNow();
  question ??= askAgain().finally(() => {
    question = undefined;
  });
  return question;
}

async function askAgain() {
  const record = await retryWithBackoff(askVersion, () => {});
  const { version = "" } = LoadingConfig;
  if (!record?.md5 || record.md5 === version || globals.__ENTER_GAME__) return false;
  storage.setItem(EARLIER, version);
  host.restart();
  return true;
}

/** Whether an older client has made way for this one. To be asked once, by whoever tells the player. */
export function wasJustUpdated() {
  const earlier = storage.getItem(EARLIER);
  if (!earlier || earlier === LoadingConfig.version) return false;
  storage.removeItem(EARLIER);
  return true;
}
