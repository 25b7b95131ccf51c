/*
 * Plays the fishing game through the screen's own rod button, and watches the phase in FishModel
 * to know when the next tap is due. The helpers build on each other: `untilBite` casts,
 * `strikeFish` also pulls, `landFish` brings the cast to its end, and `fishUntil` repeats casts
 * until one is as wanted. They need the fishing screen to be open.
 */
import { ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { FishingPhase, FishingResult, FishingShouGanState } from "./IFishGame";

const state = () => ModelManager.FishModel.fishingState;

export const inPhase = (client: ClientDriver, phase: FishingPhase) =>
  client.until(() => state().phase === phase, FishingPhase[phase], 30);

export const tapRod = (client: ClientDriver) => client.tap("FishGameView", "btn_rod");

export async function untilBite(client: ClientDriver) {
  // The same button casts and pulls, so the tap counts as a cast only once the last one is over.
  await inPhase(client, FishingPhase.IDLE);
  await tapRod(client);
  await inPhase(client, FishingPhase.BITE_BAIT);
}

/** Returns what is on the hook. */
export async function strikeFish(client: ClientDriver) {
  await untilBite(client);
  await tapRod(client);
  await inPhase(client, FishingPhase.SHOU_GAN);
  return state().shouganState;
}

/** Keeps the float in the green zone. */
export async function playGauge(client: ClientDriver) {
  const { img_up } = client.find("FishGameView", "pb_up").ui;
  while (client.isSeen("FishGameView", "pb_up")) {
    // The fill is the tension divided by 100. Above 70 a tap lowers it; below that, waiting is
    // enough, as it rises by itself.
    if (img_up.fillAmount > 0.7) await tapRod(client);
    else await client.wait();
  }
}

export async function fishOnce(client: ClientDriver) {
  await strikeFish(client);
  return landFish(client);
}

export async function landFish(client: ClientDriver) {
  if (state().shouganState === FishingShouGanState.QTE) await playGauge(client);
  await client.until(
    () => client.isSeen("FishInfoView") || state().phase === FishingPhase.IDLE,
    "the end of the cast",
  );
  // False means that the cast ended in IDLE without a catch to show.
  return client.isSeen("FishInfoView");
}

/** `isWanted` casts the line. */
export async function fishUntil(client: ClientDriver, isWanted: () => Promise<boolean>) {
  while (!(await isWanted())) {
    if (await landFish(client)) await client.close("FishInfoView");
    await client.wait(1);
  }
}

/** Until a fish has bitten that the player can pull out. */
export const hookFish = (client: ClientDriver) =>
  fishUntil(client, async () => {
    await untilBite(client);
    if (ModelManager.FishModel.fishingData.result === FishingResult.SUCCESS) return true;
    // Pulling the empty hook ends this cast, so that `fishUntil` can go on to the next.
    await tapRod(client);
    return false;
  });
