import { type AttributeName, type AttributeValues, totalAttributes, totalPower } from "./attributeValues";
import { FightAttrType } from "./enums";
import { levelOf } from "./level";
import { memory, sessionMemory } from "./memory";
import type { Player } from "./Player";
import { rulesOf } from "./RuleRegistry";

/** Attributes that a tester has added by command, by attribute id. */
const gifts = memory("core.gifts", (): Partial<Record<number, number>> => ({}));
const heard = sessionMemory("attributes", () => ({ last: "" }));

export function attribute(player: Player, name: AttributeName) {
  return valuesOf(player).get(FightAttrType[name]) ?? 0n;
}

export function power(player: Player) {
  return powerOf(player, valuesOf(player));
}

export function giveAttribute(player: Player, id: FightAttrType, value: number) {
  gifts(player)[id] = Math.max(0, (gifts(player)[id] ?? 0) + value);
}

/** The player's attributes and power, in the form of a message. */
export function attributesAndPower(player: Player): Pushes["Role_UpdateAttr"] {
  const values = valuesOf(player);
  const attrs = [...values]
    .filter(([, value]) => value !== 0n)
    .map(([id, value]) => [id, { id, value: `${value}` }]);
  return { attrs: Object.fromEntries(attrs), combat: `${powerOf(player, values)}` };
}

export function pushAttributes(player: Player) {
  const strength = attributesAndPower(player);
  const text = JSON.stringify(strength);
  if (heard(player).last === text) return;
  heard(player).last = text;
  player.push("Role_UpdateAttr", strength);
}

function valuesOf(player: Player) {
  const sum = () => player.world.read(() => totalAttributes(bonusesOf(player)));
  if (!player.isBot) return sum();
  player.world.enlist(player);
  return (player.cachedAttributes ??= sum());
}

function* bonusesOf(player: Player) {
  for (const [id, value = 0] of Object.entries(gifts(player))) yield { id: Number(id), value };
  for (const bonuses of rulesOf(player).hooks("attributes")) yield* bonuses(player);
}

const powerOf = (player: Player, values: AttributeValues) =>
  totalPower(values, levelOf(player), player.tables.t_AttEnum);
