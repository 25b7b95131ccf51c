/** For the animals' den. The server uses them too. */
import {
  DUG_CELL,
  type Ground,
  HARD_BRICK,
  isLit,
  type MineItemType,
  neighboursOf,
  PLAIN_BRICK,
  SHOVEL,
} from "./groundRules";

/** `Ground` stands for bricks and dug cells. */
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
/** The marten, which the player looks for, counts too. */
export const isDenBeast = (id?: number) => denKindOf(id) === DenKind.Beast;

const isOpenInDen = (ground: Ground, place: number) => ground[place].flag === true || isLit(ground, place);

/** Animals that are still hidden don't count: their cells have the id of a brick. */
export const isGuarded = (ground: Ground, place: number) =>
  isBrick(ground[place].id) && neighboursOf(place).some((near) => isDenBeast(ground[near].id));

export type DenRefusal = "dug" | "notDug" | "dark" | "guarded";

export function denRefusal(ground: Ground, place: number, tool: MineItemType): DenRefusal | undefined {
  const { id, flag } = ground[place];
  const isCollectable = isPrize(id) || id === MARTEN_ID;
  if (tool !== SHOVEL && id !== DUG_CELL && !isCollectable) return "notDug";
  if (tool === SHOVEL && id === DUG_CELL) return "dug";
  if (id === DUG_CELL ? !flag : !isOpenInDen(ground, place)) return "dark";
  return isGuarded(ground, place) ? "guarded" : undefined;
}
