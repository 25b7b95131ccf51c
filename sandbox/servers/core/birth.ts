import { CHAPTERS, goldPerMinute } from "../../balance";
import { MoneyType } from "./enums";
import { openAsIf } from "./gates";
import { grant } from "./goods";
import { levelOf, setLevel } from "./level";
import { type Line, money } from "./lines";
import { memory } from "./memory";
import type { Player } from "./Player";

const MONEY_NAMES = Object.values(MoneyType).filter(
  (name) => typeof name === "string",
) as (keyof typeof MoneyType)[];

/** Enough to try what is open after a chapter. */
const savings = (chapter: number) => [
  money("Gold", 10 * goldPerMinute(chapter)),
  money("Diamond", 100 * chapter),
  money("Talent", 10 * chapter),
];

/** Where test commands are on, an account whose name begins with one of these is born that far. */
const READY_MADE = {
  fresh: undefined,
  tenMinutes: { chapter: 8, purse: savings(8) },
  oneHour: { chapter: 28, purse: savings(28) },
  everything: {
    chapter: CHAPTERS,
    purse: [
      money("Gold", 100_000 * goldPerMinute(CHAPTERS)),
      ...MONEY_NAMES.map((name) => money(name, 1_000_000)),
    ],
  },
} satisfies Record<string, { chapter: number; purse: Line[] } | undefined>;

export type ReadyMade = keyof typeof READY_MADE;

const TASKS_PER_CHAPTER = 3;

const life = memory("core.birth", () => ({ isBorn: false }));

/** The first thing that happens to a player. */
export function beBorn(player: Player) {
  const { world, record } = player;
  if (life(player).isBorn) return;
  life(player).isBorn = true;
  for (const hook of world.book.all("newPlayer")) world.attempt(player, "newPlayer", () => hook(player));
  const [, start] = Object.entries(READY_MADE).find(([name]) => record.account.startsWith(name)) ?? [];
  if (!start || !world.takesCommands) return;
  world.attempt(player, `making ${record.account}`, () => {
    grant(player, start.purse, "Test_Panel");
    advance(player, start.chapter);
  });
}

/** Makes a player what somebody on time is who has won this chapter. */
export function advance(player: Player, chapter: number) {
  const { world } = player;
  setLevel(player, 2 * chapter);
  const level = levelOf(player);
  openAsIf(player, { Chapter: chapter + 1, MainTask: TASKS_PER_CHAPTER * chapter + 1, RoleLevel: level });
  for (const hook of world.book.all("prepare"))
    world.attempt(player, "prepare", () => hook(player, { chapter, level }));
}
