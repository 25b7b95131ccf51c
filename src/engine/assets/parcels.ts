import { unzipSync } from "fflate";
import { getFileCache } from "./fileCache";

/** What has come in parcels and nobody has asked for yet, by its address. */
const delivered = new Map<string, Uint8Array>();

/** Takes in the wanted files of a parcel, which lie under their names on this server. Throws when it can't be read. */
export function openParcel(parcel: Uint8Array, server: string, isWanted: (name: string) => boolean) {
  const files = getFileCache();
  const entries = unzipSync(parcel, { filter: ({ name }) => isWanted(name) });
  for (const [name, bytes] of Object.entries(entries)) {
    delivered.set(server + name, bytes);
    if (!files?.has(server + name)) files?.write(server + name, bytes);
  }
}

export const isDelivered = (address: string) => delivered.has(address);

/** Each is handed out once. */
export function takeDelivered(address: string) {
  const bytes = delivered.get(address);
  delivered.delete(address);
  return bytes;
}
