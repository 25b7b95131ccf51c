/*
 * Crosses each monster kind with the three ranks to build one flat list, `monsters`, whose entries
 * carry id, name and strength. The order of kinds and ranks decides the ids, and `monsterId`
 * searches the finished list, so the list has to be built before the bosses at the end are looked
 * up.
 */
import { MONSTER_KINDS, type MonsterKind, type MonsterRank } from "../../art/figures/monsters";
import { BOSS } from "../../balance";

/**
 * The position of a rank is added to the id, so reordering this list renumbers monsters.
 */
const RANKS: MonsterRank[] = ["common", "elite", "chief"];

const names: Record<MonsterKind, string> = {
  strawman: "草人",
  gourd: "葫芦精",
  boar: "野猪",
  crow: "寒鸦",
  toad: "毒蟾",
  bandit: "山贼",
  snake: "青蛇",
  lantern: "灯笼鬼",
  ghost: "幽魂",
  golem: "石像",
  wolf: "苍狼",
  bear: "黑风熊",
  spider: "鬼面蛛",
  bat: "赤翼蝠",
  rat: "偷金鼠",
  urn: "古罐精",
  scorpion: "沙蝎",
  automaton: "试炼机关",
  ram: "盘角羊",
  hedgehog: "刺团",
  bell: "钟灵",
  parasol: "伞妖",
  ogre: "独目山魈",
  shoot: "钻地笋",
  crab: "青钳蟹",
  mantis: "刀螂",
  snail: "塔螺",
  clam: "含珠蚌",
  pangolin: "滚山甲",
  stump: "老树桩",
  centipede: "百足虫",
  cloud: "闷雷云",
  teapot: "茶壶精",
  millstone: "磨盘怪",
  kite: "断线鸢",
  drum: "震山鼓",
  lion: "彩狮",
};

/** Others are kings of their kind. */
const chiefNames: Partial<Record<MonsterKind, string>> = {
  bell: "镇院钟",
  scorpion: "搅梦蝎",
  shoot: "双头笋",
  crab: "扬帆蟹",
  mantis: "花翅螂",
  snail: "驮庙螺",
  clam: "珊瑚蚌",
  pangolin: "负剑甲",
  stump: "开花桩",
  centipede: "秉烛虫",
  cloud: "连鼓云",
  teapot: "沸炉壶",
  millstone: "风车磨",
  kite: "挑灯鸢",
  drum: "扛旗鼓",
  lion: "翎子狮",
};

/**
 * The elite title goes before the name, the chief's after it.
 */
const titles = { common: "", elite: "精英", chief: "王" };

/** In ten-thousandths of the fight's common monster. */
const strengths: Record<MonsterRank, { attack: number; hp: number }> = {
  common: { attack: 10_000, hp: 10_000 },
  elite: { attack: 11_000, hp: 15_000 },
  chief: { attack: Math.round(10_000 * BOSS.attack), hp: 10_000 * BOSS.hp },
};

/**
 * Ids step by ten per kind: the chief of the second kind gets 5001 + 10 + 2 = 5013.
 */
export const monsters = MONSTER_KINDS.flatMap((kind, i) =>
  RANKS.map((rank, k) => {
    const name = names[kind];
    return {
      id: 5001 + 10 * i + k,
      kind,
      rank,
      name: rank === "chief" ? (chiefNames[kind] ?? name + titles.chief) : titles[rank] + name,
      strength: strengths[rank],
    };
  }),
);

/**
 * The `!` holds because the list contains each pair of kind and rank.
 */
export const monsterId = (kind: MonsterKind, rank: MonsterRank) =>
  monsters.find((monster) => monster.kind === kind && monster.rank === rank)!.id;

/** Three random ones appear in each fight. */
export const FIRST_DUNGEON_BOSSES = (["wolf", "bear", "spider", "bat"] as const).map((kind) =>
  monsterId(kind, "chief"),
);
