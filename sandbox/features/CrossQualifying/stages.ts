/** The calendar of the contest: two stages a week, each with a day to sign up for it. */
import {
  CrossQualifyingStatus,
  clamp,
  HOUR_MS,
  MINUTE_MS,
  nextMonday,
  startOfWeek,
  weekNumber,
} from "#rules";

/** Hours after Monday has begun: the second stage begins on Friday, and both last until midnight. */
const STAGES = [
  { startApplyTime: -23, endApplyTime: 1, startGameTime: 6, endGameTime: 72 },
  { startApplyTime: 73, endApplyTime: 97, startGameTime: 102, endGameTime: 168 },
];

/** So shortly before the end no fight begins. */
const LAST_CALL = 2 * MINUTE_MS;

type Times = Records["StageTimesRecord"];

/** One stage of one week, by a number that counts them all. */
export interface Stage extends Times {
  number: number;
  /** 1 or 2. */
  key: number;
}

function stageAt(monday: number, key: number): Stage {
  const times = Object.entries(STAGES[key - 1]).map(([name, hours]) => [name, monday + hours * HOUR_MS]);
  return { number: weekNumber(monday) * STAGES.length + key, key, ...(Object.fromEntries(times) as Times) };
}

/** The stages that aren't over, one of each kind, the first of the week first. */
export const stagesAt = (now: number) =>
  STAGES.map((_, i) => {
    const stage = stageAt(startOfWeek(now), i + 1);
    return stage.endGameTime > now ? stage : stageAt(nextMonday(now), i + 1);
  });

/** The next one to end. */
export const nextStage = (now: number) =>
  stagesAt(now).reduce((one, other) => (one.endGameTime < other.endGameTime ? one : other));

export function statusOf({ startApplyTime, endApplyTime, startGameTime, endGameTime }: Times, now: number) {
  if (now < startApplyTime || now >= endGameTime) return CrossQualifyingStatus.End;
  if (now < endApplyTime) return CrossQualifyingStatus.Apply;
  return now < startGameTime ? CrossQualifyingStatus.ApplyEnd : CrossQualifyingStatus.Start;
}

export const isLastCall = ({ endGameTime }: Stage, now: number) => now >= endGameTime - LAST_CALL;

/** When something about the stages will be different. */
export const nextChange = (now: number) =>
  Math.min(
    ...stagesAt(now)
      .flatMap(({ number, key, ...times }) => Object.values(times))
      .filter((time) => time > now),
  );

/** As the scores of a room go by it. */
export const termOf = ({ number, startGameTime, endGameTime }: Stage, now: number) => ({
  number,
  progress: clamp((now - startGameTime) / (endGameTime - startGameTime), 0, 1),
});
