import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import type { MonsterKind } from "../../art/figures/monsters";
import { SCENE_BOSSES, type SceneBossKind } from "../../art/figures/sceneBosses";
import type { IconName } from "../../art/skin/icons";
import { damageAt, levelAt, opensAt, roundToSignificant } from "../../balance";
import { copyFightId } from "../Copy/dungeons";

export const COPY = CopyType.SceneBossCopy;
/** Scene type of all valleys. */
export const CROSS_SERVER = 3;

/** `horizon`: height of the sky. */
export const VALLEY_MAP = { width: 1440, height: 1960, horizon: 470 };
/**
 * Where players enter a valley, in sight of two bosses. Positions are the client's: y is 0 at the top and negative
 * below.
 */
export const ENTRY = { x: 770, y: -1190 };

/** From the map's lower edge to the horizon: x, y (positive here) and half the road's width. */
export const ROAD = [
  [1010, 2000, 104],
  [930, 1820, 96],
  [900, 1650, 88],
  [830, 1480, 80],
  [740, 1330, 72],
  [770, 1190, 64],
  [690, 1030, 54],
  [606, 900, 46],
  [590, 780, 38],
  [646, 670, 30],
  [612, 610, 22],
  [642, 560, 15],
  [668, 512, 9],
  [650, 482, 6],
] as const;
/** Bots that walk about go no further up the road than this point of `ROAD`. */
const LAST_STOP = 9;
/** The last one is beside the road. */
export const STOPS = [...ROAD.slice(1, LAST_STOP + 1).map(([x, y]) => ({ x, y: -y })), { x: 980, y: -1130 }];

/** Positions of the bosses; the main boss's is the first. */
export const CLEARINGS = [
  { x: 420, y: -1140 },
  { x: 820, y: -800 },
  { x: 1160, y: -1250 },
  { x: 660, y: -1610 },
];

/** Number of bots that fight an ordinary boss, seconds until they defeat it, and seconds between two wakings. */
export const ORDINARY = { fighters: 6, lasts: 300, every: 450 };
/** The same for a main boss, and the first and last hour of the day in which it wakes. */
export const CHIEF = { fighters: 10, lasts: 600, every: 1800, firstHour: 8, lastHour: 23 };

/** Relative to a player of normal strength, approximately. */
export const BOT_DAMAGE_FACTOR = { min: 0.5, max: 1.1 };
const AVERAGE_BOT_FACTOR = (BOT_DAMAGE_FACTOR.min + BOT_DAMAGE_FACTOR.max) / 2;

/** At these shares of its HP, a boss takes no damage for `seconds`. */
export const SHIELDS = { at: [0.7, 0.4], seconds: 8 };
const SHIELD_TEXT = `生命剩七成和四成时，会缩进护盾里歇${SHIELDS.seconds}秒。`;

type Kind = MonsterKind | SceneBossKind;

export const isBeast = (kind: Kind): kind is SceneBossKind => SCENE_BOSSES.includes(kind as SceneBossKind);

/** `size`: percent. */
const resident = (kind: Kind, name: string, size: number, mark: IconName, text: string) => ({
  kind,
  name,
  size,
  mark,
  desc: `${text}\n${SHIELD_TEXT}`,
});

