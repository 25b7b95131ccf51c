import { DownloadManager } from "../Manager/DownloadManager";

const translations = new Map<string, string>();
let loading: Promise<void> | undefined;

const ENTRY = /<string name="([^"]*)">([^<]*)<\/string>/g;
const CODES: Record<string, string> = { lt: "<", gt: ">", quot: '"', apos: "'", amp: "&" };
const unescaped = (text: string) => text.replace(/&(\w+);/g, (code, name) => CODES[name] ?? code);

/** Designs that are read meanwhile wait for it. Without the file they keep their own words. */
export function loadTranslations() {
  loading = DownloadManager.read("UikitText/uikitlanguage.xml", "text").then(addTranslations, () => {});
}

/** Takes `<string name="开始">Start</string>` for each text that designs hold. */
export function addTranslations(xml: string) {
  for (const [, words, translation] of xml.matchAll(ENTRY))
    translations.set(unescaped(words!), unescaped(translation!));
}

/** Reads a design whose texts are to be in the player's language. */
export async function readTranslated(json: string) {
  await loading;
  if (translations.size === 0) return JSON.parse(json);
  return JSON.parse(json, (_key, value) => translations.get(value) ?? value);
}
