/** The code calls dungeons copies. */
import { BattleType } from "../../../src/GamePackage/Configs/GameDefType/BattleType";
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { ModuleId, type ModuleName } from "../../../src/GamePackage/Game/Consts/ModuleId";
import type { MonsterKind } from "../../art/figures/monsters";
import {
  CHAPTERS,
  COPY_LEVELS,
  COPY_TICKETS,
  copyChapter,
  damageAt,
  defenseAt,
  FIRST_MOUNT_COPIES,
  goldPerCopy,
  hpAt,
  incomePerDay,
  oneTo,
  opensAt,
  piecewiseLinear,
  roundToSignificant,
  type Unlockable,
} from "../../balance";
import { amountOf, dailyPay, type Good, goods, type ResourceAmount } from "../../currenciesAndMaterials";
import type { Encounter } from "../Battle/fightRows";
import { FIRST_DUNGEON_BOSSES, monsterId } from "../Battle/monsters";

type Reward = ResourceAmount[];

/** Other features that have an entry on the dungeon page add their row in `rows/t_CopyConst.ts`. */
export interface CopyConst extends Record<string, unknown> {
  id: number;
  name: string;
  /** With at most one "<br>". */
  desc: string;
  /** The prize that the client shows: a currency or an item. The dungeon may pay others, too. */
  cointype: number;
  /**
   * `itemId`: the ticket, 0 for none. `ticket`: number to which the tickets are refilled each day. `frequency`: videos
   * per day, each of which gives another ticket.
   */
  itemId: number;
  ticket: number;
  frequency: number;
  moduleid: number;
  sort: number;
}

/** A row of `t_Copy`. Other features add theirs in `rows/t_Copy.ts`. */
export interface CopyLevel {
  id: number;
  level: number;
  fightId: number;
  cointype: number;
  rewardList: Reward;
  /** `condition`: must be met to enter. `defense`: of the team dungeon's gate; monsters that get through reduce it. */
  condition?: { type: number; val: number }[];
  defense?: number;
}

interface Copy {
  id: CopyType;
  name: string;
  desc: string;
  module: ModuleName;
  opening: Unlockable;
  ticket: Good;
  prize: Good;
  /** In the dungeon's picture. */
  chief: MonsterKind;
  encounter: Encounter;
}

const VIDEOS = 2;
const ONE_TICKET = 1 / COPY_TICKETS;

const chief = (kind: MonsterKind) => monsterId(kind, "chief");
const elite = (kind: MonsterKind) => monsterId(kind, "elite");
const [urn, scorpion, ram, hedgehog] = (["urn", "scorpion", "ram", "hedgehog"] as const).map((kind) =>
  monsterId(kind, "common"),
);

/** `limit`: seconds. */
export const MOUNT_WAVES: [wave: number[], limit: number][] = [
  [[hedgehog, hedgehog], 20],
  [[ram, hedgehog], 20],
  [[ram, ram, hedgehog], 20],
  [[elite("hedgehog"), hedgehog, hedgehog], 25],
  [[elite("ram"), ram, ram], 25],
  [[elite("ram"), elite("hedgehog"), ram], 25],
  [[chief("ram")], 40],
];

