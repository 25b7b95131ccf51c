import { CanvasSource, ImageSource, Texture, TextureSource } from "pixi.js";
import type { Canvas } from "./canvas";
import { reportError } from "./log";

type Decoder = (bytes: Uint8Array) => Promise<TextureSource>;

/** Art is drawn larger than most places show it; without smaller copies fine lines would break up. */
const ART = {
  autoGarbageCollect: true,
  alphaMode: "premultiplied-alpha",
  autoGenerateMipmaps: true,
  mipmapFilter: "nearest",
} as const;

let decode: Decoder = async (bytes) => {
  const picture = await createImageBitmap(new Blob([bytes as BlobPart]), { premultiplyAlpha: "premultiply" });
  return new ImageSource({ resource: picture, ...ART });
};

/** For devices, and tests, that read pictures in another way. */
export function setImageDecoder(decoder: Decoder) {
  decode = decoder;
}

/** Pictures that have come and will soon be shown. A screen notes them here, and hands them to its graphics card ahead. */
let arrivals: TextureSource[] | undefined;

export function setUploadQueue(list: TextureSource[] | undefined) {
  arrivals = list;
}

/** The texture of a picture file; nothing, with a log line, when the bytes are no picture. */
export async function decodeTexture(bytes: Uint8Array): Promise<Texture | null> {
  try {
    const source = await decode(bytes);
    arrivals?.push(source);
    return new Texture({ source });
  } catch (error) {
    reportError("a picture can't be read", error);
    return null;
  }
}

/** A texture for a picture of this size that comes later. Until then it shows nothing. */
export const placeholderTexture = (width: number, height: number) =>
  new Texture({ source: new TextureSource({ width, height, ...ART }) });

/** The picture has come: whatever shows a part of the texture shows it from now on. Rejected when it can't be read. */
export async function fillTexture(texture: Texture, bytes: Uint8Array) {
  const { resource, uploadMethodId } = await decode(bytes);
  if (texture.destroyed) return void resource?.close?.();
  Object.assign(texture.source, { resource, uploadMethodId });
  texture.source.update();
  arrivals?.push(texture.source);
}

/** A texture of this size with nothing in it, for a client without a screen. */
export const blankSource = (width: number, height: number) => new TextureSource({ width, height });

export const canvasTexture = (resource: Canvas) => new Texture({ source: new CanvasSource({ resource }) });

/** Takes a texture away. Whoever still shows it shows nothing from now on. */
export function freeTexture(texture: Texture, withSource = true) {
  const { source } = texture;
  texture.source = Texture.EMPTY.source;
  texture.destroy();
  if (withSource) empty(source);
}

/** Gives back its memory. It isn't destroyed: PixiJS can't draw what still shows a part of it then. */
function empty(source: TextureSource) {
  source.unload();
  source.resize(1, 1);
  source.resource?.close?.();
  source.resource = undefined;
  source.uploadMethodId = "unknown";
}
