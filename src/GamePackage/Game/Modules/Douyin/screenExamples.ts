/*
 * Shows both windows before and after their task is done, by setting the model's state directly.
 */
import { ModelManager } from "#game";

export default {
  DouyinView: {},
  "DouyinView:ready": {
    before() {
      ModelManager.DouyinModel.isFinish = true;
    },
  },
  FacebookView: {},
  "FacebookView:visited": { before: () => ModelManager.DouyinModel.markVisited() },
} satisfies Examples;
