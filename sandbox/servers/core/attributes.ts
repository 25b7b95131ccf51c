import { heroAttack, heroDefense, heroHp } from "../../balance";
import { FightAttrType } from "./enums";
import { levelOf } from "./level";
import { memory, sessionMemory } from "./memory";
import type { Player } from "./Player";

type Name = keyof typeof FightAttrType;
export type AttributeValues = ReadonlyMap<FightAttrType, bigint>;

/** Percentages and factors are stored in units of 1/10,000. */
const ONE = 10_000n;

/** Attributes that every player has, without any feature. */
const BASE_ATTRIBUTES: { [Attribute in Name]?: number } = {
  attack: heroAttack(1),
  hp: heroHp(1),
  defense: heroDefense(1),
  attackSpeed: 10_000,
  attackCoefficient: 10_000,
  skillCoefficient: 10_000,
  PeltCoefficient: 10_000,
  beaBackCoefficient: 10_000,
  critDamage: 15_000,
  cureWeight: 100,
  beaBackInterval: 1000,
};

/** Attributes whose contribution to power grows with attack speed: by 1 for each `SPEED_SCALE` above `PLAIN_SPEED`. */
const MAIN = [FightAttrType.finalAttack, FightAttrType.finalHp, FightAttrType.finalDefense];
const PLAIN_SPEED = 9000n;
const SPEED_SCALE = 100_000n;

/** `t_AttEnum` gives the power per attribute point, in millionths. */
const WORTH_SCALE = 1_000_000n;

/** Attributes that a tester has added by command, by attribute id. */
const gifts = memory("core.gifts", (): Partial<Record<number, number>> => ({}));
const heard = sessionMemory("attributes", () => ({ last: "" }));

export function attribute(player: Player, name: Name) {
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
  const sum = () => player.world.read(() => sumOf(player));
  if (!player.isBot) return sum();
  player.world.enlist(player);
  return (player.cachedAttributes ??= sum());
}

function sumOf(player: Player) {
  const values = new Map<FightAttrType, bigint>();
  const of = (name: Name) => values.get(FightAttrType[name]) ?? 0n;
  const add = (id: FightAttrType, value: number | bigint) =>
    values.set(id, (values.get(id) ?? 0n) + (typeof value === "bigint" ? value : BigInt(Math.floor(value))));
  const raised = (value: bigint, ...shares: Name[]) =>
    shares.reduce((product, share) => product * (ONE + of(share)), value) / ONE ** BigInt(shares.length);

  for (const [name, value] of Object.entries(BASE_ATTRIBUTES)) add(FightAttrType[name as Name], value);
  for (const [id, value = 0] of Object.entries(gifts(player))) add(Number(id), value);
  for (const source of player.world.rules.hooks("attributes"))
    for (const { id, value } of source(player)) add(id, value);

  const { finalAttack, finalHp, finalDefense, finalAttackSpeed, finalHpRecover } = FightAttrType;
  add(
    finalAttack,
    raised(raised(of("attack"), "attackAdd", "attackPercent") + of("attackEx"), "finalAttackAdd"),
  );
  add(finalHp, raised(raised(of("hp"), "hpPercent") + of("hpEx"), "finalHpAdd"));
  add(finalDefense, raised(of("defense"), "defenseAcc", "finalDefenseAdd"));
  add(finalAttackSpeed, raised(of("attackSpeed"), "attackSpeedPercent", "finalAttackSpeedAdd"));
  // Converts recovered hit points per second into a share of all hit points.
  add(finalHpRecover, raised(ONE * of("hpRecover"), "finalHpRecoverAdd") / (of("finalHp") || 1n));
  return values;
}

function powerOf(player: Player, values: AttributeValues) {
  const level = levelOf(player);
  const speed = values.get(FightAttrType.finalAttackSpeed) ?? 0n;
  let sum = 0n;
  for (const [id, value] of values) {
    const { coefficientPro = 0, UpCoefficientPro = 0 } = player.tables.t_AttEnum[id] ?? {};
    const worth = value * BigInt(Math.round(coefficientPro + UpCoefficientPro * level));
    sum += worth * (MAIN.includes(id) ? SPEED_SCALE + speed - PLAIN_SPEED : SPEED_SCALE);
  }
  return sum / (WORTH_SCALE * SPEED_SCALE) + (values.get(FightAttrType.FakeCombat) ?? 0n);
}
