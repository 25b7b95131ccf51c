import { getFileCache } from "./fileCache";

/** By address. Each is kept until it is requested. */
const unpackedFiles = new Map<string, Uint8Array>();

/** How the header of each file in a zip begins, and the length of its fixed part. */
const FILE_SIGNATURE = 0x04034b50;
const HEADER_LENGTH = 30;

/**
 * Unpacks the wanted files of a parcel, a zip of uncompressed files, as if each had been downloaded from `server`. Each
 * can be used as soon as it has arrived.
 */
export class ParcelReader {
  private position = 0;

  constructor(
    private readonly server: string,
    private readonly isWanted: (name: string) => boolean,
  ) {}

  /** `parcel`: everything that has arrived so far. */
  read(parcel: Uint8Array) {
    const view = new DataView(parcel.buffer, parcel.byteOffset, parcel.length);
    for (;;) {
      const header = this.position;
      const nameAt = header + HEADER_LENGTH;
      if (nameAt > parcel.length || view.getUint32(header, true) !== FILE_SIGNATURE) return;
      const size = view.getUint32(header + 18, true);
      const nameEnd = nameAt + view.getUint16(header + 26, true);
      const start = nameEnd + view.getUint16(header + 28, true);
      if (start + size > parcel.length) return;
      this.position = start + size;
      const name = new TextDecoder().decode(parcel.subarray(nameAt, nameEnd));
      if (this.isWanted(name)) this.deliver(this.server + name, parcel.slice(start, start + size));
    }
  }

  private deliver(address: string, bytes: Uint8Array) {
    const files = getFileCache();
    unpackedFiles.set(address, bytes);
    if (!files?.has(address)) files?.write(address, bytes);
  }
}

export const isDelivered = (address: string) => unpackedFiles.has(address);

export function takeDelivered(address: string) {
  const bytes = unpackedFiles.get(address);
  unpackedFiles.delete(address);
  return bytes;
}
