import { startAfresh } from "../../tools/startAfresh";
import type { JourneyContext } from "./JourneyContext";

/** After cloning the project, a player opens the game at once, while nearly all pictures are still to be drawn. */
export default async function firstStart(context: JourneyContext) {
  await startAfresh(async (address) => {
    const page = await context.blankPage();
    await page.goto(address);
    await context.enter(page, "fresh");
    await context.picture(page, "home");
    await context.open(page, "BagView");
    await context.picture(page, "bag");
  });
}
