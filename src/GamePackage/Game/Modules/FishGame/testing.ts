/** Fishing as a hand does it, for tests and pictures. */
import { ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { FishingPhase, FishingShouGanState } from "./IFishGame";

const state = () => ModelManager.FishModel.fishingState;

export const inPhase = (client: Visitor, phase: FishingPhase) =>
  client.until(() => state().phase === phase, FishingPhase[phase], 30);

export const tapRod = (client: Visitor) => client.tap("FishGameView", "btn_rod");

/** Casts as soon as that can be done, and waits until a fish has bitten. */
export async function untilBite(client: Visitor) {
  await inPhase(client, FishingPhase.IDLE);
  await tapRod(client);
  await inPhase(client, FishingPhase.BITE_BAIT);
}

/** What hangs on the hook after the strike. */
export async function strike(client: Visitor) {
  await untilBite(client);
  await tapRod(client);
  await inPhase(client, FishingPhase.SHOU_GAN);
  return state().shouganState;
}

/** Keeps the float in the green. */
export async function playGauge(client: Visitor) {
  const { img_up } = client.find("FishGameView", "pb_up").ui;
  while (client.isSeen("FishGameView", "pb_up")) {
    if (img_up.fillAmount > 0.7) await tapRod(client);
    else await client.pass();
  }
}

/** One cast, up to the popup of its catch or to the next one. The answer is whether there is a catch. */
export async function fishOnce(client: Visitor) {
  await strike(client);
  return land(client);
}

/** The same from the strike on. */
export async function land(client: Visitor) {
  if (state().shouganState === FishingShouGanState.QTE) await playGauge(client);
  await client.until(
    () => client.isSeen("FishInfoView") || state().phase === FishingPhase.IDLE,
    "the end of the cast",
  );
  return client.isSeen("FishInfoView");
}
