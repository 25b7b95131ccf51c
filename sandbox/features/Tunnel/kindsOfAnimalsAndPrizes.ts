/*
 * Lists the contents of the den's cells. The ids tie together the cells that the den stores, the
 * lookups below and the rows for the client.
 */
import { DenKind, MARTEN_ID } from "../../../src/GamePackage/Game/Digging/denRules";
import type { Prize } from "../Mine/buriedPrizes";

/** The client shows the first five with a glow. */
const DEN_PRIZES: { id: number; prize: Prize }[] = [
  { id: 302, prize: "cluster" },
  { id: 303, prize: "chest" },
  { id: 304, prize: "sycee" },
  { id: 305, prize: "shovel" },
  { id: 306, prize: "crystal" },
  { id: 307, prize: "rocket" },
  { id: 308, prize: "bomb" },
];

/**
 * The order matters: `newSection` skips the first entry, the marten, and hides the second beside
 * it.
 */
export const BEASTS = [
  { id: MARTEN_ID, figure: "marten", blows: 0 },
  { id: 401, figure: "rat", blows: 2 },
  { id: 402, figure: "bat", blows: 2 },
  { id: 403, figure: "spider", blows: 2 },
];

/** One of `EXTRA_TOOLS` is added. */
export const SECTION_PRIZES: Prize[] = ["cluster", "cluster", "cluster", "chest", "sycee", "sycee", "shovel"];
/**
 * The chosen tool is added last and prizes are taken from the end, so the animal beside the marten
 * guards the tool.
 */
export const EXTRA_TOOLS: Prize[] = ["rocket", "bomb"];

export const idOf = (prize: Prize) => DEN_PRIZES.find((one) => one.prize === prize)!.id;
/**
 * Undefined for bricks and animals, which is how `collect` recognises cells without a prize.
 */
export const prizeOf = (id?: number) => DEN_PRIZES.find((one) => one.id === id)?.prize;
export const blowsOf = (id?: number) => BEASTS.find((one) => one.id === id)?.blows ?? 0;

export const CELL_ROWS = [
  ...[1, 2, 3].map((id) => ({ id, idtype: DenKind.Ground, slotIcon: "", slotHP: 0 })),
  ...DEN_PRIZES.map(({ id, prize }) => ({ id, idtype: DenKind.Prize, slotIcon: prize as string, slotHP: 0 })),
  ...BEASTS.map(({ id, figure, blows }) => ({ id, idtype: DenKind.Beast, slotIcon: figure, slotHP: blows })),
];
