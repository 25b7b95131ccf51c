/**
 * Prepares the task window twice: untouched, and after training and claiming, with points on the
 * bar.
 */
export default {
  DailyTaskView: {},
  "DailyTaskView:busy": {
    async before(client) {
      await client.give("Gold", 1e9);
      for (let i = 0; i < 4; i++) await client.request("Role_AttrLevelUp", { id: 1, level: 3 });
      await client.request("Task_GetReward", { category: 2, id: 0 });
    },
  },
} satisfies Examples;
