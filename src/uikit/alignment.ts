/** Fraction of the free space that lies on the left of the content, or above it. */
export const ALIGNMENT_FRACTION = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };

interface Size {
  width: number;
  height: number;
}

const MAX_DISTORTION = 1.05;

export function isSquashed(picture: Size, frame: Size) {
  const stretch = (frame.width * picture.height) / (frame.height * picture.width);
  return stretch > MAX_DISTORTION || stretch < 1 / MAX_DISTORTION;
}
