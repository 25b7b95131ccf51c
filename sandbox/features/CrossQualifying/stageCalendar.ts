import {
  CrossQualifyingStatus,
  clamp,
  HOUR_MS,
  MINUTE_MS,
  nextMonday,
  startOfWeek,
  weekNumber,
} from "#rules";

/** In hours since the beginning of Monday. */
const STAGES = [
  { startApplyTime: -23, endApplyTime: 1, startGameTime: 6, endGameTime: 72 },
  { startApplyTime: 73, endApplyTime: 97, startGameTime: 102, endGameTime: 168 },
];

/** No challenge can begin this close to the end of a stage. */
const LAST_CALL = 2 * MINUTE_MS;

type Times = Records["StageTimesRecord"];

/** `number` counts the stages of all weeks. */
export interface Stage extends Times {
  number: number;
  /** 1 or 2 in each week. */
  key: number;
}

function stageAt(monday: number, key: number): Stage {
  const times = Object.entries(STAGES[key - 1]).map(([name, hours]) => [name, monday + hours * HOUR_MS]);
  return { number: weekNumber(monday) * STAGES.length + key, key, ...(Object.fromEntries(times) as Times) };
}

export const stagesAt = (now: number) =>
  STAGES.map((_, i) => {
    const stage = stageAt(startOfWeek(now), i + 1);
    return stage.endGameTime > now ? stage : stageAt(nextMonday(now), i + 1);
  });

/** It may already be running. */
export const nextStage = (now: number) =>
  stagesAt(now).reduce((one, other) => (one.endGameTime < other.endGameTime ? one : other));

export function statusOf({ startApplyTime, endApplyTime, startGameTime, endGameTime }: Times, now: number) {
  if (now < startApplyTime || now >= endGameTime) return CrossQualifyingStatus.End;
  if (now < endApplyTime) return CrossQualifyingStatus.Apply;
  return now < startGameTime ? CrossQualifyingStatus.ApplyEnd : CrossQualifyingStatus.Start;
}

export const isLastCall = ({ endGameTime }: Stage, now: number) => now >= endGameTime - LAST_CALL;

export const nextChange = (now: number) =>
  Math.min(
    ...stagesAt(now)
      .flatMap(({ number, key, ...times }) => Object.values(times))
      .filter((time) => time > now),
  );

/** The bots' scores depend on both values. */
export const stageProgress = ({ number, startGameTime, endGameTime }: Stage, now: number) => ({
  number,
  progress: clamp((now - startGameTime) / (endGameTime - startGameTime), 0, 1),
});
