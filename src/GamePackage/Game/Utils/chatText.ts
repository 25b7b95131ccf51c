/** The only two marks that a chat text may hold: a face, and something that it names. All else in it is words. */
export const CHAT_MARKS = /\{\/(\d{1,4})\}|<MsgObj>([^<>]*)<\/MsgObj>/g;

/** Players' texts are one line of at most so many letters, as the input field counts them. */
export const LONGEST_CHAT_TEXT = 40;

/** Without what no finger types: unseen characters, and marks piled high on a letter. Line breaks stay. */
export const removeUntypable = (text: string) =>
  text.replace(/(?!\n)[\p{Cc}\p{Cf}\p{Zl}\p{Zp}]|(\p{M}{2})\p{M}+/gu, "$1");

export const isTypableLine = (text: string) => !text.includes("\n") && removeUntypable(text) === text;

/** Letters of Latin, Greek and Cyrillic that nobody can tell apart. The first of each group stands for all. */
const TWINS =
  "AΑА BΒВ CС EΕЕ HΗН IΙІӀ JЈ KΚК MΜМ NΝ OΟО PΡР QԚ SЅ TΤТ WԜ XΧХ YΥУҮ ZΖ ΓГ ΠП ΦФ aа cс eе hһ iі jј lӏ oοо pρр qԛ sѕ vν wԝ xх yу κк";
const twins = new Map(
  TWINS.split(" ").flatMap(([first, ...others]) => others.map((other) => [other, first])),
);

/** What the eye reads of a text: nothing of blanks, and the same of letters that look alike, with an accent or without. */
export const foldLookalikes = (text: string) =>
  text
    .normalize("NFKD")
    .replace(/\p{L}/gu, (letter) => twins.get(letter) ?? letter)
    .normalize("NFC")
    .replace(/[\s\u2800\p{Default_Ignorable_Code_Point}\p{Script=Inherited}]/gu, "");

/** The beginning of a chat text. What a mark shows counts as one letter, and is never cut through. */
export function cutChatText(text: string, letters: number) {
  const all = text.match(new RegExp(`${CHAT_MARKS.source}|.`, "gsu")) ?? [];
  return all.length > letters ? `${all.slice(0, letters).join("")}...` : text;
}
