const [PNG, RIFF] = [0x89504e47, 0x52494646];

export function readPictureSize(bytes: Uint8Array): [width: number, height: number] {
  const file = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  if (file.getUint32(0) === PNG) return [file.getUint32(16), file.getUint32(20)];
  if (file.getUint32(0) === RIFF) return webpSize(file);
  // A JPEG file consists of segments. A segment of type C0 to C3 contains the picture's size.
  let at = 2;
  while ((file.getUint16(at) & 0xfffc) !== 0xffc0) at += 2 + file.getUint16(at + 2);
  return [file.getUint16(at + 7), file.getUint16(at + 5)];
}

/** WebP has three variants: "VP8 ", "VP8L" and "VP8X". */
function webpSize(file: DataView): [width: number, height: number] {
  const kind = String.fromCharCode(file.getUint8(15));
  if (kind === " ") return [file.getUint16(26, true) & 0x3fff, file.getUint16(28, true) & 0x3fff];
  const packed = file.getUint32(21, true);
  if (kind === "L") return [1 + (packed & 0x3fff), 1 + ((packed >> 14) & 0x3fff)];
  return [1 + (file.getUint32(24, true) & 0xffffff), 1 + (file.getUint32(26, true) >>> 8)];
}
