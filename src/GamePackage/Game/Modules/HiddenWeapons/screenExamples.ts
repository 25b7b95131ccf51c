/**
 * Lists example states for the windows of hidden weapons and back decorations, with the player and
 * arguments that each needs. Arguments come as an object or from a function, and `after` acts on
 * the opened window, as in the locked example.
 */
export default {
  BackDecorationView: { player: "everything" },
  HiddenWeaponsView: {},
  "HiddenWeaponsView:locked": { after: (client) => client.tap("HiddenWeaponsUpgradeView", "btn_right") },
  HiddenWeaponsStarUpgradeView: { args: () => ({ level: 4 }) },
  BackDecorationStarUpgradeView: { args: () => ({ level: 90 }) },
  HiddenWeaponsSelectView: { args: () => ({ mountId: 101, eqType: 1 }) },
  BackDecorationSelectView: { player: "everything", args: () => ({ mountId: 101 }) },
  "HeroShowView:weapon": { args: { weaponId: 205 } },
  "HeroShowView:back": { args: { backId: 206 } },
  HiddenInfoView: { args: () => ({ code: 47_106 }) },
  "HiddenInfoView:weapon": { args: () => ({ code: 47_203 }) },
  "HiddenInfoView:back": { args: () => ({ code: 47_306 }) },
} satisfies Examples;
