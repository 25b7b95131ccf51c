import type { Node } from "#engine";
import { UIRoot } from "#uikit";

/** Pictures of what the player sees, for those who develop the game and report its faults. */
export class TextureRenderUtils {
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
