/** What may be done where in the beasts' den. The server's rules ask here too. */
import {
  DUG_CELL,
  type Ground,
  HARD_BRICK,
  isLit,
  type MineItemType,
  neighboursOf,
  PLAIN_BRICK,
  SHOVEL,
} from "./ground";

/** What a cell holds once it is open; bricks and what is dug are neither. */
export enum DenKind {
  Ground = 1,
  Prize = 2,
  Beast = 3,
}
export const MARTEN_ID = 400;

export const denKindOf = (id = DUG_CELL) =>
  id >= MARTEN_ID ? DenKind.Beast : id > PLAIN_BRICK ? DenKind.Prize : DenKind.Ground;
export const isBrick = (id = DUG_CELL) => id === HARD_BRICK || id === PLAIN_BRICK;
const isPrize = (id?: number) => denKindOf(id) === DenKind.Prize;
/** The marten too. */
export const isDenBeast = (id?: number) => denKindOf(id) === DenKind.Beast;

const isOpenInDen = (ground: Ground, place: number) => ground[place].flag === true || isLit(ground, place);

/** A beast that is seen guards the bricks around it. */
export const isGuarded = (ground: Ground, place: number) =>
  isBrick(ground[place].id) && neighboursOf(place).some((near) => isDenBeast(ground[near].id));

export type DenRefusal = "dug" | "notDug" | "dark" | "guarded";

/** Why nothing can be done at a place with a tool in hand. Prizes and the marten are taken with any. */
export function denRefusal(ground: Ground, place: number, tool: MineItemType): DenRefusal | undefined {
  const { id, flag } = ground[place];
  const isTaken = isPrize(id) || id === MARTEN_ID;
  if (tool !== SHOVEL && id !== DUG_CELL && !isTaken) return "notDug";
  if (tool === SHOVEL && id === DUG_CELL) return "dug";
  if (id === DUG_CELL ? !flag : !isOpenInDen(ground, place)) return "dark";
  return isGuarded(ground, place) ? "guarded" : undefined;
}
