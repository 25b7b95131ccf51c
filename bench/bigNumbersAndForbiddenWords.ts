/*
 * Compares arithmetic on numbers kept as decimal text with BigInt, and measures how long a word
 * filter takes to build and to mask a text. The input is generated without chance, so each run
 * works on the same data.
 */
import { BigNumUtil } from "../src/GamePackage/Game/Utils/BigNumUtil";
import { WordFilter } from "../src/GamePackage/Game/Utils/WordFilter";
import { bestTimes, inMicros, type Report } from "./timing";

export default function (report: Report) {
  bigNumbers(report);
  words(report);
}

function bigNumbers(report: Report) {
  // Index 0 gives `11` twenty times, and index 99 gives `110` repeated and cut to 40 digits.
  const amounts = Array.from({ length: 100 }, (_, index) => `${index + 11}`.repeat(20).slice(0, 40));
  const pairs = amounts.map((amount, index) => [amount, amounts.at(index - 1)!]);
  const [sum, plainSum, comparison, plainComparison] = bestTimes(200, [
    () => pairs.map(([a, b]) => BigNumUtil.ToString(BigNumUtil.BigNumAdd(a, b))),
    () => pairs.map(([a, b]) => String(BigInt(a) + BigInt(b))),
    () => pairs.map(([a, b]) => BigNumUtil.BigNumCompare(a, b)),
    () => pairs.map(([a, b]) => BigInt(a) > BigInt(b)),
  ]);
  report("sum of 40-digit texts / BigInt", sum / plainSum, 3, inMicros(sum / 100));
  report(
    "comparison of 40-digit texts / BigInt",
    comparison / plainComparison,
    3,
    inMicros(comparison / 100),
  );
}

function words(report: Report) {
  let seed = 1;
  // The product stays below 2^53, so the remainder is exact.
  const letter = () => String.fromCharCode(0x4e00 + ((seed = (seed * 48271) % 2147483647) % 3000));
  const write = (length: number) => Array.from({ length }, letter).join("");
  const list = Array.from({ length: 20_000 }, (_, index) => write(2 + (index % 6)));
  // 40 + 3 + 40 + 2 + 12 = 97 characters, with two listed words among them.
  const text = write(40) + list[7] + write(40) + list[12] + write(12);
  let filter = new WordFilter([]);
  // The assignment keeps the filter for the masking below, which would otherwise run on an empty
  // one.
  const [build] = bestTimes(1, [() => (filter = new WordFilter(list))]);
  const [mask] = bestTimes(1000, [() => filter.mask(text)]);
  report("word filter of 20,000 words: building / 50 ms", build / 50, 1, `${build.toFixed(1)} ms`);
  report("word filter: 100 characters / 0.1 ms", mask / 0.1, 1, inMicros(mask));
}
