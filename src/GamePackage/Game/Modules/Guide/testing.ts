import { DynamicConfigData, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

export function pointedTarget(client: ClientDriver) {
  if (!client.isSeen("GuideType2View", "$hand")) return undefined;
  const { guideName, curData } = ModelManager.GuideModel;
  return { guideName, at: curData?.desc ?? "" };
}

/** Returns the description of the target. */
export async function followHand(client: ClientDriver, timeout = 10) {
  await client.until(() => pointedTarget(client), "the hand", timeout);
  // Until the window's opening animation has ended.
  await client.wait(0.4);
  const { at } = await client.until(() => pointedTarget(client), "the hand", timeout);
  await client.tapAt(client.find("GuideType2View", "$hand").localToGlobal());
  return at;
}

/** Until no guide is running or about to start. Returns the descriptions of all targets. */
export async function followGuides(client: ClientDriver) {
  const { GuideModel } = ModelManager;
  const isOver = () => !GuideModel.isBusy;
  const tapped: string[] = [];
  await client.until(() => !isOver(), "a guide", 3);
  for (;;) {
    await client.until(() => pointedTarget(client) || isOver(), "the hand or the guide's end");
    if (isOver()) return tapped;
    tapped.push(await followHand(client));
  }
}

export async function enterGuided(client: ClientDriver, account: string) {
  client.showsGuides = true;
  await client.enter(account);
}

export const endFirstGuide = (client: ClientDriver) =>
  client.request("Attr_UpdateGuide", { id: 0, value: 0, strValue: '{"n":"done","s":1}' });

/** The other strong guides count as finished. Logs the current player in again. */
export async function enterWithOnlyGuide(client: ClientDriver, guideName = "") {
  const finishedGuides = Object.entries(DynamicConfigData.GuideConfig_module).filter(
    ([name, guide]) => name !== guideName && !guide[1][1].isWeak,
  );
  for (const [id] of finishedGuides) await client.request("Attr_UpdateGuideMap", { id });
  await endFirstGuide(client);
  await enterGuided(client, client.account);
}
