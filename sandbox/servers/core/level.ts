/*
 * Keeps a player's level and experience as one stored state, and tells the client of changes in a
 * separate step. Gaining experience or setting a level only alters that state and counts the
 * levels gained; the client hears of it when `sendLevel` finds a difference from what was last
 * sent in the session. The login data fills that session copy too, so a later `sendLevel` pushes
 * nothing unless something has changed since.
 */
import { increaseCounter } from "./counters";
import { EntityAttribute } from "./enums";
import { sessionState, storedState } from "./featureState";
import { clamp } from "./numbersAndLists";
import type { Player } from "./Player";
import { parseAmount } from "./priceAndRewardAmounts";
import { rulesOf } from "./RuleRegistry";

const levelState = storedState("core.level", () => ({ level: 1, exp: 0 }));
const lastSent = sessionState("level", () => ({ level: 0, exp: 0 }));

/** All heroes share it. */
export const levelOf = (player: Player) => levelState(player).level;

/** Within the current level. */
export const experienceOf = (player: Player) => levelState(player).exp;

/** At the maximum level, experience stops at a full bar. */
export function gainExp(player: Player, amount: number) {
  const state = levelState(player);
  const before = state.level;
  // Looked up anew at each call, because the loop below raises the level.
  const needed = () => player.row("t_HeroLevel", state.level).process;
  state.exp += Number(parseAmount(amount));
  // If levels 1 and 2 need 100 and 200, a gain of 350 at level 1 with 0 ends at level 3 with 50.
  while (state.exp >= needed() && player.tables.t_HeroLevel[state.level + 1]) {
    state.exp -= needed();
    state.level++;
  }
  state.exp = Math.min(state.exp, needed());
  increaseCounter(player, "RoleLevelUp", state.level - before);
}

export function setLevel(player: Player, wanted: number) {
  const before = levelOf(player);
  const level = clamp(wanted, 1, player.rows("t_HeroLevel").length);
  Object.assign(levelState(player), { level, exp: 0 });
  // A fall counts as 0, so it takes nothing off the counter.
  increaseCounter(player, "RoleLevelUp", Math.max(0, level - before));
}

/** In the login data, the first hero's record also carries the player's level. */
export function firstRole(player: Player): Records["RoleInfo"] {
  const [{ id }] = player.rows("t_Hero");
  Object.assign(lastSent(player), levelState(player));
  return { id, roleData: { [id]: { id, ...levelState(player) } } };
}

export function sendLevel(player: Player) {
  const { level, exp } = levelState(player);
  const known = lastSent(player);
  if (level === known.level && exp === known.exp) return;
  const sendAttribute = (type: EntityAttribute, val: number) =>
    player.push("Player_SendPlayerSingleAttr", { type, val });
  player.push("Attr_UpdateRoleInfo", { level, exp });
  if (level < known.level) sendAttribute(EntityAttribute.PlayerLevel, level);
  // A rise from 3 to 6 sends 4, 5 and 6, whereas a fall sends the new level once.
  for (let gained = known.level + 1; gained <= level; gained++)
    sendAttribute(EntityAttribute.PlayerLevel, gained);
  sendAttribute(EntityAttribute.PlayerExp, exp);
  // Done before the hooks run, so that a nested call finds nothing to send unless a hook has
  // changed the state.
  Object.assign(known, { level, exp });
  for (const hook of rulesOf(player).hooks("experienceChanged")) hook(player);
}
