import { faceId, faceNames, stickerId, stickers } from "../faces";

/** By tab of the picker. `emojiRes` is the picture's name in the package "Chat"; from 300 on it is a sticker. */
export default {
  1: faceNames.map((emojiLanguage, i) => ({ emojiRes: faceId(i), emojiLanguage })),
  2: stickers.map(([, emojiLanguage], i) => ({ emojiRes: stickerId(i), emojiLanguage })),
};
