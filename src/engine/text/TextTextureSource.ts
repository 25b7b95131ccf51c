import { ExtensionType, extensions, type GLTextureUploader, TextureSource } from "pixi.js";
import { type Canvas, context2d, createCanvas } from "../createCanvas";

/** Paints at least the pixel rows between `from` and `to`. */
export type Painting = (context: CanvasRenderingContext2D, from: number, to: number) => void;

/**
 * The pixels exist only on the GPU: when they are needed, the text is painted on a canvas and uploaded. Keeping a
 * canvas for each text would take more time and twice the memory.
 */
export class TextTextureSource extends TextureSource {
  override uploadMethodId = "letters";
  painting: Painting = () => {};
  /** From the top; the other rows are still empty. */
  visibleRows = 0;
  uploadedRows = 0;

  constructor() {
    super({ alphaMode: "premultiply-alpha-on-upload" });
  }

  repaint(width: number, height: number, painting: Painting, shown = height) {
    this.painting = painting;
    this.visibleRows = shown;
    this.uploadedRows = 0;
    if (!this.resize(width, height)) this.update();
  }

  /** For a long text, which is painted in parts. */
  showMore(rows: number) {
    this.visibleRows = Math.min(this.visibleRows + rows, this.pixelHeight);
    this.update();
  }

  get isWhole() {
    return this.visibleRows === this.pixelHeight;
  }
}

const MAX_SHARED_SIZE = 1024;
const MIN_SHARED_SIZE = 64;

const sharedCanvases = new Map<string, Canvas>();

const sharedSize = (pixels: number) => Math.max(MIN_SHARED_SIZE, 2 ** Math.ceil(Math.log2(pixels)));

function emptyCanvas(minWidth: number, minHeight: number) {
  const width = sharedSize(minWidth);
  const height = sharedSize(minHeight);
  if (Math.max(width, height) > MAX_SHARED_SIZE) return createCanvas(minWidth, minHeight);
  const key = `${width} ${height}`;
  const canvas = sharedCanvases.get(key) ?? createCanvas(width, height);
  sharedCanvases.set(key, canvas);
  context2d(canvas).clearRect(0, 0, width, height);
  return canvas;
}

const uploader: GLTextureUploader = {
  id: "letters",
  upload(source: TextTextureSource, texture, gl, version) {
    const { pixelWidth: width, pixelHeight: height, visibleRows } = source;
    const { target, internalFormat, format, type } = texture;
    // If the size has changed, or the texture was lost with the WebGL context, upload all rows again.
    const from = texture.width === width && texture.height === height ? source.uploadedRows : 0;
    const rows = visibleRows - from;
    if (rows === 0) return;
    // WebGL 1 can only upload whole canvases.
    const canvas = version === 2 ? emptyCanvas(width, rows) : createCanvas(width, rows);
    const context = context2d(canvas);
    context.save();
    context.translate(0, -from);
    source.painting(context, from, visibleRows);
    context.restore();
    if (from === 0) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    if (version === 2) gl.texSubImage2D(target, 0, 0, from, width, rows, format, type, canvas);
    else gl.texSubImage2D(target, 0, 0, from, format, type, canvas);
    source.uploadedRows = visibleRows;
    texture.width = width;
    texture.height = height;
  },
};

extensions.add({ ...uploader, extension: { type: ExtensionType.TextureUploaderWebGL, name: uploader.id } });
