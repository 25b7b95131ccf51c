import type { DungeonMonster } from "../../art/figures/dungeonMonsters";
import {
  type ChapterMonster,
  MONSTER_KINDS,
  type MonsterKind,
  type MonsterRank,
} from "../../art/figures/monsters";
import { BOSS } from "../../balance";

const RANKS: MonsterRank[] = ["common", "elite", "chief"];

/** In the order in which players meet them. */
const chapterMonsterNames: Record<ChapterMonster, string> = {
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
};

const dungeonMonsterNames: Record<DungeonMonster, string> = {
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
};

const names = { ...chapterMonsterNames, ...dungeonMonsterNames };

const chiefNames: Partial<Record<MonsterKind, string>> = { bell: "镇院钟", scorpion: "搅梦蝎" };

const titles = { common: "", elite: "精英", chief: "王" };

/** In ten-thousandths of the fight's common monster. */
const strengths: Record<MonsterRank, { attack: number; hp: number }> = {
  common: { attack: 10_000, hp: 10_000 },
  elite: { attack: 11_000, hp: 15_000 },
  chief: { attack: Math.round(10_000 * BOSS.attack), hp: 10_000 * BOSS.hp },
};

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

export const monsterKindsInOrder = Object.keys(chapterMonsterNames) as MonsterKind[];

export const monsterId = (kind: MonsterKind, rank: MonsterRank) =>
  monsters.find((monster) => monster.kind === kind && monster.rank === rank)!.id;
