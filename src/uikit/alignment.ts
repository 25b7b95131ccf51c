/**
 * For each alignment of content in a larger area: which fraction of the free space lies on the left of the content, or
 * above it.
 */
export const ALIGNMENT_FRACTION = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };

interface Size {
  width: number;
  height: number;
}

/** A picture looks distorted if it is stretched by more than this factor in one direction. */
const MAX_DISTORTION = 1.05;

/** Whether a picture that fills a frame is visibly distorted. */
export function isSquashed(picture: Size, frame: Size) {
  const stretch = (frame.width * picture.height) / (frame.height * picture.width);
  return stretch > MAX_DISTORTION || stretch < 1 / MAX_DISTORTION;
}
