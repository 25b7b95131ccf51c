import { AppearanceType } from "#game";

/** Opens the appearance window, then selects a tab, a kind of appearance and one entry of the list. */
const looking = (tab: number, kind: number, look: number): NonNullable<Examples["PlayerAppearanceView"]> => ({
  async after(client) {
    for (const path of [`tablist.${tab}`, `subtablist.${kind}`, `itemlist.${look}`])
      await client.tap("PlayerAppearanceView", path);
  },
});

export default {
  PlayerAppearanceView: {},
  "PlayerAppearanceView:outfit": looking(0, 3, 1),
  "PlayerAppearanceView:weapon": looking(0, 0, 2),
  "PlayerAppearanceView:mount": looking(0, 2, 1),
  "PlayerAppearanceView:hiddenWeapon": looking(0, 1, 1),
  "PlayerAppearanceView:back": looking(0, 4, 1),
  "PlayerAppearanceView:frame": { ...looking(1, 0, 2), before: (client) => client.give(45123, 1) },
  "PlayerAppearanceView:title": looking(1, 1, 1),
  "PlayerAppearanceView:bubble": looking(1, 2, 2),
  "PlayerAppearanceView:head": looking(1, 3, 1),
  EquipAdornView: {
    args: { appearanceType: AppearanceType.Weapon },
    after: (client) => client.tap("EquipAdornView", "list_equip.4"),
  },
  SkinInfoView: { args: { code: 45003 } },
} satisfies Examples;
