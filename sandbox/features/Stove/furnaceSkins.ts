import type { FurnaceKind } from "../../art/figures/furnace";
import { EXTRAS } from "../../balance";

/** Every player owns it. */
export const DEFAULT_FURNACE_SKIN = 1001;

interface SkinDesign {
  spine: FurnaceKind;
  name: string;
  quality: number;
  /** Name of the sound effects: one for each animation in which a piece is made, numbered like it. */
  sound?: "music_muyu";
}

const skins: SkinDesign[] = [
  { spine: "ronglu", name: "青铜鼎炉", quality: 3 },
  { spine: "ronglu_kelianzhi", name: "碧玉葫芦", quality: 4, sound: "music_muyu" },
  { spine: "ronglu_xuantie", name: "玄铁兽炉", quality: 5 },
  { spine: "ronglu_lianhua", name: "映月莲炉", quality: 6, sound: "music_muyu" },
  { spine: "ronglu_hanshuang", name: "寒霜晶炉", quality: 7 },
  { spine: "ronglu_jinque", name: "金阙天炉", quality: 8 },
];

/**
 * Granting the `item` of a skin unlocks it. Its `bonus`, in ten-thousandths, is then added to attack and HP, even while
 * another skin is in use.
 */
export const furnaceSkins = skins.map((skin, i) => ({
  ...skin,
  id: DEFAULT_FURNACE_SKIN + i,
  item: 57_001 + i,
  bonus: EXTRAS.furnaceLook * i,
}));
