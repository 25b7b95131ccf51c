/** The looks that a player owns and wears. Features whose things are worn tell it here. */
import { type AppearanceType, memory, type Player } from "#rules";

const wardrobe = memory("Appearance", () => ({
  owned: {} as Record<number, Records["OwnedLooks"]>,
  worn: {} as Record<number, Records["WornLook"]>,
}));

export const ownedAppearances = (player: Player): Readonly<Record<number, Records["OwnedLooks"]>> =>
  wardrobe(player).owned;

export const wornAppearances = (player: Player): Readonly<Record<number, Records["WornLook"]>> =>
  wardrobe(player).worn;

export const ownsAppearance = (player: Player, kind: AppearanceType, id: number) =>
  !!ownedAppearances(player)[kind]?.activeDatas[id];

/** `silently` where the client adds the look by itself. */
export function gainAppearance(player: Player, kind: AppearanceType, id: number, { silently = false } = {}) {
  if (ownsAppearance(player, kind, id)) return;
  const looks = (wardrobe(player).owned[kind] ??= { appearanceType: kind, activeDatas: {} });
  looks.activeDatas[id] = { id };
  if (!silently)
    player.push("Appearance_UpdateActiveAppearance", { appearanceType: kind, activeData: { id } });
}

/** Without an id, what is worn of the kind is taken off. The caller tests that the look is owned. */
export function wearAppearance(player: Player, type: AppearanceType, useId?: number, level = 1) {
  const useAppearance = useId ? { type, useId, level } : { type };
  wardrobe(player).worn[type] = useAppearance;
  player.push("Appearance_UpdateUseAppearance", { useAppearance });
}
