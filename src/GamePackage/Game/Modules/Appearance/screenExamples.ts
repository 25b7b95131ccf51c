/*
 * Sets up the appearance windows in the states worth showing: one example for each kind listed,
 * reached by tapping through the tabs, plus the choosing window and an item's details.
 */
import { AppearanceType } from "#game";

const selecting = (
  tab: number,
  kind: number,
  cell: number,
): NonNullable<Examples["PlayerAppearanceView"]> => ({
  // The order matters: the tab fills the subtabs, and the subtab fills the list of cells.
  async after(client) {
    for (const path of [`tablist.${tab}`, `subtablist.${kind}`, `itemlist.${cell}`])
      await client.tap("PlayerAppearanceView", path);
  },
});

export default {
  PlayerAppearanceView: {},
  "PlayerAppearanceView:outfit": selecting(0, 3, 1),
  "PlayerAppearanceView:weapon": selecting(0, 0, 2),
  "PlayerAppearanceView:mount": selecting(0, 2, 1),
  "PlayerAppearanceView:hiddenWeapon": selecting(0, 1, 1),
  "PlayerAppearanceView:back": selecting(0, 4, 1),
  "PlayerAppearanceView:frame": { ...selecting(1, 0, 2), before: (client) => client.give(45123, 1) },
  "PlayerAppearanceView:title": selecting(1, 1, 1),
  "PlayerAppearanceView:bubble": selecting(1, 2, 2),
  "PlayerAppearanceView:head": selecting(1, 3, 1),
  EquipAdornView: {
    args: { appearanceType: AppearanceType.Weapon },
    // Cell 0 is the default, so this selects the fourth weapon appearance.
    after: (client) => client.tap("EquipAdornView", "list_equip.4"),
  },
  SkinInfoView: { args: { code: 45003 } },
} satisfies Examples;
