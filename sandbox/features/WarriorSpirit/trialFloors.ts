/*
 * Builds the row of each trial floor when the module loads: its fight, its opening day, its first
 * reward and its daily reward. The floor number is turned into a chapter, and that chapter sets
 * both the opening day and the pay. The guards depend on the floor number alone and repeat in a
 * cycle.
 */
import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import type { MonsterKind } from "../../art/figures/monsters";
import { chapterOfStep, FLOOR_PAY, MINUTES_A_DAY, minutesUntil, oneTo, SPIRITS } from "../../balance";
import { dailyPay, itemAmount } from "../../currenciesAndMaterials";
import type { Encounter } from "../Battle/fightRows";
import { monsterId } from "../Battle/monsters";
import { copyFightId } from "../Copy/dungeons";
import { RED, spiritBox, spiritsOf } from "./spirits";

export const FLOORS = SPIRITS.trialFloors;
export const floorChapter = chapterOfStep("spirits", FLOORS);

const GUARDIANS: MonsterKind[] = ["lion", "bell", "urn", "ghost", "drum", "lantern"];
/** Floors with a choice box: first of orange spirits, then of red ones. */
const BOXES = { every: 10, redFrom: 30 };
/** Each floor opens after this share of the days that a player with normal progress needs to reach it. */
const OPENING_SHARE = 0.6;

/**
 * Floor 1 gives the first spirit of quality 4. After that only each tenth floor has a prize: a box
 * one quality below red on floors 10 and 20, a red one from 30 on.
 */
function prizeOf(floor: number) {
  if (floor === 1) return [itemAmount(spiritsOf(4)[0].id)];
  if (floor % BOXES.every !== 0) return [];
  return [itemAmount(spiritBox(floor < BOXES.redFrom ? RED - 1 : RED))];
}

export const floors = oneTo(FLOORS).map((id) => {
  const chapter = floorChapter(id);
  // Takes three neighbours from the ring of guardians. On floor 6 the indices are 5, 0 and 1, so
  // the lantern is the chief, and the lion and the bell come in the first wave.
  const [guardian, ...servants] = [0, 1, 2].map((i) => GUARDIANS[(id - 1 + i) % GUARDIANS.length]);
  const guards: Encounter = {
    battleType: BattleType.Boss,
    landscape: "temple",
    seconds: 24,
    limit: 60,
    cost: 0.6,
    waves: [servants.map((kind) => monsterId(kind, "common")), [monsterId(guardian, "chief")]],
  };
  // A chapter that takes 10 days to reach opens its floor on day 6, and the lower limit of 1
  // serves the earliest floors.
  return {
    id,
    chapter,
    guards,
    show: `chief/${guardian}`,
    fightId: copyFightId(CopyType.WarriorSpirit, id),
    openDay: Math.max(1, Math.floor((OPENING_SHARE * minutesUntil(chapter)) / MINUTES_A_DAY)),
    firstReward: [...prizeOf(id), ...dailyPay("spirits", chapter, FLOOR_PAY.spirits.first)],
    dailyReward: dailyPay("spirits", chapter, FLOOR_PAY.spirits.daily),
  };
});
