/** The two codes allowed in a chat text: an emoji such as "{/101}", and a link, such as to an item or a player. */
export const CHAT_MARKS = /\{\/(\d{1,4})\}|<MsgObj>([^<>]*)<\/MsgObj>/g;

/** Characters, as the input field counts them. */
export const MAX_CHAT_TEXT_LENGTH = 40;

/** Invisible characters, and more than two accents on one letter. Keeps line breaks. */
export const removeUntypable = (text: string) =>
  text.replace(/(?!\n)[\p{Cc}\p{Cf}\p{Zl}\p{Zp}]|(\p{M}{2})\p{M}+/gu, "$1");

export const isTypableLine = (text: string) => !text.includes("\n") && removeUntypable(text) === text;

/** Latin, Greek and Cyrillic letters that look the same. */
const LOOKALIKES =
  "AΑА BΒВ CС EΕЕ HΗН IΙІӀ JЈ KΚК MΜМ NΝ OΟО PΡР QԚ SЅ TΤТ WԜ XΧХ YΥУҮ ZΖ ΓГ ΠП ΦФ aа cс eе hһ iі jј lӏ oοо pρр qԛ sѕ vν wԝ xх yу κк";
const lookalikes = new Map(
  LOOKALIKES.split(" ").flatMap(([first, ...others]) => others.map((other) => [other, first])),
);

/**
 * To compare names. Also removes spaces, invisible characters and stray accents. Letters such as "é" keep their accent.
 */
export const foldLookalikes = (text: string) =>
  text
    .normalize("NFKD")
    .replace(/\p{L}/gu, (letter) => lookalikes.get(letter) ?? letter)
    .normalize("NFC")
    .replace(/[\s\u2800\p{Default_Ignorable_Code_Point}\p{Script=Inherited}]/gu, "");

export const isBlank = (text: string) => foldLookalikes(text) === "";

/** An emoji or a link counts as one character and is never cut. */
export function cutChatText(text: string, letters: number) {
  const all = text.match(new RegExp(`${CHAT_MARKS.source}|.`, "gsu")) ?? [];
  return all.length > letters ? `${all.slice(0, letters).join("")}...` : text;
}

/** If one character of an emoji's or a link's code was deleted, returns the text without the whole code. */
export function deleteWholeEmoji(before: string, after: string) {
  let start = 0;
  while (start < after.length && before[start] === after[start]) start++;
  const isOneDeleted = before.slice(start + 1) === after.slice(start) && before !== after;
  const emoji = [...before.matchAll(CHAT_MARKS)].find(
    // If a "{" typed directly before an emoji was deleted, the emoji has moved to the left and is still whole.
    ({ 0: code, index }) =>
      index <= start && start < index + code.length && !after.startsWith(code, index - 1),
  );
  if (!isOneDeleted || !emoji) return after;
  return before.slice(0, emoji.index) + before.slice(emoji.index + emoji[0].length);
}
