import { DownloadManager } from "../Manager/DownloadManager";

const translations = new Map<string, string>();
let loading: Promise<void> | undefined;

const ENTRY = /<string name="([^"]*)">([^<]*)<\/string>/g;
const CODES: Record<string, string> = { lt: "<", gt: ">", quot: '"', apos: "'", amp: "&" };
const unescaped = (text: string) => text.replace(/&(\w+);/g, (code, name) => CODES[name] ?? code);

/** `readTranslated` waits for them. If the file doesn't exist, texts aren't translated. */
export function loadTranslations() {
  loading = DownloadManager.read("UikitText/uikitlanguage.xml", "text").then(addTranslations, () => {});
}

/** In the format `<string name="开始">Start</string>`, where `name` is the text in the designs. */
export function addTranslations(xml: string) {
  for (const [, words, translation] of xml.matchAll(ENTRY))
    translations.set(unescaped(words!), unescaped(translation!));
}

export async function readTranslated(json: string) {
  await loading;
  if (translations.size === 0) return JSON.parse(json);
  return JSON.parse(json, (_key, value) => translations.get(value) ?? value);
}
