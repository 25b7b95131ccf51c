/** How the computer's fellows look. Each has a face of their own, and a taste that stays as they grow. */
import { AppearanceType, chapterOf, fellowPlace, type Player, preferred, tasteOf } from "#rules";
import { upTo, wornQuality } from "../../balance";
import { faceId } from "./faces";
import { OUTFITS_FROM, ornaments, outfits } from "./looks";

const { Bubble, Fashion, HairColor, HeadFrame, Title, Weapon } = AppearanceType;

/** In ten-thousandths, of those who have any. */
const WEARERS = { [Bubble]: 7000, [Fashion]: 3000, [HeadFrame]: 6000, [Title]: 5000, [Weapon]: 10_000 };

export function looksOfFellow(fellow: Player) {
  const won = chapterOf(fellow);
  const earned = (type: AppearanceType) =>
    ornaments.filter(({ kind, chapter = 0 }) => kind === type && chapter < won).map(({ id }) => id);
  const choice = (type: keyof typeof WEARERS, owned: number[]) =>
    tasteOf(fellow, `wears ${type}`).happens(WEARERS[type]) ? preferred(fellow, `look ${type}`, owned)[0] : 0;
  const worn = {
    [HairColor]: faceId(fellowPlace(fellow)),
    [Fashion]: choice(Fashion, won > OUTFITS_FROM ? outfits.map(({ id }) => id) : []),
    [HeadFrame]: choice(HeadFrame, earned(HeadFrame)),
    [Title]: choice(Title, earned(Title)),
    [Weapon]: choice(Weapon, upTo(Math.floor(wornQuality(won)))),
  };
  return Object.fromEntries(
    Object.entries(worn).flatMap(([type, useId]) =>
      useId ? [[type, { type: Number(type), useId, level: 1 }]] : [],
    ),
  );
}
