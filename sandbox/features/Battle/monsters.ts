import type { Dweller } from "../../art/figures/dwellers";
import { MONSTER_KINDS, type MonsterKind, type MonsterRank, type Roamer } from "../../art/figures/monsters";
import { BOSS } from "../../balance";

const RANKS: MonsterRank[] = ["common", "elite", "chief"];

/** What each kind is called. */
const kinds: Record<Roamer, string> = {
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

/** Those that live off the road: what each is called, and whose ways of fighting it has. */
const dwellers: Record<Dweller, [name: string, fightsLike: Roamer]> = {
  wolf: ["苍狼", "boar"],
  bear: ["黑风熊", "golem"],
  spider: ["鬼面蛛", "toad"],
  bat: ["赤翼蝠", "crow"],
  rat: ["偷金鼠", "strawman"],
  urn: ["古罐精", "lantern"],
  scorpion: ["沙蝎", "snake"],
  automaton: ["机关力士", "golem"],
  ram: ["盘角羊", "boar"],
  hedgehog: ["刺团", "strawman"],
  bell: ["钟灵", "ghost"],
  parasol: ["伞妖", "strawman"],
  ogre: ["独目山魈", "golem"],
};

const dwells = (kind: MonsterKind): kind is Dweller => kind in dwellers;

const titles = { common: "", elite: "精英", chief: "王" };

/** In ten-thousandths of the fight's common monster. */
const strengths: Record<MonsterRank, { attack: number; hp: number }> = {
  common: { attack: 10_000, hp: 10_000 },
  elite: { attack: 11_000, hp: 15_000 },
  chief: { attack: Math.round(10_000 * BOSS.attack), hp: 10_000 * BOSS.hp },
};

export const monsters = MONSTER_KINDS.flatMap((kind, i) =>
  RANKS.map((rank, k) => {
    const [name, fightsLike] = dwells(kind) ? dwellers[kind] : [kinds[kind], kind];
    return {
      id: 5001 + 10 * i + k,
      kind,
      fightsLike,
      rank,
      name: rank === "chief" ? name + titles.chief : titles[rank] + name,
      strength: strengths[rank],
    };
  }),
);

/** The kinds in the order in which a player meets them. */
export const encounters = Object.keys(kinds) as MonsterKind[];

export const monsterId = (kind: MonsterKind, rank: MonsterRank) =>
  monsters.find((monster) => monster.kind === kind && monster.rank === rank)!.id;
