import { AppearanceType, memory, type Player, pay, refuse, rules } from "#rules";
import { gainLook, ownedLooks, ownsLook, wearLook, wornLooks } from "./wardrobe";

const { Fashion } = AppearanceType;

/** The kinds of which any owned look may be worn, or none. */
const FREELY_CHOSEN = [AppearanceType.GodEquip1];

const outfits = memory("Appearance.outfits", (): Record<number, Records["OutfitRecord"]> => ({}));

const levelsOf = (player: Player) => Object.values(outfits(player));

export default rules({
  Login_PlayerData: (player) => ({ useAppearance: wornLooks(player) }),

  Login_PlayerDataEx: (player) => ({
    appearance: ownedLooks(player),
    fashionable: { fashionableData: outfits(player) },
  }),

  Appearance_ChangeAppearance(player, { appearanceType, appearanceId }) {
    if (!FREELY_CHOSEN.includes(appearanceType)) refuse("Appearance_Appearance");
    if (appearanceId && !ownsLook(player, appearanceType, appearanceId)) refuse("Appearance_NotActive");
    wearLook(player, appearanceType, appearanceId);
    return {};
  },

  Fashionable_LevelUp(player, { id }) {
    const level = (outfits(player)[id]?.level ?? 0) + 1;
    const { cost } = player.row("Fashionable", id)[level] ?? refuse("ParamError");
    pay(player, cost, "Fashionable_LevelUp");
    outfits(player)[id] = { id, level };
    gainLook(player, Fashion, id, { silently: true });
    if (wornLooks(player)[Fashion]?.useId === id) wearLook(player, Fashion, id, level);
    return { info: { id, level } };
  },

  Fashionable_Wear(player, { id }) {
    const outfit = id ? (outfits(player)[id] ?? refuse("ParamError")) : undefined;
    wearLook(player, Fashion, outfit?.id, outfit?.level);
    return {};
  },

  attributes: (player) =>
    levelsOf(player).flatMap(({ id, level }) => player.row("Fashionable", id)[level].attr),

  measures: {
    FashionableLevel: (player, id) =>
      id ? (outfits(player)[id]?.level ?? 0) : Math.max(0, ...levelsOf(player).map(({ level }) => level)),
  },

  profile: (player) => (player.isFellow ? {} : { useAppearance: wornLooks(player) }),
});
