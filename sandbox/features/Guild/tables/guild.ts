/*
 * Builds the guild's configuration tables, keyed by level, position or id. Limits that grow with
 * the guild's level are interpolated between a first and a last value, while the trial's tables
 * are derived from the same balance numbers that the trial's rules use, so both sides agree. The
 * rules look rows up at run time: opening boxes reads the daily limits in the row for the guild's
 * level, and resetting talents reads its price in the single row of constants.
 */
import { GuildHelpType } from "../../../../src/GamePackage/Configs/GameDefType/GuildHelpType";
import { GuildPosition } from "../../../../src/GamePackage/Configs/GameDefType/GuildPosition";
import { GuildPrivilegeType as Right } from "../../../../src/GamePackage/Configs/GameDefType/GuildPrivilegeType";
import { DIAMOND_PRICES, oneTo } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { TRIAL_FIGHT, TRIAL_TICKETS, trialBoxKinds, trialLevels } from "../trialBalance";

const LEVELS = 10;
/**
 * Goes in a straight line from `first` at level 1 to `last` at level 10, rounded to whole numbers.
 * For `highBoxMax`, from 1 to 3, level 3 gives 1.44 and thus 1, level 4 gives 1.67 and thus 2, and
 * level 8 is the first with 3.
 */
const steps = (first: number, last: number, level: number) =>
  Math.round(first + ((last - first) * (level - 1)) / (LEVELS - 1));

/** One very active player with eight bots reaches the highest level after about five weeks. */
export const t_Faction = table({
  key: "level",
  rows: oneTo(LEVELS).map((level) => ({
    level,
    number: steps(12, 30, level),
    exp: level < LEVELS ? 240 * level : 0,
    helpLimit: steps(3, 6, level),
    /** Boxes of the guild's trial that a member may open per day. */
    normalBoxMax: steps(4, 10, level),
    highBoxMax: steps(1, 3, level),
  })),
});

export const t_FactionConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      cost: [amountOf("diamonds", 500)],
      nameCost: [amountOf("diamonds", 200)],
      donateReward: [amountOf("merit", 20)],
      reward: [amountOf("merit", 4)],
      /** How often per day a member is paid for helping others. */
      rewardMax: 5,
      /** Hours before a player who has left can join another guild. */
      quitCd: 3,
      level: [40, 60],
      ticketMax: TRIAL_TICKETS.max,
      desc: "敲得越重，镇院钟还手越狠。\n时间一到就结算，打多少算多少。",
      resetCost: [amountOf("diamonds", DIAMOND_PRICES.talentReset)],
    },
  ],
});

/** Player levels that a guild can require of new members. */
export const t_FactionAdd = table({
  key: "id",
  rows: [0, 40, 50, 60, 80, 100, 120, 150].map((level, i) => ({
    id: i + 1,
    level,
    show: level === 0 ? "不限" : `${level}级`,
  })),
});

/**
 * A manager has the leader's rights except `PositionMgr`. The limit of 30 for plain members equals
 * `number` in `t_Faction` at the highest level and must be changed along with it.
 */
export const t_FactionPosition = table({
  key: "position",
  rows: [
    {
      position: GuildPosition.Leader,
      name: "宗主",
      numLimit: 1,
      privilegeList: [
        ...[Right.ApplyOper, Right.KickMember, Right.JoinSet],
        ...[Right.PositionMgr, Right.Notice, Right.Icon],
      ],
    },
    {
      position: GuildPosition.Manager,
      name: "长老",
      numLimit: 2,
      privilegeList: [Right.ApplyOper, Right.KickMember, Right.JoinSet, Right.Notice, Right.Icon],
    },
    { position: GuildPosition.Honey, name: "宗门宝贝", numLimit: 3, privilegeList: [Right.Icon] },
    { position: GuildPosition.Member, name: "成员", numLimit: 30, privilegeList: [] },
  ],
});

/** For a day's first, second, third … donation. */
export const t_FactionDonate = table({
  key: "id",
  rows: [0, 10, 20, 40, 80].map((price, i) => ({ id: i + 1, costs: [amountOf("diamonds", price)] })),
});

/**
 * `healthValue` is what this level adds, so the rows up to a level sum to the damage needed to
 * pass it. BigInt writes large values as plain digits without an exponent, but throws on
 * fractions, so both values must be whole.
 */
export const t_FactionCopy = table({
  key: "level",
  refers: { fightId: "t_fight" },
  rows: trialLevels.map(({ level, healthValue, attcackValue }) => ({
    level,
    fightId: TRIAL_FIGHT,
    healthValue: `${BigInt(healthValue)}`,
    attcackValue: `${BigInt(attcackValue)}`,
  })),
});

export const t_FactionTrialBox = table({
  key: "id",
  rows: trialBoxKinds.map(({ id, name }) => ({ id, name })),
});

/**
 * The picture's name is given separately because it can differ from the type's, as with "manor"
 * for `DrugManor`.
 */
const help = (id: GuildHelpType, picture: string) => ({
  id,
  filePath: `UI/Guild/help_${picture}.png`,
  filePath2: `UI/Guild/ask_${picture}.png`,
});
export const t_FactionHelp = table({
  key: "id",
  rows: [
    help(GuildHelpType.Furnace, "furnace"),
    help(GuildHelpType.Research, "research"),
    help(GuildHelpType.DrugManor, "manor"),
  ],
});
