import { MONSTER_KINDS, type MonsterKind, type MonsterRank } from "../../art/figures/monsters";
import { BOSS } from "../../balance";
import type { Element } from "./skills";

const RANKS: MonsterRank[] = ["common", "elite", "chief"];

/** What each kind is called and how it strikes. */
const kinds: Record<MonsterKind, { name: string; element: Element }> = {
  strawman: { name: "草人", element: "hit" },
  gourd: { name: "葫芦精", element: "wind" },
  boar: { name: "野猪", element: "hit" },
  crow: { name: "寒鸦", element: "wind" },
  toad: { name: "毒蟾", element: "poison" },
  bandit: { name: "山贼", element: "hit" },
  snake: { name: "青蛇", element: "poison" },
  lantern: { name: "灯笼鬼", element: "fire" },
  ghost: { name: "幽魂", element: "ice" },
  golem: { name: "石像", element: "thunder" },
};

const titles = { common: "", elite: "精英", chief: "王" };

/** In ten-thousandths of the fight's common monster. */
const strengths: Record<MonsterRank, { attack: number; hp: number }> = {
  common: { attack: 10_000, hp: 10_000 },
  elite: { attack: 11_000, hp: 15_000 },
  chief: { attack: Math.round(10_000 * BOSS.attack), hp: 10_000 * BOSS.hp },
};

export const monsters = MONSTER_KINDS.flatMap((kind, i) =>
  RANKS.map((rank, k) => {
    const { name, element } = kinds[kind];
    return {
      id: 5001 + 10 * i + k,
      kind,
      rank,
      name: rank === "chief" ? name + titles.chief : titles[rank] + name,
      attack: 910_001 + i,
      element,
      strength: strengths[rank],
    };
  }),
);

/** The kinds in the order in which a player meets them. */
export const encounters = Object.keys(kinds) as MonsterKind[];

export const monsterId = (kind: MonsterKind, rank: MonsterRank) =>
  monsters.find((monster) => monster.kind === kind && monster.rank === rank)!.id;
