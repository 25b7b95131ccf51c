/** The last price applies to all further items. */
export function risingPrice(prices: readonly number[], bought: number, count: number) {
  const stages = prices.slice(bought, bought + count);
  return stages.reduce((sum, price) => sum + price, 0) + (count - stages.length) * (prices.at(-1) ?? 0);
}
