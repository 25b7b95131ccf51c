/** Goods that grow dearer with each purchase of the day, up to the last price: what so many more cost after those. */
export function risingPrice(prices: readonly number[], bought: number, count: number) {
  const stages = prices.slice(bought, bought + count);
  return stages.reduce((sum, price) => sum + price, 0) + (count - stages.length) * (prices.at(-1) ?? 0);
}