/** The main boss of each comes first. */
const VALLEYS = [
  {
    name: "斜阳谷",
    mood: "dusk" as const,
    from: opensAt.sceneBoss,
    residents: [
      resident("hillbear", "拦路熊", 150, "peaks", "睡得太久，背上长出一座山，醒来正好拦在路中央。"),
      resident("lampram", "撞云羊", 130, "wishLantern", "两只角高过树梢，过路人都把灯笼挂在上面。"),
      resident("wolf", "啸谷狼", 115, "wind", "它在谷口一啸，整座山谷都跟着应。"),
      resident("gourd", "醉葫芦", 110, "gourd", "偷喝了一窖的酒，走路东倒西歪，打人却很准。"),
    ],
  },
  {
    name: "月牙泽",
    mood: "night" as const,
    from: 150,
    residents: [
      resident("snake", "绕泽蟒", 124, "tide", "身子绕着水泽盘了一圈，头尾各在一岸。"),
      resident("toad", "擂鼓蟾", 115, "drum", "肚皮一鼓，三里外都睡不着。"),
      resident("bat", "遮月蝠", 115, "wings", "翅膀一张，月亮就不见了。"),
      resident("lantern", "迷路灯", 115, "flame", "跟着它走的人，最后都回到了原地。"),
    ],
  },
  {
    name: "积雪坳",
    mood: "snow" as const,
    from: 200,
    residents: [
      resident("snowtusk", "披雪象", 150, "snowfall", "背上的雪从不化，雪里还住着一户人家。"),
      resident("crow", "衔雪鸦", 115, "feather", "衔一口雪，飞到人头顶才松嘴。"),
      resident("ghost", "霜衣客", 115, "ice", "衣裳是霜做的，天越冷越精神。"),
      resident("golem", "千斤石", 110, "boulder", "滚下来容易，推上去难。"),
    ],
  },
  {
    name: "雾竹林",
    mood: "bamboo" as const,
    from: 260,
    residents: [
      resident("inkbear", "墨眼熊", 145, "bamboo", "背着一片竹林走，饿了就回头咬一口。"),
      resident("strawman", "草将军", 115, "sword", "当年守田，如今守林，一步不退。"),
      resident("parasol", "旋雨伞", 115, "tornado", "一转起来，晴天也下雨。"),
      resident("spider", "织雾蛛", 115, "poisonCloud", "林子里的雾，有一半是它织的。"),
    ],
  },
];

export type Mood = (typeof VALLEYS)[number]["mood"];

/**
 * The bosses' HP are balanced for players this many chapters after the valley's opening, because players soon grow
 * stronger.
 */
const AFTER_OPENING = 8;

export const bosses = VALLEYS.flatMap(({ from, residents }, i) =>
  residents.map((one, place) => {
    const isChief = place === 0;
    const { fighters, lasts } = isChief ? CHIEF : ORDINARY;
    /** Of a player of normal strength. */
    const damagePerSecond = damageAt(from + AFTER_OPENING);
    // Of the followed bosses that are awake, the auto-fight chooses the one with the highest number. In each valley
    // this is the main boss.
    const index = 10 * (i + 1) + (isChief ? 4 : place);
    return {
      ...one,
      index,
      valley: i + 1,
      isChief,
      fighters,
      damagePerSecond,
      botDamagePerSecond: fighters * AVERAGE_BOT_FACTOR * damagePerSecond,
      pos: CLEARINGS[place],
      level: levelAt(from),
      fightId: copyFightId(COPY, index),
      hp: roundToSignificant(fighters * AVERAGE_BOT_FACTOR * damagePerSecond * lasts, 3),
    };
  }),
);

export type Boss = (typeof bosses)[number];

export const valleys = VALLEYS.map(({ name, mood, from }, i) => ({
  id: i + 1,
  name,
  mood,
  from,
  bosses: bosses.filter(({ valley }) => valley === i + 1),
}));

export type Valley = (typeof valleys)[number];

/** In `t_monster`. */
export const monsterOf = (kind: SceneBossKind) => 6001 + SCENE_BOSSES.indexOf(kind);

/**
 * For guild mates in the valley, then for players of the same server. Each entry has the number of them that must be
 * there (the player included), and the damage bonus in ten-thousandths.
 */
export const COMPANY_BONUSES = [
  [
    [2, 500],
    [4, 800],
    [7, 1200],
  ],
  [
    [5, 300],
    [10, 500],
    [15, 800],
  ],
];

/** Beats per fight, diamonds for each, and the damage bonus that each adds, in ten-thousandths. */
export const DRUM = { steps: 10, price: 10, adds: 500 };

export const MAX_FOLLOWED = 5;
