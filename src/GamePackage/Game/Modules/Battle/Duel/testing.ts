/** Duels for tests, fought without a window. */
import { BattleType } from "#game";
import type { Visitor } from "../../../../../../tests/visitor/Visitor";
import type { BattleParam } from "../BattleParam";
import { FightType } from "../Const/enums";
import { reportOf } from "../Const/report";
import { Arena, fightRow } from "../testing";

/** On what a duel is seen. */
export interface Device {
  /** Seconds of its next frame. */
  frame?(): number;
  isHidden?: boolean;
  speed?: number;
}

export async function fought(
  client: Visitor,
  { battleInfos: { 1: left, 2: right } }: Records["BattleInfo"],
  { frame = () => 1 / 30, isHidden = false, speed = 1 }: Device = {},
  more: Partial<BattleParam> = {},
) {
  const row = { battleType: BattleType.Pvp, fightType: FightType.Pvp, maxTime: 90_000, autoUseSkill: 3 };
  const arena = new Arena(fightRow(row), {
    getBattleHeros: () => [],
    getBattleReportData: () => reportOf(left, right),
    isPvp: () => true,
    ...more,
  });
  arena.view.visible = !isHidden;
  arena.mode.setBattleSpeed(speed);
  arena.scene.start();
  while (!arena.isOver) {
    const seconds = frame();
    await client.pass(seconds, seconds);
  }
  const [[, how, camp, record]] = arena.told("onBattleLose");
  const hits = arena.told("onHeroSubHp").map((wound) => wound.join(" "));
  const [secondsLeft, limit] = arena.told("onBattleCountdown").at(-1) ?? [0, 0];
  arena.view.dispose();
  return { how, camp, hits, record, seconds: limit - secondsLeft };
}
