/*
 * Moves a player through the stages of t_PullThroughConfig, one id at a time. PullThrough_Update
 * buys ordinary stages; the last stage of a cycle takes PullThrough_PullThrough, which can fail.
 * Both let nextStage do the checks, and both change the stored state, from which attributes and
 * finished cycles are derived.
 */
import {
  canPay,
  dice,
  meetsConditions,
  type Player,
  pay,
  refuse,
  requireOpen,
  rules,
  storedState,
} from "#rules";
import { BREAKTHROUGH } from "../../balance";

type Stage = Tables["t_PullThroughConfig"];

/**
 * With id 0 no stage is reached yet: the next one is 1, and there are no attributes.
 */
const meridians = storedState("PullThrough", () => ({ id: 0, failures: 0 }));

const stageAt = (player: Player, id: number): Stage | undefined => player.tables.t_PullThroughConfig[id];
/**
 * Also true for the last row of the table, since a missing next stage has no cycle.
 */
const endsCycle = (player: Player, { id, cycle }: Stage) => stageAt(player, id + 1)?.cycle !== cycle;
const infoOf = (player: Player) => ({ info: { id: meridians(player).id } });
const fulfils = (player: Player, { condition }: Stage) =>
  condition.every((one) => meetsConditions(player, { condition: [one] }));

function nextStage(player: Player, isBreakthrough: boolean) {
  requireOpen(player, "PullThrough", "PullThrough_NotOpen");
  const next = stageAt(player, meridians(player).id + 1);
  if (!next || endsCycle(player, next) !== isBreakthrough) refuse("PullThrough_ErrorData");
  if (!fulfils(player, next)) refuse("PullThrough_ConditionNotSatisfied");
  return next;
}

export default rules({
  PullThrough_info: infoOf,

  PullThrough_Update(player, { oneKey }) {
    let next: Stage | undefined = nextStage(player, false);
    // nextStage has checked all but the price of the first stage. Later rounds test the price
    // beforehand, so that running short ends the loop instead of refusing the request.
    do {
      pay(player, next.expend, "PullThrough_Update");
      next = stageAt(player, ++meridians(player).id + 1);
    } while (
      oneKey &&
      next &&
      !endsCycle(player, next) &&
      fulfils(player, next) &&
      canPay(player, next.expend)
    );
    return infoOf(player);
  },

  PullThrough_PullThrough(player) {
    const { id, expend } = nextStage(player, true);
    const state = meridians(player);
    const succ = dice(player, "PullThrough").happens(
      BREAKTHROUGH.chance + BREAKTHROUGH.bonusPerFailure * state.failures,
    );
    // A player who can't pay the whole price is refused, whatever the outcome.
    const paysHalf = !succ && canPay(player, expend);
    // Rounded up for each cost: half of 5 is 3.
    const half = expend.map((cost) => ({ ...cost, amount: Math.ceil(cost.amount / 2) }));
    pay(player, paysHalf ? half : expend, "PullThrough_PullThrough");
    // A failure keeps the id and only raises the chance of the next try.
    Object.assign(state, succ ? { id, failures: 0 } : { failures: state.failures + 1 });
    return { ...infoOf(player), succ };
  },

  attributes: (player) => stageAt(player, meridians(player).id)?.attr ?? [],
  measures: {
    // With nine stages a cycle, id 20 gives 2, for the stages 9 and 18.
    PullThroughCycle: (player) =>
      player
        .rows("t_PullThroughConfig")
        .filter((stage) => stage.id <= meridians(player).id && endsCycle(player, stage)).length,
  },

  // Relies on rows sorted by chapter; before the first stage is due, the id becomes 0.
  fastForward(player, { chapter }) {
    meridians(player).id =
      player.rows("t_PullThroughConfig").findLast(({ onTime }) => onTime < chapter)?.id ?? 0;
  },
});
