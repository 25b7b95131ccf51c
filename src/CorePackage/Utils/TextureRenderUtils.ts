import { context2d, createCanvas, decodeTexture, freeTexture, type Node } from "#engine";
import { host } from "#host";
import { UIRoot } from "#uikit";
import { AlertUtil } from "./AlertUtil";
import { StringUtil } from "./StringUtil";

const NO_PICTURE = "文件必须为图片！";
/** How well a JPEG keeps its picture, of 1. */
const QUALITY = 0.8;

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
    const canvas = await drawn(source, () => [width, height]);
    if (canvas) onDrawn(canvas.toDataURL("image/png"));
    else AlertUtil.show(NO_PICTURE);
  }

  /** The picture of a data address as the bytes of a JPEG, no side of which has more pixels than this. */
  static async getLightImage(longest: number, source: string) {
    const canvas = await drawn(source, (...sides) => {
      const scale = Math.min(1, longest / Math.max(...sides));
      return [scale * sides[0], scale * sides[1]];
    });
    return canvas && bytesOf(canvas.toDataURL("image/jpeg", QUALITY));
  }

  /** The texture of a data address; whoever asks for it frees it. */
  static getBase64BySpriteFrame(address: string) {
    return decodeTexture(bytesOf(address));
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

type Size = [width: number, height: number];

const bytesOf = (address: string) => StringUtil.base64ToUint8Array(address.slice(address.indexOf(",") + 1));

/** The picture of a data address, stretched to another size; nothing if it can't be read. */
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
