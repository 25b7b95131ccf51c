/*
 * Connects hidden weapons and back decorations to the game through two `CompanionRules` objects
 * with the same settings. Requests go to the object of their kind, while login data, attributes,
 * measures and looks combine the results of both.
 */
import { rules } from "#rules";
import { CompanionRules } from "../Companion/CompanionRules";
import { backDecorations } from "./backDecorations";
import { hiddenWeapons } from "./hiddenWeapons";

/**
 * The prefix forms the names of tables, payment reasons and refusals: "Back" gives `t_BackModel`,
 * `Back_LevelUp` and `Back_NotOpen`. Only the module differs from it, as "BackDecoration".
 * Renaming a prefix therefore means renaming the tables as well.
 */
const createRules = (kind: typeof hiddenWeapons | typeof backDecorations, prefix: "HiddenWeapons" | "Back") =>
  new CompanionRules(kind, {
    module: prefix === "Back" ? "BackDecoration" : prefix,
    models: `t_${prefix}Model`,
    levels: `t_${prefix}Level`,
    stars: `t_${prefix}SeniorAttr`,
    paidFor: { level: `${prefix}_LevelUp`, star: `${prefix}_StarUp` },
    refusals: {
      closed: `${prefix}_NotOpen`,
      invalid: `${prefix}_DataError`,
      lastLevel: `${prefix}_UpLevelError`,
      lastStar: `${prefix}_UpStarError`,
      notOwned: `${prefix}_SeniorNotActivate`,
      worn: `${prefix}_SeniorInvalidOp`,
    },
    traitNeedsWearing: true,
  });

const weapons = createRules(hiddenWeapons, "HiddenWeapons");
const backs = createRules(backDecorations, "Back");

export default rules({
  Login_PlayerDataEx: (player) => ({
    hiddenWeapons: weapons.loginData(player),
    back: backs.loginData(player),
  }),

  HiddenWeapons_Wear: (player, body) => weapons.wear(player, body),
  HiddenWeapons_LevelUp: (player, body) => weapons.levelUp(player, body),
  HiddenWeapons_StarUp: (player, body) => weapons.starUp(player, body),
  Back_Wear: (player, body) => backs.wear(player, body),
  Back_LevelUp: (player, body) => backs.levelUp(player, body),
  Back_StarUp: (player, body) => backs.starUp(player, body),

  attributes: (player) => [...weapons.attributes(player), ...backs.attributes(player)],

  measures: {
    HiddenWeaponsLevelCount: (player) => weapons.levelOf(player),
    BackLevelCount: (player) => backs.levelOf(player),
  },

  // Both looks are merged into one object; if they had a key in common, the back decoration would
  // win.
  profile: (player) => ({ useAppearance: { ...weapons.look(player), ...backs.look(player) } }),

  fastForward(player, { chapter }) {
    weapons.prepare(player, chapter);
    backs.prepare(player, chapter);
  },
});
