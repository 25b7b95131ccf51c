/*
 * Keeps each player's grade and qi, and raises the grade when its tasks are done and the qi
 * suffices. Training attributes adds qi through `counterIncreased`, and `Duty_LevelUp` spends it.
 * Task progress and claims are kept as goal records under "Duty", whose goals are the tasks of the
 * current grade.
 */
import {
  chapterOfBot,
  claimable,
  clamp,
  goalRecords,
  grant,
  markClaimed,
  type Player,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { GRADES, gradeChapter, stepAt } from "../../balance";
import { bandOf, trainedLevel } from "../PlayerRole/training";

const duty = storedState("Grade", () => ({ level: 1, qi: 0 }));

const gradeAt = (chapter: number) => stepAt(gradeChapter, GRADES, chapter);
const gradeOf = (player: Player) => player.row("t_Grade", duty(player).level);
/**
 * The highest grade is the one without a successor in the table; it has no tasks.
 */
const isHighest = (player: Player) => !player.tables.t_Grade[duty(player).level + 1];
const tasksOf = (player: Player) =>
  isHighest(player) ? [] : gradeOf(player).taskId.map((id) => player.row("t_GradeTask", id));

function recordOf(player: Player) {
  const { level, qi } = duty(player);
  return { level, d_exp: String(qi), records: goalRecords(player, "Duty") };
}

/**
 * Claiming comes first, so a refused claim pays nothing.
 */
function takeReward(player: Player, recordId: number) {
  markClaimed(player, "Duty", recordId);
  return tasksOf(player).flatMap((task) => (task.recordId === recordId ? task.reward : []));
}

export default rules({
  Login_PlayerDataEx: (player) => ({ duty: recordOf(player) }),

  Duty_GetTaskReward(player, { recordId }) {
    showReward(player, grant(player, takeReward(player, recordId), "Duty_TaskReward"));
    return {};
  },

  Duty_LevelUp(player) {
    const state = duty(player);
    const cost = Number(gradeOf(player).cost);
    if (isHighest(player)) refuse("Duty_IsMaxLevel");
    // All refusals come before the first change, so a failed request leaves grade, qi and rewards
    // as they were.
    if (Object.values(goalRecords(player, "Duty")).some(({ finish }) => !finish[0]))
      refuse("Duty_TaskNotFinish");
    if (state.qi < cost) refuse("Duty_NotEnoughExp");
    // Must happen before `level` rises, since `tasksOf` sees only the current grade's tasks.
    const waiting = claimable(player, "Duty").flatMap((recordId) => takeReward(player, recordId));
    if (waiting.length > 0) showReward(player, grant(player, waiting, "Duty_TaskReward"));
    state.qi -= cost;
    state.level++;
    return { duty: recordOf(player) };
  },

  counterIncreased: {
    AttrLevelEx(player, count, attribute = 0) {
      const reached = trainedLevel(player, attribute);
      // The counter reports levels already gained: with `reached` 10 and `count` 3, the qi of
      // levels 7, 8 and 9 is added.
      for (let level = reached - count; level < reached; level++)
        duty(player).qi += bandOf(player, attribute, level)?.qi ?? 0;
      player.push("Duty_Expupdate", { d_exp: String(duty(player).qi) });
    },
  },

  goals: { Duty: tasksOf },
  attributes: (player) => gradeOf(player).att,
  measures: { Grade: (player) => duty(player).level },
  shortProfile: (player) => ({ grade: player.isBot ? gradeAt(chapterOfBot(player)) : duty(player).level }),

  fastForward(player, { chapter }) {
    const state = duty(player);
    state.level = gradeAt(chapter);
    const [from, to] = [gradeChapter(state.level), gradeChapter(state.level + 1)];
    // Qi in proportion to the way between two grades: cost 100, chapter 12 between 10 and 14 gives
    // 50.
    state.qi = Math.floor((Number(gradeOf(player).cost) * (chapter - from)) / (to - from));
    // Marked as claimed without a grant, so skipped tasks pay nothing.
    for (const recordId of claimable(player, "Duty")) markClaimed(player, "Duty", recordId);
  },

  commands: {
    ModifyPlayer(player, { value2: level }) {
      duty(player).level = clamp(level, 1, GRADES);
      return "重新登录后显示新的境界";
    },
  },
});
