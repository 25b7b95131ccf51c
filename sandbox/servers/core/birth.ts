import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import {
  CHAPTERS,
  goldPerMinute,
  levelAt,
  type Opening,
  opensAt,
  READY_MADE,
  START,
  taskAfter,
} from "../../balance";
import { amountOf, dailyPay } from "../../catalogue";
import { restFromFights } from "./fights";
import { openAsIf, tellOpenings } from "./gates";
import { grant } from "./goods";
import { levelOf, setLevel } from "./level";
import { type Line, scaled } from "./lines";
import { memory } from "./memory";
import type { Player } from "./Player";

export type ReadyMade = keyof typeof READY_MADE;

/** Who has won all chapters has the savings of so many days, and diamonds for whatever a tester wants to try. */
const RICH = { days: 10, diamonds: 500_000 };

const life = memory("core.birth", () => ({ isBorn: false }));

/** The chapter that a ready-made player has won at birth: where test commands are on, the account's name says it. */
export function bornAt({ world, record }: Player) {
  const [, start] = Object.entries(READY_MADE).find(([name]) => record.account.startsWith(name)) ?? [];
  return (world.takesCommands && start?.chapter) || 0;
}

/** The first thing that happens to a player. */
export function beBorn(player: Player) {
  const { world } = player;
  if (life(player).isBorn) return;
  life(player).isBorn = true;
  const chapter = bornAt(player);
  world.attempt(player, "the birth", () => {
    grant(player, [amountOf("gold", START.gold), amountOf("stamina", START.stamina)], "Player_Init");
    for (const hook of world.book.all("newPlayer")) world.attempt(player, "newPlayer", () => hook(player));
    if (chapter === 0) return;
    advance(player, chapter);
    restFromFights(player);
    const riches = [...scaled(savings(chapter), RICH.days), amountOf("diamonds", RICH.diamonds)];
    // Gems would have been merged at once, and light a dot on every piece until they are.
    const isGem = ({ code }: Line) => player.tables.t_item[code]?.type === ItemType.EquipGem;
    grant(
      player,
      chapter === CHAPTERS ? riches : savings(chapter).filter((line) => !isGem(line)),
      "Test_Panel",
    );
  });
}

/** Makes a player what somebody on time is who has won this chapter. All their strength is that of the features. */
export function advance(player: Player, chapter: number) {
  const { world } = player;
  setLevel(player, levelAt(chapter));
  const level = levelOf(player);
  openAsIf(player, { Chapter: chapter + 1, MainTask: taskAfter(chapter), RoleLevel: level });
  if (!player.isFellow) tellOpenings(player);
  for (const hook of world.book.all("prepare"))
    world.attempt(player, "prepare", () => hook(player, { chapter, level }));
  player.attributes = player.body = undefined;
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
