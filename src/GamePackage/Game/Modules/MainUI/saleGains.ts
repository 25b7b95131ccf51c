/*
 * Spreads the experience and gold of a sale over five labels each, so that the five numbers add up
 * to the amount.
 */
import { MathUtil } from "#game";
import type { Part } from "#uikit";

const SHARES = [1, 2, 3, 4, 5] as const;

function shareOf(amount: number | string, share: number) {
  // 48 gives 9 with a remainder of 3, so the first three labels get 10 and the last two 9.
  const [whole, count] = [BigInt(amount), BigInt(SHARES.length)];
  return MathUtil.toMoneyStr(String(whole / count + (share <= whole % count ? 1n : 0n)));
}

/** The transition `getMoney` lets the labels rise beside the furnace. */
export function showSaleGains(
  labels: Part<"MainUI/MainUIView">["ui"],
  { addExp = 0, addGold = 0 }: { addExp?: number | string; addGold?: number | string },
) {
  // Without any gain the labels keep their old texts.
  if (!Number(addExp) && !Number(addGold)) return false;
  for (const share of SHARES) {
    labels[`sell1_${share}`].ui.numText.text = `+${shareOf(addExp, share)}`;
    labels[`sell2_${share}`].ui.numText.text = `+${shareOf(addGold, share)}`;
  }
  return true;
}
