/** What events pay: by claims, and by the letter at their end. */
import {
  amountOf,
  claim,
  claimable,
  type Family,
  grant,
  type Line,
  type Player,
  pay,
  type Reason,
  refuse,
  scaled,
  showReward,
  summed,
} from "#rules";

/** A row of any table of tasks or stages. */
interface Rewarded {
  recordId: number;
  reward: readonly Line[];
}

const reached = <Row extends Rewarded>(player: Player, family: Family, rows: readonly Row[]) => {
  const waiting = claimable(player, family);
  return rows.filter(({ recordId }) => waiting.includes(recordId));
};

/** Pays all that is reached and not claimed yet, in one popup; a claim names no single row. */
export function claimAll(player: Player, family: Family, rows: readonly Rewarded[], reason: Reason) {
  const due = reached(player, family, rows);
  if (due.length === 0) refuse("Record_NoReward");
  for (const { recordId } of due) claim(player, family, recordId);
  showReward(player, grant(player, summed(due.flatMap(({ reward }) => reward)), reason));
  return {};
}

/** At the end of an event: what was reached and never claimed. */
export function settle(player: Player, family: Family, rows: readonly Rewarded[]) {
  return reached(player, family, rows).flatMap(({ reward }) => reward);
}

/** At the end of an event: takes back what is useless now, and answers the price of it all. */
export function buyBack(player: Player, thing: Line, price: Line, reason: Reason) {
  const left = Number(amountOf(player, thing));
  pay(player, [{ ...thing, amount: left }], reason);
  return scaled([price], left);
}
