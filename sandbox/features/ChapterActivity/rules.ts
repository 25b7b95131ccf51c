/*
 * Connects the chapter event's milestones and gift packs to the game's rules. Both go by the key
 * `ChapterTask`: the task list supplies goals and claims, the gift object supplies offers. When
 * the event begins, the milestones are begun and the packs cleared; the event's data joins the
 * state of both.
 */
import { type Goal, type Player, rules } from "#rules";
import { TaskList } from "../Activity/rewards";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";

/** A milestone is reached when the player arrives at its chapter, so when the previous chapter is won. */
const milestones = new TaskList(
  "ChapterTask",
  "ChapterTask",
  (player) => player.rows("t_ChapterActivity").map((row) => ({ ...row, count: row.count - 1 })),
  "ChapterTask_TaskReward",
);

/**
 * The two callbacks send the event's data and tell whether the event is running.
 */
const packs = new ActivityGiftOffers(
  "ChapterTask",
  "ChapterTask_BuyGift",
  (player) => sendActivityData(player, "ChapterTask"),
  (player) => isRunning(player, "ChapterTask"),
);

export default rules({
  Activity_ChapterTask_GetTaskReward: (player) => milestones.claim(player),

  goals: { ChapterTask: (player: Player): readonly Goal[] => milestones.goals(player) },
  offers: { ChapterTask: packs.offer },
  events: {
    ChapterTask: {
      begin(player) {
        milestones.begin(player);
        packs.clear(player);
      },
      data: (player) => ({
        chapterTask: { records: milestones.records(player), giftData: packs.counts(player) },
      }),
      end: milestones.end,
    },
  },
});
