/** The gate in the pass: how hard it is held, and what that pays. */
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
import { dailyPay, goods } from "../../catalogue";
import { ALWAYS_AUTO_CAST, balancedFightRow, type Encounter } from "../Battle/fightRows";
import { monsterId } from "../Battle/monsters";
import type { CopyLevel } from "../Copy/copies";

export const GATE = CopyType.TeamTD;
export const SEATS = 3;
export const FULL_DEFENCE = 20;
/** Percents of the reward that each point of the defence adds when the gate holds. */
export const ADDED_BY_DEFENCE = 2;

type Lanes = readonly [readonly number[], readonly number[], readonly number[]];

/** A wave names its lanes by marks: 0 opens the first, 1 closes it and opens the second, and so on. */
const wave = ([first, second, third]: Lanes) => [0, ...first, 1, ...second, 2, ...third];
const each = (...ids: number[]) => wave([ids, ids, ids]);

const common = (kind: MonsterKind) => monsterId(kind, "common");
const elite = (kind: MonsterKind) => monsterId(kind, "elite");
const chief = (kind: MonsterKind) => monsterId(kind, "chief");

/** Three on time hold the gate in 60 to 78 seconds, and lose none or one chief's worth of the defence. */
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
      [common("boar"), common("boar"), chief("golem")],
      [common("spider"), common("spider"), chief("spider")],
    ]),
  ],
};

const fightOf = (level: number) => 100_000 + 1000 * GATE + level;
const chapterOf = (level: number) => copyChapter("teamCopy", level);

/** A day less than a player on time takes, so that it holds nobody back. */
const daysUntil = (level: number) =>
  Math.max(0, Math.floor(minutesUntil(chapterOf(level)) / MINUTES_A_DAY) - 1);

/** The money comes first: the room shows what one comes for. */
const prize = (level: number) =>
  dailyPay("teamCopy", Math.max(opensAt.teamCopy, chapterOf(level)), 1 / COPY_TICKETS).sort(
    (a, b) => a.type - b.type,
  );

export const levels = oneTo(COPY_LEVELS).map(
  (level): CopyLevel => ({
    id: GATE,
    level,
    fightId: fightOf(level),
    cointype: goods.washStones.code,
    rewardList: prize(level),
    condition: [{ type: ModuleOpenConditionType.ServerOpenDays, val: daysUntil(level) }],
    defense: FULL_DEFENCE,
  }),
);

export const fights = oneTo(COPY_LEVELS).map((level) => ({
  ...balancedFightRow(fightOf(level), chapterOf(level), encounter),
  autoUseSkill: ALWAYS_AUTO_CAST,
}));

/** The chapter that a fellow must have won to be a help there. */
export const gateChapter = chapterOf;
