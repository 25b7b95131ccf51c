import { runSafely } from "#engine";
import { storage } from "#host";

const KEY = "deviceId";

let id: string | undefined;

/** A random id, created at the first start and stored. */
export function getDeviceId() {
  id ??= storage.getItem(KEY) || undefined;
  if (!id) {
    const made = `D${Date.now()}${Math.floor(Math.random() * 1e9)}`;
    id = made;
    runSafely("the device id was not stored", () => storage.setItem(KEY, made));
  }
  return id;
}
