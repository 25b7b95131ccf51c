/*
 * Lets a simulated player play ten minutes while faults hit its connection and the servers restart
 * twice. The faults are put on timers before play starts, so they strike in the middle of whatever
 * the player is doing. At the end, the client's state must equal the sandbox's.
 */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { seededRandom } from "../../sandbox/art/seededRandom";
import { MINUTE, playing } from "../client";
import { stateOnBothSides } from "./clientAndServerState";
import { SimulatedPlayer } from "./SimulatedPlayer";

const client = playing("fresh", { tolerated: [/^onError$/, /^the login was not checked/] });

const FAULT_INTERVAL_SECONDS = { min: 20, max: 50 };
const FAULT_MS = 8000;

const faults = [
  () => client.sandbox.game.disconnectAll(),
  () => client.sandbox.game.freeze(),
  () => client.sandbox.setFaults({ slow: 1500 }, FAULT_MS),
  () => client.sandbox.setFaults({ lostReplies: 1 }, FAULT_MS),
  () => client.sandbox.setFaults({ gone: true }, FAULT_MS),
];

test.each([1, 2])(
  "ten minutes on a bad connection with two server restarts lose nothing (seed %i)",
  async (seed) => {
    const random = seededRandom(seed);
    const player = new SimulatedPlayer(client);
    const gap = () =>
      FAULT_INTERVAL_SECONDS.min + random() * (FAULT_INTERVAL_SECONDS.max - FAULT_INTERVAL_SECONDS.min);
    await player.begin(`freshUnlucky${seed}`);
    // Seed 1 starts with the freeze, seed 2 with slow replies, then the list goes round. No fault
    // starts after minute nine, which leaves time to recover before the states are compared.
    for (let at = gap(), turn = seed; at < 9 * MINUTE; at += gap(), turn++)
      setTimeout(faults[turn % faults.length], 1000 * at);

    // Minutes of total play, between 2 and 4 and between 6 and 8. `play` takes a duration, hence
    // the subtraction.
    for (const minute of [2 + 2 * random(), 6 + 2 * random()]) {
      await player.play(minute * MINUTE - player.playedSeconds, 5 * MINUTE);
      await client.restartServers();
    }
    await player.play(10 * MINUTE - player.playedSeconds, 5 * MINUTE);

    expect(ModelManager.MainTaskModel.getCurMainTaskId()).toBeGreaterThan(15);
    const { inClient, inSandbox } = await stateOnBothSides(client);
    expect(inClient).toEqual(inSandbox);
  },
);
