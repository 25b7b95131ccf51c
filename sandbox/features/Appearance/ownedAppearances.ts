/** Other features, such as equipment, report their appearances here. */
import { type AppearanceType, type Player, storedState } from "#rules";

const appearanceState = storedState("Appearance", () => ({
  owned: {} as Record<number, Records["OwnedLooks"]>,
  worn: {} as Record<number, Records["WornLook"]>,
}));

export const ownedAppearances = (player: Player): Readonly<Record<number, Records["OwnedLooks"]>> =>
  appearanceState(player).owned;

export const wornAppearances = (player: Player): Readonly<Record<number, Records["WornLook"]>> =>
  appearanceState(player).worn;

export const ownsAppearance = (player: Player, kind: AppearanceType, id: number) =>
  !!ownedAppearances(player)[kind]?.activeDatas[id];

/** Pass `silently` if the client learns of it in another way. */
export function gainAppearance(player: Player, kind: AppearanceType, id: number, { silently = false } = {}) {
  if (ownsAppearance(player, kind, id)) return;
  const owned = (appearanceState(player).owned[kind] ??= { appearanceType: kind, activeDatas: {} });
  owned.activeDatas[id] = { id };
  if (!silently)
    player.push("Appearance_UpdateActiveAppearance", { appearanceType: kind, activeData: { id } });
}

/** Without `useId` it takes off the current one of this kind. The caller must check that the player owns it. */
export function wearAppearance(player: Player, type: AppearanceType, useId?: number, level = 1) {
  const useAppearance = useId ? { type, useId, level } : { type };
  appearanceState(player).worn[type] = useAppearance;
  player.push("Appearance_UpdateUseAppearance", { useAppearance });
}
