/**
 * Sets up example screens of the breakthroughs, for the page at different progress and for both
 * windows with fixed outcomes.
 */
const page = { page: "PullThroughView" };

/**
 * `id` is the stage after the attempt: 9 for a success, 8 for a failure.
 */
export default {
  "PlayerMainView:breakthrough": {
    args: page,
    async before(client) {
      await client.command("Chapters", 84);
      await client.give("TalentBreak", 300);
      await client.comeBack(1);
    },
  },
  "PlayerMainView:lastBreakthrough": { player: "everything", args: page },
  PullThroughAnimationView: { args: { id: 9, succ: true } },
  PullThroughSuccessView: { args: { id: 9, succ: true } },
  "PullThroughSuccessView:failed": { args: { id: 8, succ: false } },
} satisfies Examples;
