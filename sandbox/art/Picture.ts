/** A picture that the content build renders; sizes are units of the 720 x 1280 screen. */
export interface Picture {
  svg(): string;
  width: number;
  height: number;
  /** Pixels for each unit. */
  scale: number;
  /** What must not stretch: left, top, right, bottom. */
  slice?: [left: number, top: number, right: number, bottom: number];
}
