/*
 * Creates two fights per chapter: one with three waves of monsters, and one against the boss,
 * whose id is higher by `BOSS_FIGHT_ID_OFFSET`. The chapter rules add the same offset to find the
 * boss, so both ids must keep this relation. Map and income are the same in both rows.
 */
import { BattleType } from "../../../../src/GamePackage/Configs/GameDefType/BattleType";
import { BOSS_FIGHT_ID_OFFSET } from "../../../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { MAP_COUNT } from "../../../art/backgrounds";
import type { MonsterRank } from "../../../art/figures/monsters";
import {
  BOSS,
  bossHp,
  goldPerMinute,
  idleStaminaPerMinute,
  monsterAttack,
  OFFLINE_SHARE,
  ONLINE_SHARE,
  WAVES,
  waveAttack,
  waveHp,
} from "../../../balance";
import { monsterId } from "../../Battle/monsters";
import type { Fight } from "../../Battle/tables/t_fight";
import { chapters } from "../chapterList";
import { crowdOf } from "../crowds";

export default chapters.flatMap(({ id, point, fight }): Fight[] => {
  const crowd = crowdOf(id);
  // Repeats the crowd until the wave is full: with three kinds and a count of 5, the indices are
  // 0, 1, 2, 0, 1. Only the first monster gets the leader's rank.
  const wave = (count: number, leader: MonsterRank = "common") =>
    Array.from({ length: count }, (_, i) => monsterId(crowd[i % crowd.length], i === 0 ? leader : "common"));
  // Points count from 1 and maps repeat: with 4 maps, point 5 would use map 1 again. Gold per
  // minute is rounded here, so income for full minutes is a multiple of a whole number.
  const shared = {
    battleType: BattleType.Chapter,
    fightType: 1,
    bornPoint: 2,
    monsterSize: 100,
    monterDrop: 1,
    map: ((point - 1) % MAP_COUNT) + 1,
    autoUseSkill: 0,
    nextAnimation: "",
    coinIncome: Math.round(OFFLINE_SHARE * goldPerMinute(id)),
    coinIncome1: Math.round(ONLINE_SHARE * goldPerMinute(id)),
    equipAutoRefineTime: 60 / idleStaminaPerMinute,
  };
  return [
    {
      ...shared,
      fightId: fight,
      maxTime: 0,
      attack: waveAttack(id),
      hp: waveHp(id),
      mosterId1: wave(WAVES[0]),
      mosterId2: wave(WAVES[1]),
      mosterId3: wave(WAVES[2], "elite"),
    },
    {
      ...shared,
      fightId: fight + BOSS_FIGHT_ID_OFFSET,
      maxTime: 1000 * BOSS.seconds,
      attack: monsterAttack(id),
      hp: bossHp(id),
      mosterId1: [monsterId(crowd[0], "chief")],
    },
  ];
});
