import { unzipSync } from "fflate";
import { getFileCache } from "./fileCache";

/** Files unpacked from parcels that haven't been requested yet, by address. */
const unpackedFiles = new Map<string, Uint8Array>();

/**
 * Unpacks the wanted files of a parcel, a zip with many small files, as if each had been downloaded from `server`.
 * Throws if the zip is damaged.
 */
export function openParcel(parcel: Uint8Array, server: string, isWanted: (name: string) => boolean) {
  const files = getFileCache();
  const entries = unzipSync(parcel, { filter: ({ name }) => isWanted(name) });
  for (const [name, bytes] of Object.entries(entries)) {
    unpackedFiles.set(server + name, bytes);
    if (!files?.has(server + name)) files?.write(server + name, bytes);
  }
}

export const isDelivered = (address: string) => unpackedFiles.has(address);

/** Returns an unpacked file and removes it from memory. */
export function takeDelivered(address: string) {
  const bytes = unpackedFiles.get(address);
  unpackedFiles.delete(address);
  return bytes;
}
