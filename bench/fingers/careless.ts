// A careless player: prints the list of what they have broken.

import "../../tests/setup";

// Before the client is loaded, whose logs keep hold of these.
console.log = console.info = console.debug = console.warn = () => {};
const { startClient } = await import("../../tests/client");
const { closeBooks } = await import("../../tests/player/books");
const { RestlessFinger } = await import("../../tests/player/RestlessFinger");

const [account, seed, deeds] = process.argv.slice(2);
const harm: string[] = [];
const client = await startClient({ tolerated: [/^onError$/, /^the login was not checked/] });
try {
  await client.enter(`${account as "fresh"}${seed}`);
  await new RestlessFinger(client, Number(seed), Number(seed) % 2 === 0).play(Number(deeds));
  const { inClient, inSandbox } = await closeBooks(client);
  for (const [name, amount] of Object.entries(inClient))
    if (JSON.stringify(amount) !== JSON.stringify(inSandbox[name]))
      harm.push(`the client is wrong about ${name}`);
} catch (error) {
  harm.push(`${error}`);
}
process.stdout.write(JSON.stringify(harm), () => process.exit());
