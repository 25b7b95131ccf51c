import { Picture } from "#engine";
import { AssetPriority } from "../Manager/DownloadManager";
import { UICacheManager } from "../Manager/UICacheManager";

/** While a picture is loading, the previous one stays. */
export class SpriteObj extends Picture {
  path = "";
  /** The last one. When its screen (`belong`) closes, loading is cancelled, or the picture may be freed. */
  private request?: { belong?: string; isShown: boolean };
  private onShown?: (picture: this) => void;

  /** With its lower left corner at the node's position. */
  creater(path: string, onShown?: (picture: this) => void) {
    this.setAnchor(0, 0);
    this.setURL(path, onShown);
  }

  /** Of several calls during loading, only the last counts. */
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
