/*
 * Counts frames and their script time, and shows both as averages in a label that it adds to the
 * given scene. `count` is meant to be called once a frame.
 */
import type { Node } from "./Node";
import { Label } from "./text/Label";

const UPDATE_SECONDS = 0.5;
const STYLE = { size: 20, color: "#FFE19A", stroke: ["#15212B", 4] } as const;

/** In a corner of the screen, for developers. */
export class FrameStatistics {
  private readonly label = new Label("frame statistics");
  private frames = 0;
  private script = 0;
  private start = performance.now();

  constructor(scene: Node) {
    this.label.setAnchor(0, 0);
    this.label.order = Number.MAX_SAFE_INTEGER;
    scene.addChild(this.label);
  }

  count(milliseconds: number) {
    this.frames++;
    this.script += milliseconds;
    const now = performance.now();
    const seconds = (now - this.start) / 1000;
    if (seconds < UPDATE_SECONDS) return;
    // For example, 30 frames in 0.5 seconds with 60 ms in total give "60 fps  2.0 ms".
    this.label.setText(
      `${Math.round(this.frames / seconds)} fps  ${(this.script / this.frames).toFixed(1)} ms`,
      STYLE,
    );
    this.frames = 0;
    this.script = 0;
    this.start = now;
  }

  end() {
    this.label.destroy();
  }
}
