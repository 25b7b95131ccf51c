import { getFileCache, isDelivered, openParcel } from "#engine";
import { AssetUtil } from "../Utils/AssetUtil";
import { FileCacheManager } from "./FileCacheManager";

/** An update rarely changes more of a parcel than this share of its files. */
const FEW = 1 / 4;

const keyOf = (path: string) => `parcel_${path}`;

/** All but a few files of a parcel are on the device: the few come one by one. */
export function isMostlyHere(path: string) {
  const { parcels = new Map<string, string>(), serverAddress } = AssetUtil;
  const files = [...parcels].filter(([, parcel]) => parcel === path).map(([name]) => serverAddress + name);
  const missing = files.filter((address) => !isDelivered(address) && !getFileCache()?.has(address));
  return missing.length <= files.length * FEW;
}

/** Where the parcel lay before an update, if it was another: browsers, which keep no single files of it, may have it still. */
export function earlierAddress(path: string) {
  if (getFileCache()) return undefined;
  const name = FileCacheManager.getStringForKey(keyOf(path), "", false, true);
  return name && name !== AssetUtil.getFileMd5(path) ? AssetUtil.serverAddress + name : undefined;
}

/** Takes in those files of a parcel that this version still has. */
export function unpackParcel(content: Uint8Array) {
  openParcel(content, AssetUtil.serverAddress, (name) => AssetUtil.parcels?.has(name) ?? false);
}

/** After the next update what the browser has of it will do. */
export function rememberParcel(path: string) {
  FileCacheManager.setStringForKey(keyOf(path), AssetUtil.getFileMd5(path), false, true);
}
