import { Picture } from "#engine";
import { AssetPriority } from "../Manager/DownloadManager";
import { UICacheManager } from "../Manager/UICacheManager";

/** A node that shows a picture by its path; until it has come, what was there before. It is booked under `belong`. */
export class SpriteObj extends Picture {
  path = "";
  /** While a picture is on its way: under whose name it was asked for. That one's end calls the order off. */
  private pending?: { belong?: string };
  private onShown?: (picture: this) => void;

  /** Begins to show a picture, whose lower left corner stands at the node's place. */
  creater(path: string, onShown?: (picture: this) => void) {
    this.setAnchor(0, 0);
    this.setURL(path, onShown);
  }

  /** The last picture asked for is shown; whoever asked last is told. */
  setURL(path: string, onShown?: (picture: this) => void) {
    this.onShown = onShown;
    if (path === this.path && !this.isLost && (!this.pending || this.pending.belong === this.belong)) {
      if (!this.pending) onShown?.(this);
      return;
    }
    this.path = path;
    const pending = { belong: this.belong };
    this.pending = pending;
    UICacheManager.load(
      this.belong,
      path,
      "texture",
      (picture) => {
        if (!this.isValid || pending !== this.pending) return;
        this.pending = undefined;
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
