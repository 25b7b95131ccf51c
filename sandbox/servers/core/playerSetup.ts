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
import { amountOf, dailyPay } from "../../currenciesAndMaterials";
import { storedState } from "./featureState";
import { resetLastFight } from "./fightChecks";
import { levelOf, setLevel } from "./level";
import type { Player } from "./Player";
import { grant } from "./payAndGrant";
import { multiplyAmounts, type ResourceAmount } from "./priceAndRewardAmounts";
import { rulesOf } from "./RuleRegistry";
import { announceOpenedModules, openModulesFor } from "./unlockConditions";

export type ReadyMadePlayer = keyof typeof READY_MADE_PLAYERS;

/** For test players who have won all chapters. `days`: of income in materials. */
const TESTER_SAVINGS = { days: 10, diamonds: 500_000 };

const setupState = storedState("core.birth", () => ({ isBorn: false }));

/** Already won by a ready-made test player when created; 0 for others. */
export function startingChapter({ world, record }: Player) {
  const [, start] =
    Object.entries(READY_MADE_PLAYERS).find(([name]) => record.account.startsWith(name)) ?? [];
  return (world.allowsTestCommands && start?.chapter) || 0;
}

/** Gives players their first resources and the features' data, and ready-made test players their progress. */
export function initializeOnce(player: Player) {
  const { world } = player;
  if (setupState(player).isBorn) return;
  setupState(player).isBorn = true;
  const chapter = startingChapter(player);
  world.tryOrLog(player, "the setup", () => {
    grant(
      player,
      [amountOf("gold", STARTING_RESOURCES.gold), amountOf("stamina", STARTING_RESOURCES.stamina)],
      "Player_Init",
    );
    for (const hook of rulesOf(player).hooks("newPlayer"))
      world.tryOrLog(player, "newPlayer", () => hook(player));
    if (chapter === 0) return;
    fastForwardTo(player, chapter);
    resetLastFight(player);
    const riches = [
      ...multiplyAmounts(savings(chapter), TESTER_SAVINGS.days),
      amountOf("diamonds", TESTER_SAVINGS.diamonds),
    ];
    // Only the test player who has won all chapters gets gems: real players of earlier chapters would already
    // have merged them, and each piece of equipment would show a red dot.
    const isGem = ({ code }: ResourceAmount) => player.tables.t_item[code]?.type === ItemType.EquipGem;
    grant(
      player,
      chapter === CHAPTERS ? riches : savings(chapter).filter((resource) => !isGem(resource)),
      "Test_Panel",
    );
  });
}

/** Makes a player as strong as a typical one who has just won this chapter. */
export function fastForwardTo(player: Player, chapter: number) {
  const { world } = player;
  setLevel(player, levelAt(chapter));
  const level = levelOf(player);
  openModulesFor(player, { Chapter: chapter + 1, MainTask: taskAfter(chapter), RoleLevel: level });
  if (!player.isBot) announceOpenedModules(player);
  for (const hook of rulesOf(player).hooks("fastForward"))
    world.tryOrLog(player, "fastForward", () => hook(player, { chapter, level }));
  player.cache = {};
}

/** For ready-made test players, who try everything that is unlocked. */
function savings(chapter: number) {
  const sources = Object.keys(opensAt) as Unlockable[];
  return [
    amountOf("gold", Math.round(10 * goldPerMinute(chapter))),
    amountOf("stamina", 10 * chapter),
    ...sources.flatMap((source) => dailyPay(source, chapter)),
  ];
}
