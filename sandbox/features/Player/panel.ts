import { AppearanceType, type Player, profileOf } from "#rules";

/** Whoever hasn't chosen a name yet goes by the one that all begin with. */
export const shownName = (player: Player) => player.name || player.row("t_const", "InitialName").valueStr;

/** A player's profile, as their panel takes it. */
export function panelOf(player: Player): Records["PlayerPanelData"] {
  const profile = profileOf(player);
  const { useAppearance, career, stage } = profile;
  return {
    ...{ useAppearance, career, stage },
    baseInfo: { ...profile, name: shownName(player) ?? "" },
    miniPlayer: profile,
    attrs: Object.values(profile.attrs),
    equips: profile.wearEquip,
    mount: useAppearance?.[AppearanceType.Mount]?.useId,
    hiddenWeapon: useAppearance?.[AppearanceType.Artifact]?.useId,
  };
}
