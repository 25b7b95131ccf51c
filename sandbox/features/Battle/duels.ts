import {
  AppearanceType,
  chapterOfBot,
  chapterOfBotAgainst,
  clamp,
  FightAttrType,
  levelOf,
  type Player,
  power,
  profileOf,
  shortProfileOf,
} from "#rules";
import { attackAt, CHAPTERS, damageAt, levelAt, oneTo } from "../../balance";

export type Side = Records["BattleSide"];

const HUNDRED_PERCENT = 10_000;
const { finalAttack, finalHp, finalDefense, pvpReduce } = FightAttrType;

/**
 * Damage is balanced for fights against monsters. Duels reduce it so that equal players fight for `DUEL_SECONDS`, but
 * never below `MIN_DAMAGE` (ten-thousandths of the normal damage).
 */
const MIN_DAMAGE = 100;
const DUEL_SECONDS = 20;
/** Of the curve from the ratio of strengths to the chance of winning. */
const STEEPNESS = 12;
/** The server accepts up to this many times the damage expected from both strengths. `evened`: see `duelOf`. */
const MAX_DAMAGE_FACTORS = { usual: 10, evened: 3.5 };

/** A copy, because duels are stored, and the player may become stronger meanwhile. */
export function sideOf(player: Player): Side {
  const { name, head, combat, level, stage, career, useAppearance, ...own } = profileOf(player);
  const { attrs, skills, skillData, pets, collections, godEquip, roleCount } = own;
  const worn = (type: AppearanceType) => {
    const { useId = 0, level: star = 0 } = useAppearance?.[type] ?? {};
    return useId ? { [useId]: { id: useId, star } } : undefined;
  };
  const idOf = (type: AppearanceType) => useAppearance?.[type]?.useId;
  return structuredClone({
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
  });
}

/** Ready-made test players may start far ahead of the bots, which are then strengthened to match. */
const botStrengthFactor = (other: Player, player: Player) =>
  other.isBot ? attackAt(chapterOfBotAgainst(player, other)) / attackAt(chapterOfBot(other)) : 1;

export function opponentPower(player: Player, other: Player) {
  const factor = botStrengthFactor(other, player);
  return factor === 1 ? power(other) : BigInt(Math.round(Number(power(other)) * factor));
}

export const opponentLevel = (player: Player, other: Player) =>
  other.isBot ? levelAt(chapterOfBotAgainst(player, other)) : levelOf(other);

export const withOpponentPower = (player: Player, rows: readonly Records["RankRow"][]) =>
  rows.map((row) => {
    const other = player.world.player(row.id);
    if (!other || !row.miniPlayer || botStrengthFactor(other, player) === 1) return row;
    const level = opponentLevel(player, other);
    return { ...row, miniPlayer: { ...row.miniPlayer, level, combat: `${opponentPower(player, other)}` } };
  });

export function opponentSide(player: Player, other: Player): Side {
  const side = timesAsStrong(sideOf(other), botStrengthFactor(other, player));
  const role = { ...side.role, level: opponentLevel(player, other) };
  return { ...side, role, combat: `${opponentPower(player, other)}` };
}

/** The player's name or power may have changed since the duel began. */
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
  return { name, head, useAppearance: structuredClone(useAppearance), combat };
}

/** Enough for one of many players who fight a boss together. */
export function visibleSideOf(player: Player): Side {
  const { role, attrs, useAppearance } = sideOf(player);
  return { role, attrs, useAppearance };
}

export const timesAsStrong = (side: Side, factor: number) =>
  [finalAttack, finalHp, finalDefense].reduce(
    (made, id) => withAttribute(made, id, attributeOf(side, id) * factor),
    side,
  );

/**
 * The challenger is on the left. With `isEvened`, a side's attack, HP and defence are each raised halfway to the other
 * side's if they are lower, so that the weaker player can win too.
 */
export function duelOf(challenger: Side, other: Side, isEvened = false): Records["BattleInfo"] {
  const towards = (side: Side, opponent: Side) =>
    isEvened
      ? [finalAttack, finalHp, finalDefense].reduce((own, id) => raisedTowards(own, opponent, id), side)
      : side;
  const [left, right] = [towards(challenger, other), towards(other, challenger)];
  const damageReduction = damageReductionOf(left, right);
  return {
    battleInfos: {
      1: { ...withAttribute(left, pvpReduce, damageReduction), side: 1 },
      2: { ...withAttribute(right, pvpReduce, damageReduction), side: 2 },
    },
  };
}

function damageReductionOf(left: Side, right: Side) {
  const sum = (id: FightAttrType) => attributeOf(left, id) + attributeOf(right, id);
  const chapter = oneTo(CHAPTERS).find((one) => attackAt(one) >= sum(finalAttack) / 2) ?? CHAPTERS;
  const damage = (sum(finalAttack) * damageAt(chapter)) / attackAt(chapter);
  return clamp(
    HUNDRED_PERCENT * (1 - sum(finalHp) / (DUEL_SECONDS * damage)),
    0,
    HUNDRED_PERCENT - MIN_DAMAGE,
  );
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

/** From the combat power of both. */
function strengthAgainst(own: number | bigint, other: number | bigint, isEvened: boolean) {
  const ratio = Number(own) / Number(other);
  if (!isEvened) return ratio;
  // Must match what `duelOf` does to the attributes.
  return ratio < 1 ? (1 + ratio) / 2 : 2 / (1 + 1 / ratio);
}

/** Tests check that the client's fights match it. */
export const winChance = (own: number | bigint, other: number | bigint, isEvened = false) =>
  1 / (1 + strengthAgainst(own, other, isEvened) ** -STEEPNESS);

/**
 * The largest share (0 to 1) of the opponent's hit points that a player of this strength can plausibly take in a duel.
 * Outside contests, a reported win only counts if the opponent had no more than this share when the duel began.
 */
export const maxDamageShare = (own: number | bigint, other: number | bigint, isEvened = false) =>
  Math.min(1, MAX_DAMAGE_FACTORS[isEvened ? "evened" : "usual"] * strengthAgainst(own, other, isEvened) ** 2);
