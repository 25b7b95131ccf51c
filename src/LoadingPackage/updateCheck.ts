import { host, storage } from "#host";
import { globals } from "../main/globals";
import { retryNow, retryWithBackoff } from "../main/retryWithBackoff";
import { LoadingPHPUtil, type WebReply } from "../NetPackage/Web/start";
import { LoadingConfig, type VersionRecord } from "./LoadingConfig";

export function fetchVersionRecord() {
  return new Promise<VersionRecord>((resolve, reject) =>
    LoadingPHPUtil.getVersion(
      ({ data }) => resolve(data),
      ({ data }: WebReply) => reject(new Error(String(data))),
    ),
  );
}

/** In storage while the client restarts for an update. */
const OLD_VERSION_KEY = "earlierVersion";
let runningCheck: Promise<boolean> | undefined;

/**
 * A page that stays open would otherwise run old code and request deleted files. Called when the player returns to the
 * login screen or enters the game; retries until the backend replies. A player who is in the game by then isn't
 * interrupted. Returns whether the client restarts.
 */
export function restartIfUpdated() {
  if (runningCheck) retryNow();
  runningCheck ??= checkForUpdate().finally(() => {
    runningCheck = undefined;
  });
  return runningCheck;
}

async function checkForUpdate() {
  const record = await retryWithBackoff(fetchVersionRecord, () => {});
  const { version = "" } = LoadingConfig;
  if (!record?.md5 || record.md5 === version || globals.__ENTER_GAME__) return false;
  storage.setItem(OLD_VERSION_KEY, version);
  host.restart();
  return true;
}

/** True only once per update. */
export function wasJustUpdated() {
  const earlier = storage.getItem(OLD_VERSION_KEY);
  if (!earlier || earlier === LoadingConfig.version) return false;
  storage.removeItem(OLD_VERSION_KEY);
  return true;
}
