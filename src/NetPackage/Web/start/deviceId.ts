/*
 * Keeps one device id in memory and storage, so calls agree with each other even if storing it
 * fails.
 */
import { runSafely } from "#engine";
import { storage } from "#host";

const KEY = "deviceId";

let id: string | undefined;

export function getDeviceId() {
  id ??= storage.getItem(KEY) || undefined;
  if (!id) {
    const made = `D${Date.now()}${Math.floor(Math.random() * 1e9)}`;
    id = made;
    runSafely("the device id was not stored", () => storage.setItem(KEY, made));
  }
  return id;
}
