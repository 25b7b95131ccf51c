import { ExtensionType, extensions, type GLTextureUploader, TextureSource } from "pixi.js";
import { type Canvas, context2d, createCanvas } from "../canvas";

type Painting = (context: CanvasRenderingContext2D) => void;

/**
 * A texture that has no pixels outside of the graphics card: it is painted whenever the card needs it, on a canvas that
 * all share. A canvas for each text would cost more to make than its letters to paint, and as much memory again.
 */
export class LettersSource extends TextureSource {
  override uploadMethodId = "letters";
  painting: Painting = () => {};

  constructor() {
    super({ alphaMode: "premultiply-alpha-on-upload" });
  }

  repaint(width: number, height: number, painting: Painting) {
    this.painting = painting;
    if (!this.resize(width, height)) this.update();
  }
}

/** Canvases with sides up to this many pixels are kept. */
const LARGEST_EASEL = 1024;
const SMALLEST_EASEL = 64;

const easels = new Map<string, Canvas>();

/** An empty canvas of at least this size. */
function easelFor(...size: [width: number, height: number]) {
  const [width, height] = size.map((side) => Math.max(SMALLEST_EASEL, 2 ** Math.ceil(Math.log2(side))));
  if (Math.max(width, height) > LARGEST_EASEL) return createCanvas(...size);
  const key = `${width} ${height}`;
  const easel = easels.get(key) ?? createCanvas(width, height);
  easels.set(key, easel);
  context2d(easel).clearRect(0, 0, width, height);
  return easel;
}

const uploader: GLTextureUploader = {
  id: "letters",
  upload(source: LettersSource, texture, gl, version) {
    const { pixelWidth: width, pixelHeight: height } = source;
    const { target, internalFormat, format, type } = texture;
    // Only the second version of WebGL takes a part of a canvas.
    const easel = version === 2 ? easelFor(width, height) : createCanvas(width, height);
    const context = context2d(easel);
    context.save();
    source.painting(context);
    context.restore();
    if (version === 2) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, easel);
    else gl.texImage2D(target, 0, internalFormat, format, type, easel);
    texture.width = width;
    texture.height = height;
  },
};

extensions.add({ ...uploader, extension: { type: ExtensionType.TextureUploaderWebGL, name: uploader.id } });
