/**
 * Tells whether filling the frame changes the picture's proportions by a factor above 1.05, either
 * way.
 */
interface Size {
  width: number;
  height: number;
}

const MAX_DISTORTION = 1.05;

export function isSquashed(picture: Size, frame: Size) {
  const stretch = (frame.width * picture.height) / (frame.height * picture.width);
  return stretch > MAX_DISTORTION || stretch < 1 / MAX_DISTORTION;
}
