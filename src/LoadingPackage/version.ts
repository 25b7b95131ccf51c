import { host } from "#host";
import { persist, retryNow } from "../main/persist";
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

let isAsking = false;

/**
 * A page that stays open over an update has the old code, and asks for files that are gone. So whoever comes back to the
 * login, or enters, asks for the version once more, until the backend answers, and starts anew if it is another one.
 */
export async function restartIfUpdated() {
  if (isAsking) return retryNow();
  isAsking = true;
  const record = await persist(askVersion, () => {});
  isAsking = false;
  if (record?.md5 && record.md5 !== LoadingConfig.version) host.restart();
}
