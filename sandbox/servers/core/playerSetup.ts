import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import {
  CHAPTERS,
  goldPerMinute,
  levelAt,
  opensAt,
  READY_MADE_PLAYERS,
  STARTING_RESOURCES,
  taskAfter,
  type Unlockable,
} from "../../balance";
import { amountOf, dailyPay } from "../../catalogue";
import { restFromFights } from "./fights";
import { levelOf, setLevel } from "./level";
import { memory } from "./memory";
import { announceOpenedModules, openModulesFor } from "./moduleOpening";
import type { Player } from "./Player";
import { grant } from "./payAndGrant";
import { multiplyAmounts, type ResourceAmount } from "./resourceAmounts";

export type ReadyMadePlayer = keyof typeof READY_MADE_PLAYERS;

/** Who has won all chapters has the savings of so many days, and diamonds for whatever a tester wants to try. */
const RICH = { days: 10, diamonds: 500_000 };

const life = memory("core.birth", () => ({ isBorn: false }));

/** The chapter that a ready-made player has won at birth: where test commands are on, the account's name says it. */
export function startingChapter({ world, record }: Player) {
  const [, start] =
    Object.entries(READY_MADE_PLAYERS).find(([name]) => record.account.startsWith(name)) ?? [];
  return (world.allowsTestCommands && start?.chapter) || 0;
}

/** The first thing that happens to a player. */
export function initializeOnce(player: Player) {
  const { world } = player;
  if (life(player).isBorn) return;
  life(player).isBorn = true;
  const chapter = startingChapter(player);
  world.tryOrLog(player, "the birth", () => {
    grant(
      player,
      [amountOf("gold", STARTING_RESOURCES.gold), amountOf("stamina", STARTING_RESOURCES.stamina)],
      "Player_Init",
    );
    for (const hook of world.rules.hooks("newPlayer"))
      world.tryOrLog(player, "newPlayer", () => hook(player));
    if (chapter === 0) return;
    fastForwardTo(player, chapter);
    restFromFights(player);
    const riches = [...multiplyAmounts(savings(chapter), RICH.days), amountOf("diamonds", RICH.diamonds)];
    // Gems would have been merged at once, and light a dot on every piece until they are.
    const isGem = ({ code }: ResourceAmount) => player.tables.t_item[code]?.type === ItemType.EquipGem;
    grant(
      player,
      chapter === CHAPTERS ? riches : savings(chapter).filter((line) => !isGem(line)),
      "Test_Panel",
    );
  });
}

/** Makes a player what somebody on time is who has won this chapter. All their strength is that of the features. */
export function fastForwardTo(player: Player, chapter: number) {
  const { world } = player;
  setLevel(player, levelAt(chapter));
  const level = levelOf(player);
  openModulesFor(player, { Chapter: chapter + 1, MainTask: taskAfter(chapter), RoleLevel: level });
  if (!player.isBot) announceOpenedModules(player);
  for (const hook of world.rules.hooks("fastForward"))
    world.tryOrLog(player, "fastForward", () => hook(player, { chapter, level }));
  player.cachedAttributes = player.cachedStrength = undefined;
}

/** Enough to try all that is open: the gold of ten minutes, and the materials of a day. */
function savings(chapter: number) {
  const sources = Object.keys(opensAt) as Unlockable[];
  return [
    amountOf("gold", Math.round(10 * goldPerMinute(chapter))),
    amountOf("stamina", 10 * chapter),
    ...sources.flatMap((source) => dailyPay(source, chapter)),
  ];
}
