import { emojiId, emojiNames, stickerId, stickers } from "../emojis";

/** By tab of the panel. `emojiRes` is the picture's name in the package "Chat"; numbers from 300 on are stickers. */
export default {
  1: emojiNames.map((emojiLanguage, i) => ({ emojiRes: emojiId(i), emojiLanguage })),
  2: stickers.map(([, emojiLanguage], i) => ({ emojiRes: stickerId(i), emojiLanguage })),
};
