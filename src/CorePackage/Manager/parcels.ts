import { getFileCache, isDelivered, ParcelReader } from "#engine";
import { AssetUtil } from "../Utils/AssetUtil";
import { FileCacheManager } from "./FileCacheManager";

/**
 * A parcel is a zip of many small files. If at most this fraction of its files is missing on the device, they are
 * downloaded individually.
 */
const MAX_MISSING_SHARE = 1 / 4;

const keyOf = (path: string) => `parcel_${path}`;

export function isMostlyOnDevice(path: string) {
  const { parcels = new Map<string, string>(), serverAddress } = AssetUtil;
  const files = [...parcels].filter(([, parcel]) => parcel === path).map(([name]) => serverAddress + name);
  const missing = files.filter((address) => !isDelivered(address) && !getFileCache()?.has(address));
  return missing.length <= files.length * MAX_MISSING_SHARE;
}

/**
 * The parcel's address before an update: the browser may still have it in its cache. Not needed if the device caches
 * the files individually.
 */
export function earlierAddress(path: string) {
  if (getFileCache()) return undefined;
  const name = FileCacheManager.getStringForKey(keyOf(path), "", false, true);
  return name && name !== AssetUtil.getFileMd5(path) ? AssetUtil.serverAddress + name : undefined;
}

/** Unpacks only the files that the current version still uses. */
export const parcelReader = () =>
  new ParcelReader(AssetUtil.serverAddress, (name) => AssetUtil.parcels?.has(name) ?? false);

/** For `earlierAddress` after the next update. */
export function rememberParcel(path: string) {
  FileCacheManager.setStringForKey(keyOf(path), AssetUtil.getFileMd5(path), false, true);
}
