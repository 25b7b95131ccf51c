/*
 * Lets bots of the test server fight simulated duels to check their length, their replays and
 * their fairness. `botsAt` brings bots to a chapter and turns them into sides, and `runDuel` plays
 * a duel without a window and returns its loser, hits, record and duration. Replays must match the
 * first run exactly. Live duels are random, so they are judged by averages, by shares with a wide
 * margin or by an upper limit.
 */
import { expect, test } from "vitest";
import { FightAttrType } from "#game";
import { seededRandom } from "../../../../../../sandbox/art/seededRandom";
import {
  duelOf,
  maxDamageShare,
  type Side,
  sideOf,
  winChance,
} from "../../../../../../sandbox/features/Battle/duels";
import { fastForwardTo } from "../../../../../../sandbox/servers/core/playerSetup";
import { playing } from "../../../../../../tests/client";
import { BattleCampType } from "../Const/enums";
import { runDuel, type SimulatedDevice } from "./testing";

const client = playing("everything");
const { finalAttack, finalHp, finalDefense } = FightAttrType;
const { Left, Right } = BattleCampType;

/**
 * Takes the first bots of the realm, so tests that ask for the same chapter share their fighters.
 */
const botsAt = (chapter: number, count: number) =>
  client.onServer(({ realm }) =>
    realm.players
      .filter(({ isBot }) => isBot)
      .slice(0, count)
      .map((bot) => {
        fastForwardTo(bot, chapter);
        return sideOf(bot);
      }),
  );

/**
 * Seeded, so the uneven frame times follow the same sequence in each test run.
 */
const uneven = seededRandom(5);
/**
 * An empty device stands for the defaults of `runDuel`. The uneven one shows frames for between
 * 1/60 and 1/20 of a second.
 */
const DEVICES: Record<string, SimulatedDevice> = {
  "30 frames a second": {},
  "60 frames a second": { frame: () => 1 / 60 },
  "20 to 60 frames a second": { frame: () => 1 / (20 + 40 * uneven()) },
  "behind a window": { isHidden: true },
  "at three times the speed": { speed: 3 },
};

/** The average counts, because a single duel can be much shorter or longer. */
const DUELS = 10;

test.each([30, 100, 290])(
  "two equally strong players fight for about twenty seconds after chapter %i",
  async (chapter) => {
    await client.stopFighting();
    // Two bots for each duel, paired as 0 and 1, 2 and 3, and so on. Each duel adds a tenth of its
    // length, so the sum is the average.
    const bots = botsAt(chapter, 2 * DUELS);
    let seconds = 0;
    for (let duel = 0; duel < DUELS; duel++)
      seconds += (await runDuel(client, duelOf(bots[2 * duel], bots[2 * duel + 1]))).seconds / DUELS;
    expect(seconds).toBeGreaterThan(15);
    expect(seconds).toBeLessThan(35);
  },
);

test("the replay of a duel takes the same course on every device, hit for hit", async () => {
  const [left, right] = botsAt(290, 2);
  const duel = duelOf(left, right);
  const first = await runDuel(client, duel);
  // Replaces just what makes a fight a replay: the flag and the recorded numbers.
  const playback = { isPlayback: () => true, getReportPoint: () => first.record };
  for (const [name, device] of Object.entries(DEVICES)) {
    const again = await runDuel(client, duel, device, playback);
    // The name is on both sides of the comparison so that a failure shows which device differs.
    expect({ name, ...again }).toEqual({ name, ...first });
  }
});

test("a replay with a forged record still ends, and the recorded winner wins", async () => {
  const [left, right] = botsAt(290, 2);
  const { record } = await runDuel(client, duelOf(left, right));
  // Replaces the numbers at 6, 13, 20 and so on with a huge value, so the fight can't follow its
  // original course.
  const absurd = record.map((number, at) => (at % 7 === 6 ? 1e9 : number));
  const playback = {
    isPlayback: () => true,
    getReportPoint: () => absurd,
    getRecordedWinner: () => Left,
  };
  // `camp` is the side that lost, so the recorded winner must not be found there.
  expect((await runDuel(client, duelOf(left, right), {}, playback)).camp).not.toBe(Left);
});

/** The power shrinks by about the same ratio. */
const weakened = (side: Side, ratio: number): Side => ({
  ...side,
  attrs: {
    ...side.attrs,
    ...Object.fromEntries(
      [finalAttack, finalHp, finalDefense].map((id) => {
        // The side must have all three attributes: a missing one would become the text "NaN". With
        // a ratio of 0.75, an attack of 1000 becomes 750.
        const value = Math.round(ratio * Number(side.attrs[id]?.value));
        return [id, { id, value: `${value}` }];
      }),
    ),
  },
});

test.each([
  [1, false],
  [0.75, false],
  [0.75, true],
])(
  "with %d times the power a player wins as often as the server's formula predicts (attributes evened out: %s)",
  async (ratio, isEvened) => {
    const bots = botsAt(290, 12);
    // Twelve bots fight twice each, which makes 24 duels. The weakened copy is on the left and its
    // original on the right, so a loss of `Right` is a win for the weaker player.
    let wins = 0;
    for (const side of [...bots, ...bots])
      if ((await runDuel(client, duelOf(weakened(side, ratio), side, isEvened))).camp === Right) wins++;
    // With so few duels, the share varies by about a tenth.
    expect(Math.abs(wins / 24 - winChance(ratio, 1, isEvened)), `${wins} of 24`).toBeLessThan(0.3);
  },
);

test.each([
  [0.25, false],
  [0.05, true],
])(
  "with %d times the power nobody wins, or deals more damage than the server accepts (attributes evened out: %s)",
  async (ratio, isEvened) => {
    const max = maxDamageShare(ratio, 1, isEvened);
    // Below 1, the weaker player can't plausibly deal the opponent's full hit points. The check
    // makes sure that these ratios really are such hopeless cases.
    expect(max).toBeLessThan(1);
    for (const side of botsAt(290, 12)) {
      const { hits } = await runDuel(client, duelOf(weakened(side, ratio), side, isEvened));
      // A hit is the joined arguments of `onHeroSubHp`: wave, hero, damage, maximum hit points,
      // camp. Only wounds of the stronger player on the right count.
      const wounds = hits.map((hit) => hit.split(" ").map(Number)).filter(([, , , , camp]) => camp === Right);
      // Adds up shares of the maximum: hits of 200 and 100 on a fighter with 1000 make 0.3.
      const taken = wounds.reduce((sum, [, , damage, life]) => sum + damage / life, 0);
      expect(taken).toBeLessThan(max);
    }
  },
);
