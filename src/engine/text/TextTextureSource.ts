import { ExtensionType, extensions, type GLTextureUploader, TextureSource } from "pixi.js";
import { type Canvas, context2d, createCanvas } from "../canvas";

/** Paints at least these rows of pixels. */
export type Painting = (context: CanvasRenderingContext2D, from: number, to: number) => void;

/**
 * A texture that has no pixels outside of the graphics card: it is painted whenever the card needs it, on a canvas that
 * all share. A canvas for each text would cost more to make than its letters to paint, and as much memory again.
 */
export class TextTextureSource extends TextureSource {
  override uploadMethodId = "letters";
  painting: Painting = () => {};
  /** So many rows of pixels show, from the top; the others are empty. */
  shown = 0;
  /** So many of them the card has. */
  uploaded = 0;

  constructor() {
    super({ alphaMode: "premultiply-alpha-on-upload" });
  }

  repaint(width: number, height: number, painting: Painting, shown = height) {
    this.painting = painting;
    this.shown = shown;
    this.uploaded = 0;
    if (!this.resize(width, height)) this.update();
  }

  /** A long text comes band by band. */
  showMore(rows: number) {
    this.shown = Math.min(this.shown + rows, this.pixelHeight);
    this.update();
  }

  get isWhole() {
    return this.shown === this.pixelHeight;
  }
}

/** Canvases with sides up to this many pixels are kept. */
const LARGEST_EASEL = 1024;
const SMALLEST_EASEL = 64;

const easels = new Map<string, Canvas>();

const easelSide = (pixels: number) => Math.max(SMALLEST_EASEL, 2 ** Math.ceil(Math.log2(pixels)));

/** An empty canvas of at least this size. */
function easelFor(leastWidth: number, leastHeight: number) {
  const width = easelSide(leastWidth);
  const height = easelSide(leastHeight);
  if (Math.max(width, height) > LARGEST_EASEL) return createCanvas(leastWidth, leastHeight);
  const key = `${width} ${height}`;
  const easel = easels.get(key) ?? createCanvas(width, height);
  easels.set(key, easel);
  context2d(easel).clearRect(0, 0, width, height);
  return easel;
}

const uploader: GLTextureUploader = {
  id: "letters",
  upload(source: TextTextureSource, texture, gl, version) {
    const { pixelWidth: width, pixelHeight: height, shown } = source;
    const { target, internalFormat, format, type } = texture;
    // The card may have lost what it had.
    const from = texture.width === width && texture.height === height ? source.uploaded : 0;
    const rows = shown - from;
    if (rows === 0) return;
    // Only the second version of WebGL takes a part of a canvas.
    const easel = version === 2 ? easelFor(width, rows) : createCanvas(width, rows);
    const context = context2d(easel);
    context.save();
    context.translate(0, -from);
    source.painting(context, from, shown);
    context.restore();
    if (from === 0) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    if (version === 2) gl.texSubImage2D(target, 0, 0, from, width, rows, format, type, easel);
    else gl.texSubImage2D(target, 0, 0, from, format, type, easel);
    source.uploaded = shown;
    texture.width = width;
    texture.height = height;
  },
};

extensions.add({ ...uploader, extension: { type: ExtensionType.TextureUploaderWebGL, name: uploader.id } });
