/** Where an edge or a middle lies, as a share of the size. */
export const ALIGNMENT_FRACTION = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };

interface Size {
  width: number;
  height: number;
}

/** So much wider or higher than it is, a picture looks squashed. */
const SEEN = 1.05;

/** Whether a picture that fills a frame is drawn at other proportions than its own. */
export function isSquashed(picture: Size, frame: Size) {
  const stretch = (frame.width * picture.height) / (frame.height * picture.width);
  return stretch > SEEN || stretch < 1 / SEEN;
}
