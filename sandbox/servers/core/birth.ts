import {
  attackAt,
  CHAPTERS,
  defenseAt,
  goldPerMinute,
  hpAt,
  levelAt,
  type Opening,
  opensAt,
  READY_MADE,
  START,
  taskAfter,
} from "../../balance";
import { amountOf, dailyPay } from "../../catalogue";
import { raiseTo } from "./attributes";
import { openAsIf } from "./gates";
import { grant } from "./goods";
import { levelOf, setLevel } from "./level";
import { scaled } from "./lines";
import { memory } from "./memory";
import type { Player } from "./Player";

export type ReadyMade = keyof typeof READY_MADE;

/** Who has won all chapters has so many times the savings. */
const RICH = 1000;

const life = memory("core.birth", () => ({ isBorn: false }));

/** The first thing that happens to a player. Where test commands are on, the account's name may say how far. */
export function beBorn(player: Player) {
  const { world, record } = player;
  if (life(player).isBorn) return;
  life(player).isBorn = true;
  const [, start] = Object.entries(READY_MADE).find(([name]) => record.account.startsWith(name)) ?? [];
  const chapter = (world.takesCommands && start?.chapter) || 0;
  world.attempt(player, "the birth", () => {
    grant(player, [amountOf("gold", START.gold), amountOf("stamina", START.stamina)], "Player_Init");
    for (const hook of world.book.all("newPlayer")) world.attempt(player, "newPlayer", () => hook(player));
    if (chapter === 0) return;
    advance(player, chapter);
    grant(player, scaled(savings(chapter), chapter === CHAPTERS ? RICH : 1), "Test_Panel");
  });
}

/** Makes a player what somebody on time is who has won this chapter; `talent` makes them a little more, or less. */
export function advance(player: Player, chapter: number, talent = 1) {
  const { world } = player;
  setLevel(player, levelAt(chapter));
  const level = levelOf(player);
  openAsIf(player, { Chapter: chapter + 1, MainTask: taskAfter(chapter), RoleLevel: level });
  for (const hook of world.book.all("prepare"))
    world.attempt(player, "prepare", () => hook(player, { chapter, level }));
  raiseTo(player, {
    finalAttack: talent * attackAt(chapter),
    finalHp: talent * hpAt(chapter),
    finalDefense: talent * defenseAt(chapter),
  });
}

/** Enough to try all that is open: the gold of ten minutes, and the materials of a day. */
function savings(chapter: number) {
  const sources = Object.keys(opensAt) as Opening[];
  return [
    amountOf("gold", Math.round(10 * goldPerMinute(chapter))),
    amountOf("stamina", 10 * chapter),
    ...sources.flatMap((source) => dailyPay(source, chapter)),
  ];
}
