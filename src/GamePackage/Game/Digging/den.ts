/** What may be done where in the beasts' den. The server's rules ask here too. */
import { DUG, type Ground, HARD, isLit, type MineItemType, neighboursOf, PLAIN, SHOVEL } from "./ground";

/** What a cell holds once it is open; bricks and what is dug are neither. */
export enum DenKind {
  Ground = 1,
  Prize = 2,
  Beast = 3,
}
export const MARTEN = 400;

export const denKindOf = (id = DUG) =>
  id >= MARTEN ? DenKind.Beast : id > PLAIN ? DenKind.Prize : DenKind.Ground;
export const isBrick = (id = DUG) => id === HARD || id === PLAIN;
const isPrize = (id?: number) => denKindOf(id) === DenKind.Prize;
/** The marten too. */
export const isBeast = (id?: number) => denKindOf(id) === DenKind.Beast;

const isOpenInDen = (ground: Ground, place: number) => ground[place].flag === true || isLit(ground, place);

/** A beast that is seen guards the bricks around it. */
export const isGuarded = (ground: Ground, place: number) =>
  isBrick(ground[place].id) && neighboursOf(place).some((near) => isBeast(ground[near].id));

export type DenDenial = "dug" | "notDug" | "dark" | "guarded";

/** Why nothing can be done at a place with a tool in hand. Prizes and the marten are taken with any. */
export function denDenialOf(ground: Ground, place: number, tool: MineItemType): DenDenial | undefined {
  const { id, flag } = ground[place];
  const isTaken = isPrize(id) || id === MARTEN;
  if (tool !== SHOVEL && id !== DUG && !isTaken) return "notDug";
  if (tool === SHOVEL && id === DUG) return "dug";
  if (id === DUG ? !flag : !isOpenInDen(ground, place)) return "dark";
  return isGuarded(ground, place) ? "guarded" : undefined;
}
