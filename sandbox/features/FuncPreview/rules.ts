/*
 * Hands out the rewards for previews whose condition is met, all due ones in a single request. The
 * collected ids are stored per player and sent at login.
 */
import {
  grant,
  increaseCounter,
  ModuleOpenConditionType,
  measure,
  type Player,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { previews } from "./previews";

const collected = storedState("FuncPreview", () => ({ ids: [] as number[] }));

const marked = (ids: number[]) => ids.map((key) => ({ key, value: true }));

/**
 * Reads just the first condition of a row. Reaching the value exactly is enough.
 */
function isDue(player: Player, { id, condition: [{ type, value }] }: Tables["t_Preview"]) {
  const reached = measure(player, type === ModuleOpenConditionType.MainTask ? "MainTask" : "Chapter");
  return reached >= value && !collected(player).ids.includes(id);
}

export default rules({
  Login_PlayerDataEx: (player) => ({ preview: { reward: marked(collected(player).ids) } }),

  Preview_BatchGetReward(player) {
    const due = player.rows("t_Preview").filter((row) => isDue(player, row));
    if (due.length === 0) refuse("Preview_AlreadyRewards");
    const ids = due.map(({ id }) => id);
    collected(player).ids.push(...ids);
    increaseCounter(player, "PreviewReward", ids.length);
    showReward(
      player,
      grant(
        player,
        due.flatMap(({ reward }) => reward),
        "Preview_GetRewards",
      ),
      "Preview",
    );
    return { state: marked(ids) };
  },

  fastForward(player, { chapter }) {
    // Marks the skipped previews as collected without granting their rewards, and replaces the
    // earlier list.
    collected(player).ids = previews.filter((preview) => preview.chapter <= chapter).map(({ id }) => id);
  },
});
