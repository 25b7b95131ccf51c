/** Three of each quality, four of each kind. */

import type { PetKind } from "../../art/figures/pets";
import { petDamageRate } from "../../balance";
import { PET_ATTACKS, SQUAD_SKILLS } from "../Battle/skills/catalogue";
import { PET_TAG } from "../Battle/skills/designTerms";

/**
 * One row of the table below. `kind`, `attack` and `gift` are keys of the battle catalogues, so a
 * misspelt one fails the type check and doesn't end up as undefined in a pet.
 */
type Design = [
  figure: PetKind,
  name: string,
  kind: keyof typeof PET_TAG,
  attack: keyof typeof PET_ATTACKS,
  /** Attacks per hundred seconds. */
  speed: number,
  gift: keyof typeof SQUAD_SKILLS,
  about: string,
];

/** By quality. The ids follow this order. */
// biome-ignore format: a table
const PETS: Design[][] = [
  [
    ["rabbit", "竹林兔", "beast", "carrot", 100, "lightFoot", "耳朵比脚还快，风一动就知道谁来了"],
    ["pigeon", "灰羽信鸽", "bird", "quill", 110, "watchful", "送过的信比走过的桥还多，从没认错门"],
    ["frog", "荷伞蛙", "water", "bubble", 80, "damp", "晴天也撑着伞，说是迟早要下雨"],
  ],
  [
    ["fox", "赤尾狐", "beast", "foxfire", 100, "cunning", "尾巴尖上藏着一点火，冬天最受欢迎"],
    ["bee", "采药蜂", "insect", "sting", 125, "busy", "跟着药农长大，认得满山的草药"],
    ["mushroom", "松蕈童", "spirit", "toadstool", 80, "venomous", "一场秋雨之后，自己从松根下走了出来"],
  ],
  [
    ["turtle", "青甲龟", "water", "scute", 60, "sturdy", "从不着急，也从没迟到"],
    ["owl", "守夜鸮", "bird", "moonbeam", 80, "keen", "替更夫守了三十年夜，白天请勿打扰"],
    ["snail", "茶壶蜗", "insect", "teacup", 50, "guardian", "背着一壶热茶赶路，到了正好能喝"],
  ],
  [
    ["panda", "竹熊", "beast", "bambooStick", 70, "packCall", "吃剩的竹子都拿来打人，一根也不浪费"],
    ["crab", "铁钳蟹", "water", "pincer", 80, "coldWater", "在铁匠铺的淬火池里住久了，练出一只铁钳"],
    ["ginseng", "小参娃", "spirit", "berries", 100, "wise", "在土里睡了三百年，醒来只想到处跑"],
  ],
  [
    ["tiger", "啸林虎崽", "beast", "claw", 100, "fierce", "吼声还带着奶气，爪子已经很认真了"],
    ["crane", "丹顶鹤", "bird", "frostNeedle", 90, "songbird", "在雪峰上听人讲剑，听会了一半"],
    ["firefly", "提灯萤", "insect", "glimmer", 125, "quick", "给夜行的人照路，从不问他们去哪里"],
  ],
  [
    ["carp", "踏浪锦鲤", "water", "coin", 100, "restless", "离了水也自带一朵浪，据说见者有财"],
    ["inkling", "墨团", "spirit", "inkDrop", 90, "scholar", "砚台里剩的一滴墨，读完了整座藏书楼"],
    ["lion", "金铃狮", "omen", "sleighBell", 80, "hunter", "铃声一响，山里的妖怪都绕着走"],
  ],
  [
    ["moth", "月纹蝶", "insect", "wingDust", 110, "nimble", "翅上的月牙，会跟着天上的一起圆缺"],
    ["peacock", "翠屏雀", "bird", "eyeFeather", 100, "dazzling", "只在值得的对手面前开屏"],
    ["ram", "云绵羊", "omen", "fleece", 70, "downy", "吃的是晨雾，长的是白云"],
  ],
  [
    ["ember", "炉心火灵", "spirit", "cinder", 125, "blazing", "千炉不熄的那一点火，终于有了脾气"],
    ["fawn", "星角鹿", "omen", "starlet", 90, "starlit", "夜里走过的地方，会多出几颗星星"],
    ["dragon", "衔珠幼龙", "omen", "spark", 100, "leader", "还不会行云布雨，但大家已经都听它的"],
  ],
];

/**
 * The quality is the row's number, counted from 1, while the second `i` runs through the flattened
 * list. The rabbit gets id 101, item 26001 and quality 1; the dragon, at index 23, gets 124, 26024
 * and 8. A design that is inserted or moved therefore shifts the ids after it. `blow` falls as
 * speed rises, so that pets of one quality do the same damage over time, apart from rounding: a
 * rate of 4 would give 400 at speed 100 and 500 at speed 80, which is 40,000 in a hundred seconds
 * either way.
 */
export const pets = PETS.flatMap((designs, i) => designs.map((design) => ({ design, quality: i + 1 }))).map(
  ({ design: [figure, name, kind, attack, speed, gift, about], quality }, i) => ({
    id: 101 + i,
    item: 26_001 + i,
    figure,
    name,
    about,
    quality,
    speed,
    tag: PET_TAG[kind],
    attack: PET_ATTACKS[attack],
    gift: SQUAD_SKILLS[gift],
    blow: 10 * Math.round((1000 * petDamageRate.of(quality)) / speed),
  }),
);
