/** The manor of an advanced test player, with beds in different states. */
import { MINUTE_MS, type Player, repeatableDice, SECOND_MS } from "#rules";
import { ManorLogType } from "../../../src/GamePackage/Game/Modules/Manor/sharedWithServer";
import { bedsAt, PLANTS } from "./gardenBalance";
import { addManorLog, manorState, type Planting, rememberEnemy } from "./manorState";
import { beginTheft } from "./theftsAndUpgrades";

/** `minutes`: until the plant is ripe; negative if it is ripe already. Undefined for an empty bed. */
const TEST_BEDS: ([plantIndex: number, minutes: number] | undefined)[] = [
  undefined,
  [0, 8],
  [2, 140],
  [1, -20],
  [0, 3],
  [2, -30],
];
/**
 * Beds are numbered from 1, so this is the fourth entry above, ripe for 20 minutes. An empty bed
 * couldn't be robbed.
 */
const ROBBED_BED = 4;

export function prepareManor(player: Player, level: number, buildingLevel: number) {
  const state = manorState(player);
  const now = player.nowInSeconds();
  state.level = level;
  state.since ||= now;
  state.buildings = { 1: buildingLevel, 2: buildingLevel, 3: Math.max(1, buildingLevel - 1) };
  state.beds = {};
  // Entries beyond the beds of this level are dropped, so a low level may lack the robbed bed.
  TEST_BEDS.slice(0, bedsAt(level)).forEach((bed, i) => {
    if (!bed) return;
    const [plantIndex, minutes] = bed;
    // Minutes become seconds: -20 gives `now - 1200`, a plant that is already ripe.
    const sec = now + minutes * (MINUTE_MS / SECOND_MS);
    state.beds[i + 1] = { plantId: PLANTS[plantIndex].id, sec, number: ++state.plantings, num: 0 };
  });
  // Counts the first thief as past; otherwise `arrivalAt` would send one 20 seconds after ripening
  // to every ripe plant.
  state.thieves.all ||= 1;
  const bots = player.realm.players.filter(({ isBot }) => isBot);
  // The dice get a different text for each role, so the picks are repeatable, but two roles can
  // still fall to the same bot.
  const [thief, enemy, neighbour] = [0, 1, 2].map((which) =>
    repeatableDice(player, `Manor ready-made ${which}`).pick(bots),
  );
  const robbed: Planting | undefined = state.beds[ROBBED_BED];
  if (robbed) beginTheft(player, robbed, thief, now);
  rememberEnemy(player, enemy);
  // The entries are added oldest first, 7, 5 and 1 hours back.
  addManorLog(player, ManorLogType.WasRobbed, [12], now - 7 * 3600, enemy);
  addManorLog(player, ManorLogType.Stole, [6], now - 5 * 3600, neighbour);
  addManorLog(player, ManorLogType.Harvested, [40, PLANTS[2].code, 40], now - 3600);
}
