/** Three players defend a gate. */
import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { ModuleOpenConditionType } from "../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import type { MonsterKind } from "../../art/figures/monsters";
import {
  COPY_LEVELS,
  COPY_TICKETS,
  copyChapter,
  MINUTES_A_DAY,
  minutesUntil,
  oneTo,
  opensAt,
} from "../../balance";
import { dailyPay, goods } from "../../currenciesAndMaterials";
import { ALWAYS_AUTO_CAST, balancedFightRow, type Encounter } from "../Battle/fightRows";
import { monsterId } from "../Battle/monsters";
import type { CopyLevel } from "../Copy/dungeons";

export const TEAM_DUNGEON = CopyType.TeamTD;
/**
 * Sets both the size of a team and the number of heroes for which the encounter is balanced.
 */
export const SEATS = 3;
/**
 * An undamaged gate adds 2 * 20 = 40 percent to the reward. The value also caps what a player can
 * report, and sets the number of rows in `t_TeamCopy`.
 */
export const FULL_DEFENCE = 20;
/** Percent of the reward for each remaining point of the gate's defence. */
export const ADDED_BY_DEFENCE = 2;

type Lanes = readonly [readonly number[], readonly number[], readonly number[]];

/** Each lane's number stands before its monsters. */
const wave = ([first, second, third]: Lanes) => [0, ...first, 1, ...second, 2, ...third];
/**
 * Sends the same monsters down all three lanes: `each(a, b)` gives `[0, a, b, 1, a, b, 2, a, b]`.
 */
const each = (...ids: number[]) => wave([ids, ids, ids]);

const common = (kind: MonsterKind) => monsterId(kind, "common");
const elite = (kind: MonsterKind) => monsterId(kind, "elite");
const chief = (kind: MonsterKind) => monsterId(kind, "chief");

/**
 * All levels share these waves and differ only in the chapter for which the fight is balanced.
 * Only the last wave varies by lane, with a different chief in each.
 */
const encounter: Encounter = {
  battleType: BattleType.TeamCopy,
  landscape: "stronghold",
  heroes: SEATS,
  seconds: 60,
  limit: 180,
  cost: 4,
  waves: [
    each(common("boar"), common("wolf")),
    each(common("hedgehog"), common("bat")),
    each(elite("wolf"), common("boar")),
    each(common("bat"), common("bat"), common("spider"), common("spider")),
    each(elite("boar"), common("wolf"), common("wolf"), common("scorpion")),
    wave([
      [common("wolf"), common("wolf"), chief("bear")],
      [common("boar"), common("boar"), chief("pangolin")],
      [common("spider"), common("spider"), chief("spider")],
    ]),
  ],
};

/**
 * Leaves each dungeon type a block of 1000 ids, so a level number must stay below 1000 to keep out
 * of the next block.
 */
const fightIdOf = (level: number) => 100_000 + 1000 * TEAM_DUNGEON + level;
/**
 * The unlock day, the reward and the strength of the monsters all derive from this chapter, so a
 * change here moves the three together.
 */
const chapterOf = (level: number) => copyChapter("teamCopy", level);

/** Shortly before a player with normal progress needs the level. */
const unlockDay = (level: number) =>
  Math.max(0, Math.floor(minutesUntil(chapterOf(level)) / MINUTES_A_DAY) - 1);

/** Money comes first, because the team's window shows only the first one. */
const rewardsOf = (level: number) =>
  dailyPay("teamCopy", Math.max(opensAt.teamCopy, chapterOf(level)), 1 / COPY_TICKETS).sort(
    (a, b) => a.type - b.type,
  );

/**
 * Takes `fightId` from the same function as `fights` below, and both cover the same levels, so
 * each level finds its fight.
 */
export const levels = oneTo(COPY_LEVELS).map(
  (level): CopyLevel => ({
    id: TEAM_DUNGEON,
    level,
    fightId: fightIdOf(level),
    cointype: goods.washStones.code,
    rewardList: rewardsOf(level),
    condition: [{ type: ModuleOpenConditionType.ServerOpenDays, val: unlockDay(level) }],
    defense: FULL_DEFENCE,
  }),
);

/**
 * `autoUseSkill` stands after the spread so that it wins over a value from the balanced row.
 */
export const fights = oneTo(COPY_LEVELS).map((level) => ({
  ...balancedFightRow(fightIdOf(level), chapterOf(level), encounter),
  autoUseSkill: ALWAYS_AUTO_CAST,
}));

/** In which a player with normal progress beats the level. */
export const teamDungeonChapter = chapterOf;
