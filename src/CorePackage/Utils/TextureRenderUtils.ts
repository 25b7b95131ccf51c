import { context2d, createCanvas, decodeTexture, freeTexture, type Node } from "#engine";
import { host } from "#host";
import { UIRoot } from "#uikit";
import { AlertUtil } from "./AlertUtil";
import { StringUtil } from "./StringUtil";

const NO_PICTURE = "文件必须为图片！";
/** JPEG quality, from 0 to 1. */
const QUALITY = 0.8;

/** Handles pictures that the player chooses, and screenshots, for feedback and error reports. */
export class TextureRenderUtils {
  /** Lets the player choose a picture, if the device supports it. */
  static async getCameraPic(onPicked: (address: string, bytes: Uint8Array) => void) {
    const file = await host.pickPicture?.();
    if (!file) return;
    if (!/image\/\w/.test(file.type)) return void AlertUtil.show(NO_PICTURE);
    const letters = Array.from(file.bytes, (byte) => String.fromCharCode(byte)).join("");
    onPicked(`data:${file.type};base64,${btoa(letters)}`, file.bytes);
  }

  /**
   * Scales a picture (data URL) to this size, and returns it as PNG. If it can't be decoded, the player sees an alert.
   */
  static async getMinImage(
    width: number,
    height: number,
    source: string,
    onDrawn: (address: string) => void,
  ) {
    const canvas = await drawn(source, () => [width, height]);
    if (canvas) onDrawn(canvas.toDataURL("image/png"));
    else AlertUtil.show(NO_PICTURE);
  }

  /** Returns a picture (data URL) as JPEG bytes, scaled down so that no side has more than `longest` pixels. */
  static async getLightImage(longest: number, source: string) {
    const canvas = await drawn(source, (...sides) => {
      const scale = Math.min(1, longest / Math.max(...sides));
      return [scale * sides[0], scale * sides[1]];
    });
    return canvas && bytesOf(canvas.toDataURL("image/jpeg", QUALITY));
  }

  /** Decodes a picture (data URL) to a texture. The caller must free it. */
  static getBase64BySpriteFrame(address: string) {
    return decodeTexture(bytesOf(address));
  }

  /** Downloads a screenshot of the whole screen, or of one node, in the browser. */
  static async capture(node?: Node) {
    const canvas = UIRoot.instance.stage.capture(node);
    if (!canvas) return;
    const picture =
      "convertToBlob" in canvas
        ? await canvas.convertToBlob()
        : await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
    if (!picture) return;
    const link = document.createElement("a");
    link.href = URL.createObjectURL(picture);
    link.download = `${new Date().toISOString().replaceAll(":", "-")}截图.png`;
    link.click();
    URL.revokeObjectURL(link.href);
  }
}

type Size = [width: number, height: number];

const bytesOf = (address: string) => StringUtil.base64ToUint8Array(address.slice(address.indexOf(",") + 1));

/** Draws a picture (data URL) on a canvas of another size; undefined if it can't be decoded. */
async function drawn(source: string, sizeFor: (...size: Size) => Size) {
  const texture = await TextureRenderUtils.getBase64BySpriteFrame(source);
  if (!texture) return undefined;
  const { resource, width, height } = texture.source;
  const size = sizeFor(width, height);
  const canvas = createCanvas(...size) as HTMLCanvasElement;
  if (resource) context2d(canvas).drawImage(resource, 0, 0, ...size);
  freeTexture(texture);
  return canvas;
}
