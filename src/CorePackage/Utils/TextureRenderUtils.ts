/*
 * Converts pictures between bytes, data URLs, engine textures and files. `getMinImage` decodes a
 * data URL to a texture, draws that on a canvas and exports the canvas as a new data URL. Picked
 * and scaled pictures arrive through callbacks, which aren't called when there is no usable
 * picture.
 */
import { context2d, createCanvas, decodeTexture, freeTexture, type Node } from "#engine";
import { host } from "#host";
import { UIRoot } from "#uikit";
import { AlertUtil } from "./AlertUtil";
import { StringUtil } from "./StringUtil";

const NO_PICTURE = "文件必须为图片！";

/** Handles pictures that players attach to problem reports, and screenshots. */
export class TextureRenderUtils {
  static async getCameraPic(onPicked: (address: string, bytes: Uint8Array) => void) {
    // A host without a picker gives `undefined`, which ends the method quietly, just like a result
    // without a file.
    const file = await host.pickPicture?.();
    if (!file) return;
    if (!/image\/\w/.test(file.type)) return void AlertUtil.show(NO_PICTURE);
    onPicked(`data:${file.type};base64,${StringUtil.bytesToBase64(file.bytes)}`, file.bytes);
  }

  /** Source and result are data URLs. */
  static async getMinImage(
    width: number,
    height: number,
    source: string,
    onDrawn: (address: string) => void,
  ) {
    const texture = await TextureRenderUtils.getBase64BySpriteFrame(source);
    if (!texture) return void AlertUtil.show(NO_PICTURE);
    const canvas = createCanvas(width, height) as HTMLCanvasElement;
    const { resource } = texture.source;
    // Stretches the picture to the given size; its proportions aren't kept.
    if (resource) context2d(canvas).drawImage(resource, 0, 0, width, height);
    // Only after drawing, because the canvas needs the texture's pixels until then.
    freeTexture(texture);
    onDrawn(canvas.toDataURL("image/png"));
  }

  /** `address`: a data URL. The caller must free the texture. */
  static getBase64BySpriteFrame(address: string) {
    // Without a comma, `indexOf` gives -1 and the slice starts at 0, so bare base 64 works too.
    return decodeTexture(StringUtil.base64ToUint8Array(address.slice(address.indexOf(",") + 1)));
  }

  /** The browser downloads the screenshot. @published */
  static async capture(node?: Node) {
    const canvas = UIRoot.instance.stage.capture(node);
    if (!canvas) return;
    // An `OffscreenCanvas` returns a promise, but a canvas element has only the callback of
    // `toBlob`, which may get null.
    const picture =
      "convertToBlob" in canvas
        ? await canvas.convertToBlob()
        : await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
    if (!picture) return;
    const link = document.createElement("a");
    link.href = URL.createObjectURL(picture);
    // Colons aren't allowed in file names on Windows. The time is in UTC.
    link.download = `${new Date().toISOString().replaceAll(":", "-")}截图.png`;
    link.click();
    URL.revokeObjectURL(link.href);
  }
}
