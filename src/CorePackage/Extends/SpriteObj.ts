import { Picture } from "#engine";
import { AssetPriority } from "../Manager/DownloadManager";
import { UICacheManager } from "../Manager/UICacheManager";

/** A node that shows a picture by its path; until it has come, what was there before. It is booked under `belong`. */
export class SpriteObj extends Picture {
  path = "";
  /** Whose end calls the last picture off while it is on its way, and later takes it away. */
  private request?: { belong?: string; isShown: boolean };
  private onShown?: (picture: this) => void;

  /** Begins to show a picture, whose lower left corner stands at the node's place. */
  creater(path: string, onShown?: (picture: this) => void) {
    this.setAnchor(0, 0);
    this.setURL(path, onShown);
  }

  /** The last picture asked for is shown; whoever asked last is told. */
  setURL(path: string, onShown?: (picture: this) => void) {
    this.onShown = onShown;
    const { belong, request: last } = this;
    if (path === this.path && !this.isLost && (!last || last.belong === belong)) {
      if (last?.isShown !== false) onShown?.(this);
      return;
    }
    this.path = path;
    const request = { belong, isShown: false };
    this.request = request;
    UICacheManager.load(
      belong,
      path,
      "texture",
      (picture) => {
        if (!this.isValid || request !== this.request) return;
        request.isShown = true;
        if (!picture) {
          this.path = "";
          return console.error(`注意：资源:${path}不存在`);
        }
        this.show(picture.content);
        this.onShown?.(this);
      },
      AssetPriority.Level_2,
    );
  }
}
