/** Fishing as a hand does it, for tests and pictures. */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { FishingPhase, FishingShouGanState } from "./IFishGame";

const state = () => ModelManager.FishModel.fishingState;

export const inPhase = (client: ClientDriver, phase: FishingPhase) =>
  client.until(() => state().phase === phase, FishingPhase[phase], 30);

export const tapRod = (client: ClientDriver) => client.tap("FishGameView", "btn_rod");

/** Casts as soon as that can be done, and waits until a fish has bitten. */
export async function untilBite(client: ClientDriver) {
  await inPhase(client, FishingPhase.IDLE);
  await tapRod(client);
  await inPhase(client, FishingPhase.BITE_BAIT);
}

/** What hangs on the hook after the strike. */
export async function strikeFish(client: ClientDriver) {
  await untilBite(client);
  await tapRod(client);
  await inPhase(client, FishingPhase.SHOU_GAN);
  return state().shouganState;
}

/** Keeps the float in the green. */
export async function playGauge(client: ClientDriver) {
  const { img_up } = client.find("FishGameView", "pb_up").ui;
  while (client.isSeen("FishGameView", "pb_up")) {
    if (img_up.fillAmount > 0.7) await tapRod(client);
    else await client.wait();
  }
}

/** One cast, up to the popup of its catch or to the next one. The answer is whether there is a catch. */
export async function fishOnce(client: ClientDriver) {
  await strikeFish(client);
  return landFish(client);
}

/** The same from the strike on. */
export async function landFish(client: ClientDriver) {
  if (state().shouganState === FishingShouGanState.QTE) await playGauge(client);
  await client.until(
    () => client.isSeen("FishInfoView") || state().phase === FishingPhase.IDLE,
    "the end of the cast",
  );
  return client.isSeen("FishInfoView");
}
