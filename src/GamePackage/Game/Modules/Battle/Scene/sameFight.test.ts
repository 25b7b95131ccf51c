/** One fight between two players, seen by several devices. */
import { expect, test } from "vitest";
import { BattleType, FightAttrType } from "#game";
import { profileOf } from "#rules";
import { random } from "../../../../../../sandbox/art/chance";
import { playing } from "../../../../../../tests/client";
import type { BattleParam } from "../BattleParam";
import { FightType } from "../Const/enums";
import { type ReportSide, reportOf } from "../Const/report";
import { Arena, fightRow } from "../testing";

const client = playing("everything");
const { pvpReduce } = FightAttrType;

/**
 * A device without `isHidden` shows the fight, and one without `speed` runs it at speed 1.
 */
interface Device {
  /** Seconds of its next frame. */
  frame(): number;
  isHidden?: boolean;
  speed?: number;
}

/**
 * Shared by the fights, so the uneven device gets a new frame length each time: a draw of 0.5
 * gives 1/40 of a second.
 */
const uneven = random(5);
const DEVICES: Record<string, Device> = {
  "30 frames a second": { frame: () => 1 / 30 },
  "60 frames a second": { frame: () => 1 / 60 },
  "20 to 60 frames a second": { frame: () => 1 / (20 + 40 * uneven()) },
  "behind a window": { frame: () => 1 / 30, isHidden: true },
  "at three times the speed": { frame: () => 1 / 30, speed: 3 },
};

/** Two fellows who stand side by side, with all that they have. */
const sides = () =>
  client.onServer((player) =>
    player.realm.players
      .filter((one) => one.isFellow)
      .slice(-2)
      .map((fellow): ReportSide => {
        const profile = profileOf(fellow);
        const { level, stage, career: careerId = 0, collectionEquip = {} } = profile;
        // Each treasure is entered at level 20, whatever its level in the profile. A treasure with
        // id 7 becomes the pair of 7 and { id: 7, level: 20 }, from which the object below is
        // built.
        const treasures = Object.values(collectionEquip).map(({ id }) => [id, { id, level: 20 }]);
        return {
          ...profile,
          attrs: { ...profile.attrs, [pvpReduce]: { id: pvpReduce, value: "9800" } },
          role: { id: fellow.id, level, stage, career: { careerId } },
          collections: Object.fromEntries(treasures),
        };
      }),
  );

async function fight([left, right]: ReportSide[], device: Device, more: Partial<BattleParam> = {}) {
  const row = { battleType: BattleType.Pvp, fightType: FightType.Pvp, maxTime: 90_000, autoUseSkill: 3 };
  const arena = new Arena(fightRow(row), {
    // No line-up of heroes is given, since both fighters come from the report.
    getBattleHeros: () => [],
    getBattleReportData: () => reportOf(left, right),
    isPvp: () => true,
    ...more,
  });
  arena.view.visible = !device.isHidden;
  arena.mode.setBattleSpeed(device.speed ?? 1);
  const hits: string[] = [];
  // The mode's own handler is kept and called after each hit is noted, so recording doesn't change
  // the fight.
  const { onHeroSubHp } = arena.mode;
  arena.mode.onHeroSubHp = (...wound) => {
    // The running time is part of the entry, to two decimals, so hits have to agree in their
    // moment as well as in their damage.
    hits.push(`${arena.battle.getRunTime().toFixed(2)} ${wound.join(" ")}`);
    onHeroSubHp(...wound);
  };
  arena.scene.start();
  while (!arena.isOver) {
    const frame = device.frame();
    // One turn passes one frame of the device, so frames of different lengths are really played as
    // such.
    await client.pass(frame, frame);
  }
  // The result of such a fight is read from `onBattleLose`, whose arguments include the camp and
  // the record that a playback needs.
  const [[, how, camp, record]] = arena.told("onBattleLose");
  arena.view.dispose();
  return { how, camp, hits, record };
}

test("goes the same way on every device, hit for hit, and again when it is played back", async () => {
  // Stops the client's own fight before the arenas start, so that only the fights under test are
  // running.
  await client.stopFighting();
  const both = sides();
  const first = await fight(both, DEVICES["30 frames a second"]);
  const playback = { isPlayback: () => true, getReportPoint: () => first.record };
  // The first device is among these too, so its own playback is compared as well. The name stands
  // on both sides only to show in a failure which device differed.
  for (const [name, device] of Object.entries(DEVICES)) {
    const again = await fight(both, device, playback);
    expect({ name, ...again }).toEqual({ name, ...first });
  }
});
