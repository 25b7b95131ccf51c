/** Fights between two players: what the client is told of them, and how they are likely to end. */
import {
  AppearanceType,
  chapterOfBot,
  chapterOfBotAgainst,
  clamp,
  FightAttrType,
  type Player,
  power,
  profileOf,
  shortProfileOf,
} from "#rules";
import { attackAt, CHAPTERS, damageAt, oneTo } from "../../balance";

export type Side = Records["BattleSide"];

const WHOLE = 10_000;
const { finalAttack, finalHp, finalDefense, pvpReduce } = FightAttrType;

/** Damage is made for monsters. This is what a blow keeps of it at least, and how many seconds equals fight. */
const LEAST_DAMAGE = 100;
const DUEL_SECONDS = 20;
/** How sure the stronger one is to win. */
const STEEPNESS = 12;
/** With all luck a player takes so many times the part of the other's life that their strength promises. */
const LUCK = { usual: 10, evened: 3.5 };

/** A player as an opponent or a mate, with all that they have on. */
export function sideOf(player: Player): Side {
  const { name, head, combat, level, stage, career, useAppearance, ...own } = profileOf(player);
  const { attrs, skills, skillData, pets, collections, godEquip, roleCount } = own;
  const worn = (type: AppearanceType) => {
    const { useId = 0, level: star = 0 } = useAppearance?.[type] ?? {};
    return useId ? { [useId]: { id: useId, star } } : undefined;
  };
  const idOf = (type: AppearanceType) => useAppearance?.[type]?.useId;
  return {
    name,
    head,
    combat,
    attrs,
    useAppearance,
    skills,
    skillData,
    pets,
    collections,
    godEquip,
    roleCount,
    role: {
      id: player.id,
      level,
      stage,
      career: career ? { careerId: career } : undefined,
      mount: idOf(AppearanceType.Mount),
      hiddenWeapon: idOf(AppearanceType.Artifact),
    },
    mount: worn(AppearanceType.Mount),
    hiddenWeapons: worn(AppearanceType.Artifact),
    back: worn(AppearanceType.Back),
  };
}

/** Fellows are so many times as strong against whoever was born far ahead of them. */
const botStrengthFactor = (other: Player, player: Player) =>
  other.isBot ? attackAt(chapterOfBotAgainst(player, other)) / attackAt(chapterOfBot(other)) : 1;

/** The combat power with which somebody meets this player in a contest. */
export function opponentPower(player: Player, other: Player) {
  const zeal = botStrengthFactor(other, player);
  return zeal === 1 ? power(other) : BigInt(Math.round(Number(power(other)) * zeal));
}

/** Somebody as this player meets them in a contest. */
export const opponentSide = (player: Player, other: Player): Side => ({
  ...timesAsStrong(sideOf(other), botStrengthFactor(other, player)),
  combat: `${opponentPower(player, other)}`,
});

/** A player as a duel has shown them: since it began they may have taken another name, or grown. */
export function profileInDuel(duel: Records["BattleInfo"] | undefined, side: 1 | 2, player: Player) {
  const {
    name = "",
    head,
    useAppearance,
    combat,
  } = duel?.battleInfos[side] ?? {
    ...shortProfileOf(player),
    combat: `${power(player)}`,
  };
  return { name, head, useAppearance, combat };
}

/** One of many who fight side by side: only what shows. */
export function visibleSideOf(player: Player): Side {
  const { role, attrs, useAppearance } = sideOf(player);
  return { role, attrs, useAppearance };
}

/** The same fighter, so many times as strong. */
export const timesAsStrong = (side: Side, factor: number) =>
  [finalAttack, finalHp, finalDefense].reduce(
    (made, id) => withAttribute(made, id, attributeOf(side, id) * factor),
    side,
  );

/**
 * A fight that the client plays, the challenger on the left. `isEvened` halves the distance between the two, so that
 * the weaker one can win too.
 */
export function duelOf(challenger: Side, other: Side, isEvened = false): Records["BattleInfo"] {
  const towards = (side: Side, opponent: Side) =>
    isEvened
      ? [finalAttack, finalHp, finalDefense].reduce((own, id) => raisedTowards(own, opponent, id), side)
      : side;
  const [left, right] = [towards(challenger, other), towards(other, challenger)];
  const toughness = toughnessOf(left, right);
  return {
    battleInfos: {
      1: { ...withAttribute(left, pvpReduce, toughness), side: 1 },
      2: { ...withAttribute(right, pvpReduce, toughness), side: 2 },
    },
  };
}

/** The reduction of all damage with which equals fight some twenty seconds, whatever their chapter. */
function toughnessOf(left: Side, right: Side) {
  const sum = (id: FightAttrType) => attributeOf(left, id) + attributeOf(right, id);
  const chapter = oneTo(CHAPTERS).find((one) => attackAt(one) >= sum(finalAttack) / 2) ?? CHAPTERS;
  const damage = (sum(finalAttack) * damageAt(chapter)) / attackAt(chapter);
  return clamp(WHOLE * (1 - sum(finalHp) / (DUEL_SECONDS * damage)), 0, WHOLE - LEAST_DAMAGE);
}

const attributeOf = ({ attrs }: Side, id: FightAttrType) => Number(attrs[id]?.value ?? 0);

const withAttribute = (side: Side, id: FightAttrType, value: number): Side => ({
  ...side,
  attrs: { ...side.attrs, [id]: { id, value: `${BigInt(Math.round(value))}` } },
});

function raisedTowards(side: Side, opponent: Side, id: FightAttrType) {
  const own = attributeOf(side, id);
  return withAttribute(side, id, (own + Math.max(own, attributeOf(opponent, id))) / 2);
}

/** How strong a player of this combat power stands against another. */
function strengthAgainst(own: number | bigint, other: number | bigint, isEvened: boolean) {
  const ratio = Number(own) / Number(other);
  if (!isEvened) return ratio;
  // The stronger of two is left as they are.
  return ratio < 1 ? (1 + ratio) / 2 : 2 / (1 + 1 / ratio);
}

/** The chance with which a player of this combat power wins against another; the client's fights are held to it. */
export const winChance = (own: number | bigint, other: number | bigint, isEvened = false) =>
  1 / (1 + strengthAgainst(own, other, isEvened) ** -STEEPNESS);

/** The part of the other's life that nobody of this combat power takes more of. A win takes all that was left of it. */
export const maxDamageShare = (own: number | bigint, other: number | bigint, isEvened = false) =>
  Math.min(1, LUCK[isEvened ? "evened" : "usual"] * strengthAgainst(own, other, isEvened) ** 2);
