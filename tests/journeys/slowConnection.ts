import type { JourneyContext } from "./JourneyContext";

/** 1 Mbit/s: bytes per second in each direction, and latency in ms. */
const NETWORK = { downloadThroughput: 125_000, uploadThroughput: 125_000, latency: 100 };

/** On a first visit, the player may enter before the game's code has loaded. */
export default async function slowConnection(context: JourneyContext) {
  const page = await context.blankPage();
  const browser = await page.context().newCDPSession(page);
  await browser.send("Network.enable");
  await browser.send("Network.emulateNetworkConditions", { offline: false, ...NETWORK });
  await page.goto(context.sandbox.address);
  await context.enter(page, "fresh");
  await context.picture(page, "home");
}
