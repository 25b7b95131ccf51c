import { CanvasSource, ImageSource, Texture, TextureSource } from "pixi.js";
import type { Canvas } from "./createCanvas";
import { reportError } from "./errorReporting";

type Decoder = (bytes: Uint8Array) => Promise<TextureSource>;

/** Most pictures are shown smaller than they are, and need mipmaps to keep fine lines. */
const PICTURE_SETTINGS = {
  autoGarbageCollect: true,
  alphaMode: "premultiplied-alpha",
  autoGenerateMipmaps: true,
  mipmapFilter: "nearest",
} as const;

let decode: Decoder = async (bytes) => {
  const picture = await createImageBitmap(new Blob([bytes as BlobPart]), { premultiplyAlpha: "premultiply" });
  return new ImageSource({ resource: picture, ...PICTURE_SETTINGS });
};

/** For tests without the browser's decoder. */
export function setImageDecoder(decoder: Decoder) {
  decode = decoder;
}

/** The stage uploads one of these textures to the GPU in each frame. */
let uploadQueue: TextureSource[] | undefined;

export function setUploadQueue(list: TextureSource[] | undefined) {
  uploadQueue = list;
}

export async function decodeTexture(bytes: Uint8Array): Promise<Texture | null> {
  try {
    const source = await decode(bytes);
    uploadQueue?.push(source);
    return new Texture({ source });
  } catch (error) {
    reportError("a picture can't be read", error);
    return null;
  }
}

export const placeholderTexture = (width: number, height: number) =>
  new Texture({ source: new TextureSource({ width, height, ...PICTURE_SETTINGS }) });

/** Textures cut from the placeholder show the picture too. Rejected if decoding fails. */
export async function fillTexture(texture: Texture, bytes: Uint8Array) {
  const { resource, uploadMethodId } = await decode(bytes);
  if (texture.destroyed) return void resource?.close?.();
  Object.assign(texture.source, { resource, uploadMethodId });
  texture.source.update();
  uploadQueue?.push(texture.source);
}

export const decodedMegabytes = ({ source }: Texture) => (source.pixelWidth * source.pixelHeight * 4) / 1e6;

/** For tests and clients without a screen. */
export const blankSource = (width: number, height: number) => new TextureSource({ width, height });

export const canvasTexture = (resource: Canvas) => new Texture({ source: new CanvasSource({ resource }) });

/** Pictures that still use it show nothing. */
export function freeTexture(texture: Texture, withSource = true) {
  const { source } = texture;
  texture.source = Texture.EMPTY.source;
  texture.destroy();
  if (withSource) empty(source);
}

/** PixiJS fails on destroyed sources that are still in use. */
function empty(source: TextureSource) {
  source.unload();
  source.resize(1, 1);
  source.resource?.close?.();
  source.resource = undefined;
  source.uploadMethodId = "unknown";
}
