/*
 * Turns the valley definitions and reward balance into the client's config tables. Valleys,
 * bosses, daily kills, drum steps and company bonuses each become rows here, so the numbers the
 * client shows come from the same constants that the server rules use. Change a number in those
 * sources, not in a row.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { amountOf } from "../../../currenciesAndMaterials";
import { byTwoColumns, table } from "../../../table";
import { buffEffectId } from "../../Battle/skills/animationAndSoundRows";
import { opensAfter } from "../../Shared/opensAfter";
import { firstKill, KILLS, keeperTitle, killPay } from "../killRewardBalance";
import {
  bosses,
  COMPANY_BONUSES,
  CROSS_SERVER,
  DRUM,
  ENTRY,
  isBeast,
  MAX_FOLLOWED,
  SHIELDS,
  valleys,
} from "../valleys";

const { hurtAdd } = FightAttrType;

export const SceneBossConfig = table({
  key: "id",
  rows: valleys.map(({ id, name, mood, from, bosses }) => ({
    id,
    name,
    sceneType: CROSS_SERVER,
    condition: opensAfter(from),
    openType: 1,
    bossList: bosses.map(({ index }) => index),
    UIBg: `valley_${mood}`,
    map: `valleyMap_${mood}`,
    pos: [ENTRY.x, ENTRY.y],
  })),
});

const MAX_MONEY_CODE = 1000;
/**
 * Collects what the first three places can win in a valley and drops codes up to 1,000, so only
 * items and no money are shown.
 */
const shownOf = (from: number) =>
  [0, 1, 2].flatMap((place) =>
    killPay(from, place).flatMap(({ code }) => (code > MAX_MONEY_CODE ? code : [])),
  );

/**
 * `valley` counts from 1, hence the index `valley - 1`. HP goes through `BigInt` so that a huge
 * value is written in full digits and not as 1e+21; it must be a whole number.
 */
export const SceneBossInfo = table({
  key: "bossIndex",
  refers: { fightId: "t_fight", effectId: "t_effect", firstReward: "t_item" },
  rows: bosses.map(({ index, kind, name, level, valley, mark, desc, pos, hp, fightId, size }) => ({
    bossIndex: index,
    name,
    level,
    num: valley,
    desc,
    mark,
    head: kind,
    hp: `${BigInt(hp)}`,
    spine: `${isBeast(kind) ? "beast" : "chief"}/${kind}`,
    scale: size,
    bg: valleys[valley - 1].mood,
    fightBg: `valleyFight_${valleys[valley - 1].mood}`,
    pos: [pos.x, pos.y],
    fightId,
    effectId: buffEffectId("shielded"),
    hpProportion: SHIELDS.at.map((hpPct) => ({ hpPct })),
    firstReward: firstKill(valleys[valley - 1].from).code,
    showReward: [...new Set([keeperTitle.itemId, ...shownOf(valleys[valley - 1].from)])],
  })),
});

/** Rewarded kills per day. The client shows a red dot while kills are left in a row whose `level` is 1 or 2. */
export const SceneBossTimes = byTwoColumns(
  [
    {
      sceneType: CROSS_SERVER,
      id: 1,
      level: 1,
      times: KILLS.paid,
      vipAddTimes: KILLS.withCard,
      name: "首领奖励",
    },
    { sceneType: CROSS_SERVER, id: 2, level: 3, times: KILLS.forGold, vipAddTimes: 0, name: "金币奖励" },
  ],
  "sceneType",
  "id",
);

/**
 * Row order is the order of the steps: `SceneBoss_Hearten` picks the costs by position, not by
 * `id`.
 */
export const SceneBossHearten = table({
  key: "id",
  rows: Array.from({ length: DRUM.steps }, (_, i) => ({
    id: i + 1,
    cost: [amountOf("diamonds", DRUM.price)],
    add: [{ id: hurtAdd, value: DRUM.adds }],
  })),
});

/**
 * In the order of `COMPANY_BONUSES`, since both are read with the same index. A `value` of 500 is
 * shown as 5%.
 */
const companions = ["同门", "同服"];

/** `group`: 1 for guild mates in the valley, 2 for players of the same server. */
export const SceneBossBuff = byTwoColumns(
  COMPANY_BONUSES.flatMap((steps, kind) =>
    steps.map(([num, value], i) => ({
      group: kind + 1,
      id: i + 1,
      num,
      buffDesc: `${companions[kind]}${num}人以上 伤害+${value / 100}%`,
      buffAttr: [{ id: hurtAdd, value }],
    })),
  ),
  "group",
  "id",
);

export const SceneBossConstConfig = table({ key: "id", rows: [{ id: 0, followMax: MAX_FOLLOWED }] });
