/*
 * Fills the model's `rewardData` before a view is shown, with a different id per example.
 */
import { ModelManager } from "#game";

const announce = (id: number) => () => void (ModelManager.FlyBoxModel.rewardData = { result: 1, id });

export default {
  FlyView: { before: announce(2), after: (client) => client.wait(6) },
  FlyBoxView: { before: announce(1) },
  "FlyBoxView:surprise": { before: announce(3) },
} satisfies Examples;
