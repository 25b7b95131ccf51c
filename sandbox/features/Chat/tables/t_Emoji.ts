import { emojiId, emojiNames, stickerId, stickers } from "../emojis";

/** By tab of the picker. `emojiRes` is the picture's name in the package "Chat"; from 300 on it is a sticker. */
export default {
  1: emojiNames.map((emojiLanguage, i) => ({ emojiRes: emojiId(i), emojiLanguage })),
  2: stickers.map(([, emojiLanguage], i) => ({ emojiRes: stickerId(i), emojiLanguage })),
};
