import { byId, type Dice, type EquipType, newId, type Player } from "#rules";
import { pointAttributes } from "../../attributesFromBalance";
import {
  chapterAtLevel,
  experiencePerPiece,
  goldPerPiece,
  oneTo,
  SECONDARY_ATTRIBUTES,
  usualQualityAt,
} from "../../balance";
import { codeOfPiece, pointsOfPiece } from "./equipmentCatalogue";

/** Without uuid. */
export type UnownedPiece = Records["SoldPiece"];

/** Random, as a share of the attribute's value. */
const MAX_DEVIATION = { base: 0.08, special: 0.25 };
/** Minimum qualities for one and for two special attributes. */
const SPECIAL_FROM = [3, 5];
/** In ten-thousandths. */
const specialValue = (quality: number, level: number) =>
  (SECONDARY_ATTRIBUTES.piece.first + SECONDARY_ATTRIBUTES.piece.step * quality) *
  Math.min(1, 0.25 + level / 80);
/** Factor for each quality above the one that furnaces usually make at the piece's level. */
const SALE_STEP = 1.1;

/** Without `random` the piece has exactly the average values, and no special attributes. */
export function createPiece(
  player: Player,
  type: EquipType,
  quality: number,
  level: number,
  random?: Dice,
): UnownedPiece {
  const randomized = (value: number, share: number) =>
    Math.max(1, Math.round(value * (1 + (random ? share * (2 * random.next() - 1) : 0))));
  const base = pointAttributes(pointsOfPiece(type, quality, level));
  const special = random
    ? specialKinds(player, SPECIAL_FROM.filter((from) => quality >= from).length, random)
    : [];
  return {
    id: codeOfPiece(type, quality),
    type,
    level,
    baseAttr: byId(base.map(({ id, value }) => ({ id, value: randomized(value, MAX_DEVIATION.base) }))),
    specialAttr: byId(
      special.map((id) => ({ id, value: randomized(specialValue(quality, level), MAX_DEVIATION.special) })),
    ),
  };
}

export function withUuid(
  player: Player,
  piece: UnownedPiece,
  acquireTime = player.now(),
): Records["EquipRecord"] {
  return { ...piece, uuid: `${player.id}-${newId(player)}`, acquireTime };
}

export function proceedsOf(quality: number, level: number) {
  const chapter = chapterAtLevel(level);
  const worth = SALE_STEP ** (quality - usualQualityAt(chapter));
  return {
    experience: Math.max(1, Math.round(worth * experiencePerPiece)),
    gold: Math.max(1, Math.round(worth * goldPerPiece(chapter))),
  };
}

export function specialKinds(player: Player, count: number, random: Dice) {
  const left = player.rows("t_FurnaceSpecialType").map(({ id }) => id);
  return oneTo(count).flatMap(() => left.splice(random.int(0, left.length - 1), 1));
}
