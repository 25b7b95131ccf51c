import type { JourneyContext } from "./JourneyContext";

/** Bytes a second of a line of 1 Mbit/s, and the milliseconds that it adds. */
const LINE = { downloadThroughput: 125_000, uploadThroughput: 125_000, latency: 100 };

/** On a first visit over a thin line the game's code comes last, after the player's data. */
export default async function slowConnection(context: JourneyContext) {
  const page = await context.blankPage();
  const browser = await page.context().newCDPSession(page);
  await browser.send("Network.enable");
  await browser.send("Network.emulateNetworkConditions", { offline: false, ...LINE });
  await page.goto(context.sandbox.address);
  await context.enter(page, "fresh");
  await context.picture(page, "home");
}
