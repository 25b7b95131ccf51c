/*
 * Turns each chapter of the list into a row that links to its normal fight; chapters with the same
 * point share a map.
 */
import { table } from "../../../table";
import { chapters } from "../chapterList";

export default table({
  key: "chapterId",
  refers: { monsterFight: "t_fight" },
  rows: chapters.map(({ id, round, point, num, fight }) => ({
    chapterId: id,
    monsterFight: fight,
    chapterPoint: point,
    num,
    attrCoefficient: 10_000,
    chapterMap: point,
    level1: round,
  })),
});
