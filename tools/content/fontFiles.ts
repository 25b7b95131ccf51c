import { createRequire } from "node:module";
import { GlobalFonts } from "@napi-rs/canvas";

const { resolve } = createRequire(import.meta.url);

export const FONT_FILES = {
  400: resolve("@expo-google-fonts/noto-sans-sc/400Regular/NotoSansSC_400Regular.ttf"),
  700: resolve("@expo-google-fonts/noto-sans-sc/700Bold/NotoSansSC_700Bold.ttf"),
};

export const OWN_FAMILY = "Content";

if (!GlobalFonts.has(OWN_FAMILY))
  for (const file of Object.values(FONT_FILES)) GlobalFonts.registerFromPath(file, OWN_FAMILY);
