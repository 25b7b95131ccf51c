import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { FightAttrType } from "../sandbox/servers/core/enums";
import { DAY_MS, SECOND_MS } from "../sandbox/servers/core/time";
import type { WorldState } from "../sandbox/servers/stateFormat";
import { ensureContent } from "../tools/content/ensureContent";
import type { Report } from "./timing";

const MINUTES = 10;
/** Of the servers with two players online, in percent of a processor core. */
const MAX_LOAD = 5;
/** CPU time of a login and the first requests after it, for a player who was away for a month. */
const MAX_LOGIN_SECONDS = 2;
const ABSENCE_MS = 30 * DAY_MS;
const FIRST_REQUESTS: Partial<{ [Name in keyof Requests]: Requests[Name]["request"] }> = {
  Chapter_OffineReceiveHangReward: {},
  Mail_GetMail: { page: 1 },
  Relationship_ReqList: { shipType: 1 },
  Guild_GetRecommendGuild: {},
  SingleArena_GetChallengeList: {},
  CrossQualifying_GetInfo: {},
  DrugManor_QueryDrugManor: {},
  Parking_MountInfo: {},
};
/** By which one player's request may delay the others, once the servers have run for a minute. */
const MAX_REQUEST_MS = 50;
const CHARACTERS = 700;
/** Each request is measured once a day, because a day's first requests do additional work. */
const DAYS = 3;

const REFINE_REQUEST = {
  autoMaxCount: 1,
  autoQuality: 10,
  // No piece has this attribute, so the furnace keeps none that would have to be worn.
  autoSAttrType1: FightAttrType.finalHp,
  autoSAttrType2: 0,
  autoSAttrType3: 0,
  autoSAttrType4: 0,
};
const WAVE_REQUEST = { fightId: 0, monsterId: 0, amount: 1, stageFinish: true };

export default async function (report: Report) {
  await ensureContent();
  const { startSandbox } = await import("../sandbox/servers");
  const { ManualClock } = await import("../sandbox/servers/ManualClock");
  const { GameClient } = await import("../sandbox/servers/testClient");
  const folder = mkdtempSync(join(tmpdir(), "sandbox-"));
  const state = join(folder, "state.json");
  const clock = new ManualClock(Date.UTC(2024, 5, 5, 12));
  const sandbox = await startSandbox({ clock, state, commands: true });

  const cpuSecondsOf = async (work: () => Promise<unknown>) => {
    const start = process.cpuUsage();
    await work();
    const { user, system } = process.cpuUsage(start);
    return (user + system) / 1e6;
  };
  const enter = (account: string) => new GameClient(sandbox).enter(account);

  async function play(players: Awaited<ReturnType<typeof enter>>[], minutes: number) {
    for (let second = 1; second <= 60 * minutes; second++) {
      clock.advance(SECOND_MS);
      for (const player of players) {
        if (second % 3 === 0) await player.request("Furnace_SetAutoRefine", REFINE_REQUEST);
        if (second % 15 === 0) await player.request("Chapter_ReceiveMonsterCoin", WAVE_REQUEST);
      }
    }
  }

  const players = [await enter("everything"), await enter("oneHour")];
  await play(players, 1);
  const playSeconds = await cpuSecondsOf(() => play(players, MINUTES));
  report("two players online: load of a core, in %", (100 * playSeconds) / (60 * MINUTES), MAX_LOAD);
  for (const player of players) await player.close();
  clock.advance(ABSENCE_MS);
  const loginSeconds = await cpuSecondsOf(async () => {
    const player = await enter("everything");
    for (const [name, body] of Object.entries(FIRST_REQUESTS)) await player.request(name, body);
    await player.close();
  });
  report("first requests after thirty days away, seconds", loginSeconds, MAX_LOGIN_SECONDS);

  clock.advance(ABSENCE_MS);
  await sandbox.close();
  rmSync(folder, { recursive: true });
  const crowded = await startSandbox({ clock, state: withCopies(sandbox.store.state), commands: true });
  const { world, codec } = crowded.game;
  const requestNames = [...codec.p.keys()].filter((name) => world.rules.ruleOf(name));
  const timesByRequest = new Map(requestNames.map((name) => [name, [] as number[]]));
  for (let day = 0; day < DAYS; day++) {
    const player = await new GameClient(crowded).enter("everything");
    world.startUpdates();
    await play([player], 1);
    world.close();
    for (const [name, times] of timesByRequest) {
      const plain = await cpuSecondsOf(() => player.request(name));
      const aboutHero = await cpuSecondsOf(() => player.request(name, { heroCode: 1 }));
      times.push(1000 * Math.max(plain, aboutHero));
    }
    await player.close();
    clock.advance(DAY_MS);
  }
  const medians = [...timesByRequest].map(([name, times]) => ({
    name,
    time: times.toSorted((a, b) => a - b)[DAYS >> 1],
  }));
  const [slowest] = medians.toSorted((a, b) => b.time - a.time);
  const what = `slowest request after two months, with ${CHARACTERS} characters, milliseconds`;
  report(what, slowest.time, MAX_REQUEST_MS, slowest.name);
  await crowded.close();
}

/** Of real players. The copies never log in. */
function withCopies(state: WorldState): WorldState {
  const { players } = state;
  const copies = Array.from({ length: CHARACTERS - players.length }, (_, i) => {
    const one = players[i % players.length];
    return structuredClone({ ...one, id: one.id + (i + 1) * players.length, account: `copy${i}` });
  });
  return { ...state, players: [...players, ...copies] };
}
