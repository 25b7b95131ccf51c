import { type AttributeName, type Strength, totalAttributes, totalPower } from "./attributeValues";
import { FightAttrType } from "./enums";
import { sessionState, storedState } from "./featureState";
import { levelOf } from "./level";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";

const testerAttributes = storedState("core.gifts", (): Partial<Record<number, number>> => ({}));
const lastSent = sessionState("attributes", () => ({ last: "" }));
/** Of a real player. As their client last showed it. */
const shownPower = storedState("core.power", () => ({ shown: "" }));

export const attributes = (player: Player) => strengthOf(player).attributes;

export const attribute = (player: Player, name: AttributeName) =>
  attributes(player).get(FightAttrType[name]) ?? 0n;

export const power = (player: Player) => strengthOf(player).power;

/** For lists and comparisons of many players: it would take too long to compute each one's power. */
export const lastPower = (player: Player) =>
  (!player.isBot && shownPower(player).shown) || `${power(player)}`;

export const approximatePower = (player: Player) => Number(lastPower(player));

export function giveAttribute(player: Player, id: FightAttrType, value: number) {
  testerAttributes(player)[id] = Math.max(0, (testerAttributes(player)[id] ?? 0) + value);
}

export function attributesAndPower(player: Player): Pushes["Role_UpdateAttr"] {
  const { attributes, power } = strengthOf(player);
  const attrs = [...attributes]
    .filter(([, value]) => value !== 0n)
    .map(([id, value]) => [id, { id, value: `${value}` }]);
  return { attrs: Object.fromEntries(attrs), combat: `${power}` };
}

/**
 * If they have changed. The core calls this after every change of stored state; features only if an attribute ends at a
 * certain time.
 */
export function sendAttributes(player: Player) {
  const strength = attributesAndPower(player);
  shownPower(player).shown = strength.combat;
  const text = JSON.stringify(strength);
  if (lastSent(player).last === text) return;
  lastSent(player).last = text;
  player.push("Role_UpdateAttr", strength);
}

function strengthOf(player: Player): Strength {
  const compute = () =>
    player.world.read(() => {
      const attributes = totalAttributes(bonusesOf(player));
      return { attributes, power: totalPower(attributes, levelOf(player), player.tables.t_AttEnum) };
    });
  player.world.enlist(player);
  return player.world.mayCache(player) ? (player.cache.strength ??= compute()) : compute();
}

function* bonusesOf(player: Player) {
  for (const [id, value = 0] of Object.entries(testerAttributes(player))) yield { id: Number(id), value };
  for (const bonuses of rulesOf(player).hooks("attributes")) yield* bonuses(player);
}
