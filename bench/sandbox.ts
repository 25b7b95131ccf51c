import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { ChatTypeI, ErrorCode, FightAttrType, RankType } from "../sandbox/servers/core/enums";
import { DAY_MS, SECOND_MS } from "../sandbox/servers/core/time";
import type { WorldState } from "../sandbox/servers/stateFormat";
import type { GameClient } from "../sandbox/servers/testClient";
import { ensureContent } from "../tools/content/ensureContent";
import { minOfRetries } from "./slowPhoneEstimate";
import type { Report } from "./timing";

/** `limit`: percent of a processor core, for the servers and for decoding what the players receive. */
const LOADS = [
  { players: 2, minutes: 10, limit: 5 },
  { players: 100, minutes: 2, limit: 60 },
];
/** CPU time of a login and the first requests after it, for a player who was away for a month. */
const MAX_LOGIN_SECONDS = 2;
const ABSENCE_MS = 30 * DAY_MS;
const QUERIES: Partial<{ [Name in keyof Requests]: Requests[Name]["request"] }> = {
  Mail_GetMail: { page: 1 },
  Relationship_ReqList: { shipType: 1 },
  Guild_GetRecommendGuild: {},
  SingleArena_GetChallengeList: {},
  CrossQualifying_GetInfo: {},
  DrugManor_QueryDrugManor: {},
  Parking_MountInfo: {},
  Rank_GetRankData: { rankType: RankType.Chapter },
};
/** By which one player's request may delay the others, once the servers have run for a minute. */
const MAX_REQUEST_MS = 50;
/** The same for the first login after two days without anybody. */
const MAX_FIRST_LOGIN_MS = 1000;
const CHARACTERS = 700;
/** Each request is measured on each day, because a day's first requests do additional work. */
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
const CHAT_REQUEST = { chatType: ChatTypeI.World, content: "茶好了", shareType: 9 };
/** Most requests that concern other players accept one of them. Those that are refused aren't measured. */
const TYPICAL_BODIES = [{}, { heroCode: 1, page: 1, rankType: RankType.Chapter }];

async function ask(player: GameClient, name: string, body: object = {}) {
  const reply = await player.request(name, body);
  if (reply?.error) throw new Error(`the server refuses ${name}: ${ErrorCode[reply.error]}`);
}

const medianOf = (times: number[]) => times.toSorted((a, b) => a - b)[times.length >> 1];

export default async function (report: Report) {
  await ensureContent();
  const { startSandbox } = await import("../sandbox/servers");
  const { ManualClock } = await import("../sandbox/servers/ManualClock");
  const { GameClient } = await import("../sandbox/servers/testClient");
  const folder = mkdtempSync(join(tmpdir(), "sandbox-"));
  const state = join(folder, "state.json");
  const clock = new ManualClock(Date.UTC(2024, 5, 5, 12));
  const sandbox = await startSandbox({ clock, state, commands: true });
  const { monsterFight: fightId } = sandbox.game.world.tables.t_Chapter[1]!;
  const wave = { fightId, monsterId: 0, amount: 1, stageFinish: true };

  const cpuSecondsOf = async (work: () => Promise<unknown>) => {
    const start = process.cpuUsage();
    await work();
    const { user, system } = process.cpuUsage(start);
    return (user + system) / 1e6;
  };

  /** Each player fights, refines, and opens a window every four seconds. */
  async function play(players: GameClient[], minutes: number) {
    const queries = Object.entries(QUERIES);
    for (let second = 1; second <= 60 * minutes; second++) {
      clock.advance(SECOND_MS);
      for (const [index, player] of players.entries()) {
        const turn = second + index;
        if (turn % 2 === 0) await ask(player, "Heartbeat");
        if (turn % 3 === 0) await ask(player, "Furnace_SetAutoRefine", REFINE_REQUEST);
        if (turn % 4 === 0) await ask(player, ...queries[(turn / 4) % queries.length]);
        if (turn % 15 === 0) await ask(player, "Chapter_ReceiveMonsterCoin", wave);
        if (turn % 60 === 0) await ask(player, "Chat_SendMessage", CHAT_REQUEST);
      }
    }
  }

  for (const { players: count, minutes, limit } of LOADS) {
    const players: GameClient[] = [];
    for (let i = 0; i < count; i++) players.push(await new GameClient(sandbox).enter(`everything${i}`));
    await play(players, 1);
    const measure = async () => (100 * (await cpuSecondsOf(() => play(players, minutes)))) / (60 * minutes);
    report(`${count} busy players: load of a core, in %`, await minOfRetries(limit, measure), limit);
    for (const player of players) await player.close();
  }

  clock.advance(ABSENCE_MS);
  const loginSeconds = await cpuSecondsOf(async () => {
    const player = await new GameClient(sandbox).enter("everything0");
    await ask(player, "Chapter_OffineReceiveHangReward");
    for (const [name, body] of Object.entries(QUERIES)) await ask(player, name, body);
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
  const logins: number[] = [];
  for (let day = 0; day < DAYS; day++) {
    const player = new GameClient(crowded);
    logins.push(1000 * (await cpuSecondsOf(() => player.enter("everything0"))));
    world.startUpdates();
    await play([player], 1);
    world.close();
    for (const [name, times] of timesByRequest) {
      let slowest = 0;
      for (const body of TYPICAL_BODIES) {
        let isRefused = false;
        const seconds = await cpuSecondsOf(async () => {
          isRefused = (await player.request(name, body))?.error !== undefined;
        });
        if (!isRefused) slowest = Math.max(slowest, 1000 * seconds);
      }
      times.push(slowest);
    }
    await player.close();
    clock.advance(2 * DAY_MS);
  }
  const crowd = `with ${CHARACTERS} characters, milliseconds`;
  report(`first login after two days without players, ${crowd}`, medianOf(logins), MAX_FIRST_LOGIN_MS);
  const medians = [...timesByRequest].map(([name, times]) => ({ name, time: medianOf(times) }));
  const [slowest] = medians.toSorted((a, b) => b.time - a.time);
  report(`slowest request after two months, ${crowd}`, slowest.time, MAX_REQUEST_MS, slowest.name);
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
