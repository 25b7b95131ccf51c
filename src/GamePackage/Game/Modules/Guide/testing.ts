/** For tests and pictures: a player who does what the hand says. */
import { DynamicConfigData, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

/** The pointer page, while its hand is in sight. */
export function pointing(client: ClientDriver) {
  if (!client.isSeen("GuideType2View", "$hand")) return undefined;
  const { guideName, curData } = ModelManager.GuideModel;
  return { guideName, at: curData?.desc ?? "" };
}

/** Waits for the hand and taps the screen where it points; answers what that was. */
export async function followHand(client: ClientDriver, patience = 10) {
  await client.until(() => pointing(client), "the hand", patience);
  // Windows are still growing into their place when the hand comes.
  await client.wait(0.4);
  const { at } = await client.until(() => pointing(client), "the hand", patience);
  await client.tapAt(client.find("GuideType2View", "$hand").localToGlobal());
  return at;
}

/** Follows the hand until no guide runs or waits, and answers all that it pointed at. */
export async function followGuides(client: ClientDriver) {
  const { GuideModel } = ModelManager;
  const isOver = () => !GuideModel.isBusy;
  const tapped: string[] = [];
  await client.until(() => !isOver(), "a guide", 3);
  for (;;) {
    await client.until(() => pointing(client) || isOver(), "the hand or the guide's end");
    if (isOver()) return tapped;
    tapped.push(await followHand(client));
  }
}

/** A player who meets the guides. */
export async function enterGuided(client: ClientDriver, account: string) {
  client.meetsGuides = true;
  await client.enter(account);
}

/** The player who is logged in has the first guide behind them. */
export const endFirstGuide = (client: ClientDriver) =>
  client.request("Attr_UpdateGuide", { id: 0, value: 0, strValue: '{"n":"done","s":1}' });

/** The player who is logged in comes again, with the first guide behind them and all lessons but this one. */
export async function enterTaught(client: ClientDriver, lesson = "") {
  const lessons = Object.entries(DynamicConfigData.GuideConfig_module).filter(
    ([name, guide]) => name !== lesson && !guide[1][1].isWeak,
  );
  for (const [id] of lessons) await client.request("Attr_UpdateGuideMap", { id });
  await endFirstGuide(client);
  await enterGuided(client, client.account);
}
