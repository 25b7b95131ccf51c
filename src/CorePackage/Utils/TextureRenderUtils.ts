import { context2d, createCanvas, decodeTexture, freeTexture, type Node } from "#engine";
import { host } from "#host";
import { UIRoot } from "#uikit";
import { AlertUtil } from "./AlertUtil";
import { StringUtil } from "./StringUtil";

const NO_PICTURE = "文件必须为图片！";

/** Pictures of the player's own, and of what the player sees: for reports of faults and those who mend them. */
export class TextureRenderUtils {
  /** Lets the player pick one picture, where the device offers that. */
  static async getCameraPic(onPicked: (address: string, bytes: Uint8Array) => void) {
    const file = await host.pickPicture?.();
    if (!file) return;
    if (!/image\/\w/.test(file.type)) return void AlertUtil.show(NO_PICTURE);
    const letters = Array.from(file.bytes, (byte) => String.fromCharCode(byte)).join("");
    onPicked(`data:${file.type};base64,${btoa(letters)}`, file.bytes);
  }

  /** Stretches the picture of a data address to this size, as a PNG. Of one that can't be read the player is told. */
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
    if (resource) context2d(canvas).drawImage(resource, 0, 0, width, height);
    freeTexture(texture);
    onDrawn(canvas.toDataURL("image/png"));
  }

  /** The texture of a data address; whoever asks for it frees it. */
  static getBase64BySpriteFrame(address: string) {
    return decodeTexture(StringUtil.base64ToUint8Array(address.slice(address.indexOf(",") + 1)));
  }

  /** Lets the browser save a picture of the screen, or of one node. */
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
