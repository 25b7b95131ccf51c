import { ImageSource, Texture, TextureSource } from "pixi.js";
import { reportError } from "./log";

type Decoder = (bytes: Uint8Array) => Promise<TextureSource>;

let decode: Decoder = async (bytes) => {
  const picture = await createImageBitmap(new Blob([bytes as BlobPart]), { premultiplyAlpha: "premultiply" });
  return new ImageSource({ resource: picture, alphaMode: "premultiplied-alpha" });
};

/** For devices, and tests, that read pictures in another way. */
export function useImages(decoder: Decoder) {
  decode = decoder;
}

/** The texture of a picture file; nothing, with a log line, when the bytes are no picture. */
export async function decodeTexture(bytes: Uint8Array): Promise<Texture | null> {
  try {
    return new Texture({ source: await decode(bytes) });
  } catch (error) {
    reportError("a picture can't be read", error);
    return null;
  }
}

/** A texture of this size with nothing in it, for a client without a screen. */
export const blankSource = (width: number, height: number) => new TextureSource({ width, height });
