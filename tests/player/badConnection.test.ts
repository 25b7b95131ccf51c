import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { seededRandom } from "../../sandbox/art/seededRandom";
import { MINUTE, playing } from "../client";
import { stateOnBothSides } from "./clientAndServerState";
import { SimulatedPlayer } from "./SimulatedPlayer";

// The errors in `tolerated` may be reported, because a failed connection causes them.
const client = playing("fresh", { tolerated: [/^onError$/, /^the login was not checked/] });

/**
 * Simulated connection failures: `GAP` is the time between two of them in seconds, `LASTS` the duration of each in ms.
 */
const GAP = { least: 20, most: 50 };
const LASTS = 8000;

/** Functions that each cause a failure of the connection or the servers. */
const mishaps = [
  () => client.sandbox.game.disconnectAll(),
  () => client.sandbox.game.freeze(),
  () => client.sandbox.setFaults({ slow: 1500 }, LASTS),
  () => client.sandbox.setFaults({ lostReplies: 1 }, LASTS),
  () => client.sandbox.setFaults({ gone: true }, LASTS),
];

test.each([1, 2])(
  "ten minutes on a bad connection with two server restarts lose nothing (seed %i)",
  async (seed) => {
    const chance = seededRandom(seed);
    const player = new SimulatedPlayer(client);
    const gap = () => GAP.least + chance() * (GAP.most - GAP.least);
    await player.begin(`freshUnlucky${seed}`);
    for (let at = gap(), turn = seed; at < 9 * MINUTE; at += gap(), turn++)
      setTimeout(mishaps[turn % mishaps.length], 1000 * at);

    for (const minute of [2 + 2 * chance(), 6 + 2 * chance()]) {
      await player.play(minute * MINUTE - player.played, 5 * MINUTE);
      await client.restartServers();
    }
    await player.play(10 * MINUTE - player.played, 5 * MINUTE);

    expect(ModelManager.MainTaskModel.getCurMainTaskId()).toBeGreaterThan(15);
    const { inClient, inSandbox } = await stateOnBothSides(client);
    expect(inClient).toEqual(inSandbox);
  },
);
