/** A bot's preferences don't change as it progresses. */
import {
  AppearanceType,
  botPlace,
  chapterOfBot,
  type Player,
  repeatableDice,
  sortByBotPreference,
} from "#rules";
import { oneTo, wornQuality } from "../../balance";
import { cardDecorations, OUTFITS_FROM, outfits } from "./appearanceCatalogue";
import { botAvatarId } from "./botAvatars";

const { Bubble, Fashion, HairColor, HeadFrame, Title, Weapon } = AppearanceType;

/** Share of bots that wear each kind, in ten-thousandths of those that own any. */
const WEARERS = { [Bubble]: 7000, [Fashion]: 3000, [HeadFrame]: 6000, [Title]: 5000, [Weapon]: 10_000 };

export function botAppearance(bot: Player) {
  const won = chapterOfBot(bot);
  // A decoration of chapter 17 counts from 18 on, and one without a chapter from 1 on.
  const earned = (type: AppearanceType) =>
    cardDecorations.filter(({ kind, chapter = 0 }) => kind === type && chapter < won).map(({ id }) => id);
  // The dice decide whether the kind is worn, the preference decides which one. Both are keyed by
  // bot and kind, so kinds don't influence each other. If the bot owns none, the result can be
  // undefined instead of 0.
  const choice = (type: keyof typeof WEARERS, owned: number[]) =>
    repeatableDice(bot, `wears ${type}`).happens(WEARERS[type])
      ? sortByBotPreference(bot, `look ${type}`, owned)[0]
      : 0;
  // The avatar doesn't go through `choice`, so no bot is without one.
  const worn = {
    [HairColor]: botAvatarId(botPlace(bot)),
    [Bubble]: choice(Bubble, earned(Bubble)),
    [Fashion]: choice(Fashion, won > OUTFITS_FROM ? outfits.map(({ id }) => id) : []),
    [HeadFrame]: choice(HeadFrame, earned(HeadFrame)),
    [Title]: choice(Title, earned(Title)),
    [Weapon]: choice(Weapon, oneTo(Math.floor(wornQuality(won)))),
  };
  // Kinds with 0 or undefined are left out. Object keys are strings, hence `Number(type)`.
  return Object.fromEntries(
    Object.entries(worn).flatMap(([type, useId]) =>
      useId ? [[type, { type: Number(type), useId, level: 1 }]] : [],
    ),
  );
}
