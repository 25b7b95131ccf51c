/** Runs duels without a window. */
import { BattleType } from "#game";
import type { ClientDriver } from "../../../../../../tests/driver/ClientDriver";
import type { BattleParam } from "../BattleParam";
import { FightType } from "../Const/enums";
import { battleReportOf } from "../Const/playerFightData";
import { fightRow, TestBattle } from "../testing";

/**
 * Without any of these settings, a device shows 30 frames a second, is visible and runs at normal
 * speed.
 */
export interface SimulatedDevice {
  /** Seconds for which the next frame is shown. */
  frame?(): number;
  isHidden?: boolean;
  speed?: number;
}

/**
 * `more` is spread last, so it can replace the default answers of the battle mode, for example to
 * play a replay.
 */
export async function runDuel(
  client: ClientDriver,
  { battleInfos: { 1: left, 2: right } }: Records["BattleInfo"],
  { frame = () => 1 / 30, isHidden = false, speed = 1 }: SimulatedDevice = {},
  more: Partial<BattleParam> = {},
) {
  const row = { battleType: BattleType.Pvp, fightType: FightType.Pvp, maxTime: 90_000, autoUseSkill: 3 };
  const arena = new TestBattle(fightRow(row), {
    getBattleHeros: () => [],
    getBattleReportData: () => battleReportOf(left, right),
    isPvp: () => true,
    ...more,
  });
  arena.view.visible = !isHidden;
  arena.mode.setBattleSpeed(speed);
  arena.scene.start();
  // Advances one frame at a time until the battle reports its end, at the latest when its time is
  // up.
  while (!arena.isOver) {
    const seconds = frame();
    await client.wait(seconds, seconds);
  }
  const [[, how, camp, record]] = arena.callsOf("onBattleLose");
  const hits = arena.callsOf("onHeroSubHp").map((wound) => wound.join(" "));
  // The last countdown tells the duration: with 68 of 90 seconds left, the duel took 22.
  const [secondsLeft, limit] = arena.callsOf("onBattleCountdown").at(-1) ?? [0, 0];
  arena.view.dispose();
  return { how, camp, hits, record, seconds: limit - secondsLeft };
}
