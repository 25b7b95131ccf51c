/*
 * Keeps track of the looks a player owns and wears, and answers the requests to unlock, level up
 * and change them. Ownership and the worn set are kept through `ownedAppearances`, while outfit
 * levels are a separate state here, keyed by outfit id, so levelling up an outfit has to update
 * both. Attributes come from what is owned, whether or not it is worn.
 */
import {
  AppearanceType,
  itemAmount,
  type Player,
  pay,
  refuse,
  rules,
  startingChapter,
  storedState,
} from "#rules";
import { oneTo, wornQuality } from "../../balance";
import { cardDecorations } from "./appearanceCatalogue";
import { botAppearance } from "./botAppearance";
import {
  gainAppearance,
  ownedAppearances,
  ownsAppearance,
  wearAppearance,
  wornAppearances,
} from "./ownedAppearances";

const { Fashion, HeadFrame, Title, Bubble, HairColor, Weapon, Hat, FacialWear, GodEquip1 } = AppearanceType;

/** `HairColor`: avatars. */
const DECORATION_KINDS = [HeadFrame, Title, Bubble, HairColor];
/**
 * `Fashion` isn't among them: an outfit is worn together with its level, which `Fashionable_Wear`
 * looks up.
 */
const FREELY_WORN = [...DECORATION_KINDS, Weapon, Hat, FacialWear, GodEquip1];

/** By turns. 0: the default avatar, 3: a man, 4: a woman. */
const TEST_PLAYER_AVATARS = [0, 0, 3, 4];

const outfits = storedState("Appearance.outfits", (): Record<number, Records["OutfitRecord"]> => ({}));

const levelsOf = (player: Player) => Object.values(outfits(player));

const rowsOf = (player: Player, kind: AppearanceType) => player.row("t_AppearanceActive", kind);

/** Those that everyone owns, and those that main tasks give in the chapters below `before`. */
function gainDecorations(player: Player, before = 1) {
  // A decoration without a chapter counts as chapter 0, so the default `before` of 1 gives only
  // those. With `before` 5, those of chapters 1 to 4 are added.
  for (const { kind, id, chapter = 0 } of cardDecorations)
    if (chapter < before) gainAppearance(player, kind, id, { silently: true });
}

export default rules({
  Login_PlayerData(player) {
    gainDecorations(player);
    return { useAppearance: wornAppearances(player) };
  },

  fastForward(player, { chapter }) {
    if (player.isBot) return;
    gainDecorations(player, chapter);
    for (const quality of oneTo(Math.floor(wornQuality(chapter))))
      gainAppearance(player, Weapon, quality, { silently: true });
    // Ids start the cycle at 1: players 1 and 2 get avatar 0, player 3 gets 3, player 4 gets 4,
    // and player 5 begins again with 0.
    const avatarId = TEST_PLAYER_AVATARS[(player.id - 1) % TEST_PLAYER_AVATARS.length];
    if (startingChapter(player) && ownsAppearance(player, HairColor, avatarId))
      wearAppearance(player, HairColor, avatarId);
  },

  Login_PlayerDataEx: (player) => ({
    appearance: ownedAppearances(player),
    fashionable: { fashionableData: outfits(player) },
  }),

  Appearance_ActiveAppearance(player, { appearanceType: kind, appearanceId: id }) {
    if (!DECORATION_KINDS.includes(kind) || ownsAppearance(player, kind, id)) refuse("ParamError");
    // A row without an item can't be unlocked by request; such looks are only given by the rules.
    const code = rowsOf(player, kind)[id]?.itemId ?? refuse("Appearance_ActiveNotUnlock");
    pay(player, [itemAmount(code, 1)], "Appearance_ActiveAppearance");
    gainAppearance(player, kind, id);
    return {};
  },

  Appearance_ChangeAppearance(player, { appearanceType: kind, appearanceId: id }) {
    if (!FREELY_WORN.includes(kind)) refuse("Appearance_Appearance");
    if (id && !ownsAppearance(player, kind, id)) refuse("Appearance_NotActive");
    // Id 0 takes the look off, which is refused for kinds whose `cancelWearing` is 0.
    if (!id && player.tables.AppearanceType[kind]?.cancelWearing === 0) refuse("ParamError");
    wearAppearance(player, kind, id);
    return {};
  },

  Fashionable_LevelUp(player, { id }) {
    // An outfit that isn't owned counts as level 0, so the same request unlocks it at level 1.
    // After the last level there is no row, and the request is refused before anything is paid.
    const level = (outfits(player)[id]?.level ?? 0) + 1;
    const { cost } = player.row("Fashionable", id)[level] ?? refuse("ParamError");
    pay(player, cost, "Fashionable_LevelUp");
    outfits(player)[id] = { id, level };
    gainAppearance(player, Fashion, id, { silently: true });
    // The worn set holds its own level, so an outfit that is being worn is put on again with the
    // new one.
    if (wornAppearances(player)[Fashion]?.useId === id) wearAppearance(player, Fashion, id, level);
    return { info: { id, level } };
  },

  Fashionable_Wear(player, { id }) {
    const outfit = id ? (outfits(player)[id] ?? refuse("ParamError")) : undefined;
    wearAppearance(player, Fashion, outfit?.id, outfit?.level);
    return {};
  },

  // The row of a level holds the total bonus, so only the current level is read. `Fashion` is left
  // out of the second part, because its `ownAttr` repeats the bonus of level 1.
  attributes: (player) => [
    ...levelsOf(player).flatMap(({ id, level }) => player.row("Fashionable", id)[level].attr),
    ...DECORATION_KINDS.flatMap((kind) =>
      Object.values(ownedAppearances(player)[kind]?.activeDatas ?? {}).flatMap(
        ({ id }) => rowsOf(player, kind)[id]?.ownAttr ?? [],
      ),
    ),
  ],

  measures: {
    // Without an id it is the highest level of all outfits. The 0 covers a player who has none,
    // for whom `Math.max` would give -Infinity.
    FashionableLevel: (player, id) =>
      id ? (outfits(player)[id]?.level ?? 0) : Math.max(0, ...levelsOf(player).map(({ level }) => level)),
  },

  shortProfile: (player) => ({
    useAppearance: player.isBot ? botAppearance(player) : structuredClone(wornAppearances(player)),
  }),
});