export const levelCopies: (Copy & { pays?(chapter: number): Reward })[] = [
  {
    id: CopyType.Copy1,
    name: "群妖寨",
    module: "Copy_1",
    opening: "bossCopy",
    desc: "三位寨主轮番上阵，限时全部击败即可通关。<br>产出元宝、法术召唤券和同伴召唤券。",
    ticket: "bossCopyTickets",
    prize: "diamonds",
    chief: "wolf",
    encounter: {
      battleType: BattleType.Boss,
      landscape: "stronghold",
      seconds: 24,
      limit: 60,
      cost: 0.4,
      waves: FIRST_DUNGEON_BOSSES.slice(0, 3).map((id) => [id]),
    },
  },
  {
    id: CopyType.Copy2,
    name: "藏金窟",
    module: "Copy_2",
    opening: "goldCopy",
    desc: "偷金鼠背着钱袋逃跑，每挨一下都会掉出金币。<br>在它逃走之前将它击败，金币就全归你。",
    ticket: "goldCopyTickets",
    prize: "gold",
    chief: "rat",
    encounter: {
      battleType: BattleType.Coin,
      landscape: "cave",
      seconds: 16,
      limit: 30,
      cost: 0,
      inSight: true,
      waves: [[chief("rat")]],
    },
    pays: (chapter) => [amountOf("gold", goldPerCopy(chapter))],
  },
  {
    id: CopyType.Copy3,
    name: "沉沙古墟",
    module: "Copy_3",
    opening: "treasures",
    desc: "黄沙下的古城里，罐精和沙蝎守着旧日的钱库。<br>产出古钱，用于寻访和升级宝物。",
    ticket: "treasureCopyTickets",
    prize: "oldCoins",
    chief: "urn",
    encounter: {
      battleType: BattleType.Village,
      landscape: "ruins",
      seconds: 26,
      limit: 70,
      cost: 0.4,
      waves: [
        [urn, urn, urn],
        [scorpion, scorpion, elite("scorpion")],
        [elite("urn"), urn, scorpion],
        [chief("urn")],
      ],
    },
  },
  {
    id: CopyType.MountCopy,
    name: "坐骑试炼",
    module: "Copy_7",
    opening: "mount",
    desc: "每击退一波野兽，可以从三个本领中挑选一个。<br>产出灵草料和驯兽索，用于培养坐骑。",
    ticket: "mountCopyTickets",
    prize: "mountFeed",
    chief: "ram",
    // `seconds` ignores the skills that the player chooses during the fight, so real players finish sooner.
    encounter: {
      battleType: BattleType.Mount,
      landscape: "pasture",
      seconds: 56,
      limit: 0,
      cost: 0.6,
      waves: MOUNT_WAVES.map(([wave]) => wave),
    },
  },
];

const TRIAL_SECONDS = 30;

export const trial: Copy = {
  id: CopyType.Copy4,
  name: "点兵台",
  module: "Contract",
  opening: "contract",
  desc: "试炼机关越战越勇，每打空一条血就多得一只宝箱。<br>无论胜负，都按宝箱的数量获得战旗点。",
  ticket: "contractCopyTickets",
  prize: "contractPoints",
  chief: "automaton",
  encounter: {
    battleType: BattleType.Reward,
    landscape: "camp",
    seconds: TRIAL_SECONDS,
    limit: TRIAL_SECONDS,
    cost: 0,
    waves: [[chief("automaton")]],
  },
};

export const copies = [...levelCopies, trial].sort((a, b) => opensAt[a.opening] - opensAt[b.opening]);

export const constOf = ({ id, name, desc, prize, ticket, module, opening }: Copy): CopyConst => ({
  id,
  name,
  desc,
  cointype: goods[prize].code,
  moduleid: ModuleId[module].id,
  sort: opensAt[opening],
  itemId: goods[ticket].code,
  ticket: COPY_TICKETS,
  frequency: VIDEOS,
});

export const copyFightId = (copy: CopyType, level: number) => 100_000 + 1000 * copy + level;

export const levels = levelCopies.flatMap((copy) =>
  oneTo(COPY_LEVELS).map((level) => {
    const chapter = copyChapter(copy.opening, level);
    const part = copy.opening === "mount" && level <= COPY_TICKETS ? FIRST_MOUNT_COPIES : ONE_TICKET;
    return {
      copy,
      level,
      chapter,
      reward: copy.pays?.(chapter) ?? dailyPay(copy.opening, chapter, part),
    };
  }),
);

const STAGES = 50;
const FIRST_REACHED = 5;

/** Chapter at which a player with normal progress finishes a stage. */
const stageChapter = piecewiseLinear([
  [1, opensAt.contract - 6],
  [FIRST_REACHED, opensAt.contract + 1],
  [STAGES, CHAPTERS + 15],
]);

/** By a normal hero. */
const SURVIVED_HITS = 25;

export const stages = oneTo(STAGES).map((id) => {
  const chapter = stageChapter(id);
  const due = ONE_TICKET * incomePerDay("contractPoints", Math.max(opensAt.contract, chapter));
  return {
    id,
    fightId: copyFightId(trial.id, 1),
    healthValue: `${BigInt(roundToSignificant(TRIAL_SECONDS * damageAt(chapter)))}`,
    attcackValue: `${BigInt(roundToSignificant(defenseAt(chapter) + hpAt(chapter) / SURVIVED_HITS))}`,
    // Each further stage adds one point, so that it always pays more than the stage before.
    reward: [amountOf(trial.prize, Math.round(due * Math.min(1, id / FIRST_REACHED)) + id - FIRST_REACHED)],
  };
});
