/*
 * Makes one main task template for each dungeon with levels, whose target level grows with the
 * player's progress.
 */
import { RecordType } from "../../../../src/GamePackage/Configs/GameDefType/RecordType";
import {
  COPY_LEVELS,
  COPY_TICKETS,
  copyChapter,
  MINUTES_A_DAY,
  minutesUntil,
  opensAt,
  TASK_DEMAND,
} from "../../../balance";
import { delayedStep, type TaskTemplate } from "../../MainTask/taskTemplates";
import { levelCopies } from "../dungeons";

/** Tasks don't ask for levels faster than the daily tickets allow, however strong the player is. */
export default levelCopies.map(({ id, name, module, opening }) => ({
  recordType: RecordType.CopyLevel,
  p1: id,
  desc: `通关${name}难度%s`,
  module,
  from: opensAt[opening],
  target(won) {
    const days = Math.floor(minutesUntil(won) / MINUTES_A_DAY);
    const onTime = delayedStep((level) => copyChapter(opening, level), COPY_LEVELS, opensAt[opening])(won);
    // Before the first full day has passed `days` is 0, so the limit is 1 whatever `onTime` says.
    // Rounding the whole product, not each day's share, lets fractions add up over days.
    return Math.min(onTime, 1 + Math.floor(TASK_DEMAND * COPY_TICKETS * days));
  },
  firstTry: 1,
})) satisfies TaskTemplate[];
