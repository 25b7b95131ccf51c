// Taps at random, and prints a list of what that has broken.

import "../../tests/setup";

// Before loading the client, which keeps references to these functions.
console.log = console.info = console.debug = console.warn = () => {};
const { Clock } = await import("#engine");
const { BagType, MoneyType } = await import("#game");
const { grant, itemAmount, moneyAmount } = await import("#rules");
const { startClient } = await import("../../tests/client");
const { stateOnBothSides, namesOf } = await import("../../tests/player/clientAndServerState");
const { UnseenCharges } = await import("../../tests/player/UnseenCharges");
const { MonkeyTester } = await import("../../tests/player/MonkeyTester");

/** `delay`: of each reply, in ms. `play`: seconds. */
const SLOW_CONNECTION = { delay: 800, play: 600 };
const [account, seed, taps] = process.argv.slice(2);
const faults: string[] = [];

/** Players who can pay can do more. */
async function makeRich() {
  client.onServer((player) => {
    const moneys = namesOf(MoneyType).map((name) => moneyAmount(name, 1_000_000));
    const materials = player.rows("t_item").filter(({ category }) => category === BagType.Normal);
    grant(player, [...moneys, ...materials.map(({ code }) => itemAmount(code, 500))], "Test_Panel");
  });
  await client.wait(5);
}

const client = await startClient({ tolerated: [/^onError$/, /^the login was not checked/] });
try {
  await client.enter(`${account as "fresh"}${seed}`);
  const tester = new MonkeyTester(client, Number(seed), Number(seed) % 2 === 0 && taps !== "slow");
  if (taps === "slow") {
    await makeRich();
    // The player taps again before the server has replied. Such taps must cost nothing that the player wasn't shown.
    const receipts = new UnseenCharges(client);
    const end = Clock.now() + SLOW_CONNECTION.play;
    client.sandbox.setFaults({ slow: SLOW_CONNECTION.delay });
    await tester.playWhile(() => Clock.now() < end);
    client.sandbox.setFaults({ slow: 0 });
    faults.push(...receipts.faults);
  } else await tester.play(Number(taps));
  const { inClient, inSandbox } = await stateOnBothSides(client);
  for (const [name, amount] of Object.entries(inClient))
    if (JSON.stringify(amount) !== JSON.stringify(inSandbox[name]))
      faults.push(`the client is wrong about ${name}`);
} catch (error) {
  faults.push(`${error}`);
}
process.stdout.write(JSON.stringify(faults), () => process.exit());
