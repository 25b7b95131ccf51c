import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import type { MonsterKind } from "../../art/figures/monsters";
import {
  chapterAtLevel,
  FLOOR_PAY,
  goldPerTask,
  oneTo,
  piecewiseLinear,
  stepAt,
  TOWER_FLOORS,
  towerChapter,
} from "../../balance";
import { amountOf, dailyPay, itemAmount } from "../../currenciesAndMaterials";
import type { Encounter } from "../Battle/fightRows";
import { monsterId } from "../Battle/monsters";
import { heroes, levelForStage, piecesForStage, STAGES } from "../PlayerRole/heroes";

/** Every tenth floor has a boss and a special reward. */
const PRIZE_EVERY = 10;
export const SQUAD_HEROES = 3;
export const FIGHT_SECONDS = 60;

/** As much as this many main tasks give. */
const DAILY_GOLD = 8;

/** Won by a player with normal progress. */
export const floorsAt = (chapter: number) => stepAt(towerChapter, TOWER_FLOORS, chapter);

/** The floor whose reward is this hero's card; 0 for the first hero, whom every new player has. */
const floorOf = ({ joinsAt }: { joinsAt: number }) =>
  PRIZE_EVERY * Math.round(floorsAt(joinsAt) / PRIZE_EVERY);

/** The last three are for pets. */
export const placesOpenAfter = [...heroes.slice(0, SQUAD_HEROES).map(floorOf), 0, 5, 15];

/** By chapter: pieces that a hero's upgrades have cost in total. */
const piecesBy = piecewiseLinear(
  oneTo(STAGES).map((last) => [
    chapterAtLevel(levelForStage(last)),
    oneTo(last).reduce((sum, stage) => sum + piecesForStage(stage), 0),
  ]),
);

/**
 * The cards of heroes who are won on this floor, and for each hero that the player has by then, the pieces that the
 * hero's upgrades need until the next special reward.
 */
function prizeOf(floor: number) {
  if (floor % PRIZE_EVERY !== 0) return [];
  const cards = heroes.filter((hero) => floorOf(hero) === floor).map(({ card }) => itemAmount(card, 1));
  const pieces = heroes.toReversed().map((hero) => {
    const totalPiecesAt = (by: number) =>
      by < Math.max(PRIZE_EVERY, floorOf(hero)) ? 0 : Math.ceil(piecesBy(towerChapter(by + PRIZE_EVERY)));
    return itemAmount(hero.pieces, totalPiecesAt(floor) - totalPiecesAt(floor - PRIZE_EVERY));
  });
  return [...cards, ...pieces.filter(({ amount }) => amount > 0)];
}

/** At home above the clouds. */
const GUARDS: MonsterKind[] = ["parasol", "kite", "cloud", "crow"];

function guardsOf(floor: number): Encounter {
  const turn = Math.floor(floor + floor / PRIZE_EVERY);
  const [first, second] = [0, 1].map((i) => GUARDS[(turn + i) % GUARDS.length]);
  const hasChief = floor % PRIZE_EVERY === 0;
  const wave = hasChief
    ? [monsterId(first, "chief")]
    : [monsterId(first, "elite"), monsterId(second, "common"), monsterId(first, "common")];
  return {
    battleType: BattleType.Tower,
    landscape: "clouds",
    waves: [wave],
    limit: FIGHT_SECONDS,
    cost: 0.6,
    seconds: hasChief ? 24 : 16,
    // Only the leader uses skills and brings pets, so the others count less.
    heroes: 1 + 0.6 * placesOpenAfter.slice(1, SQUAD_HEROES).filter((after) => floor > after).length,
  };
}

export const floors = oneTo(TOWER_FLOORS).map((level) => {
  const chapter = towerChapter(level);
  const display = prizeOf(level);
  return {
    level,
    chapter,
    display,
    fightId: 120_000 + level,
    guards: guardsOf(level),
    daily: [
      ...dailyPay("tower", chapter, FLOOR_PAY.tower.daily),
      amountOf("gold", DAILY_GOLD * goldPerTask(chapter)),
    ],
    first: [
      ...display,
      amountOf("gold", goldPerTask(chapter)),
      ...dailyPay("tower", chapter, FLOOR_PAY.tower.first),
    ],
  };
});
