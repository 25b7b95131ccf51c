const translations = new Map<string, string>();

const ENTRY = /<string name="([^"]*)">([^<]*)<\/string>/g;
const CODES: Record<string, string> = { lt: "<", gt: ">", quot: '"', apos: "'", amp: "&" };
const unescaped = (text: string) => text.replace(/&(\w+);/g, (code, name) => CODES[name] ?? code);

/** Takes `<string name="开始">Start</string>` for each text that designs hold. */
export function addTranslations(xml: string) {
  for (const [, words, translation] of xml.matchAll(ENTRY))
    translations.set(unescaped(words!), unescaped(translation!));
}

/** Reads a design whose texts are to be in the player's language. */
export function readTranslated(json: string) {
  if (translations.size === 0) return JSON.parse(json);
  return JSON.parse(json, (_key, value) => translations.get(value) ?? value);
}
