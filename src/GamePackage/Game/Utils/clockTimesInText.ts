/** Such as "周一6:00", "12:30", "每天9点", "至22点"; but not the duration "00:12:30". */
const CLOCK_TIME = /(周[一二三四五六日]|[^\d:]|^)(\d{1,2})(:\d\d(?![\d:])|点)/g;
/** May precede a clock time such as "9点". After any other text, "点" means points, as in "获得1点". */
const BEFORE_WORD = /^周.|^[天日上至]?$/;
const WEEKDAYS = "一二三四五六日";
const DAY_MINUTES = 24 * 60;

/** `ahead` is in minutes. Also adjusts the weekdays. */
export function shiftClockTimes(text: string, ahead: number) {
  return text.replace(CLOCK_TIME, (match, before: string, hours: string, rest: string) => {
    const isWord = rest === "点";
    if (isWord && !BEFORE_WORD.test(before)) return match;
    const time = 60 * Number(hours) + (isWord ? 0 : Number(rest.slice(1))) + ahead;
    const inDay = (time + DAY_MINUTES) % DAY_MINUTES;
    const [hour, minute] = [Math.floor(inDay / 60), inDay % 60];
    const clock = isWord && minute === 0 ? `${hour}点` : `${hour}:${String(minute).padStart(2, "0")}`;
    return weekdayAfter(before, Math.floor(time / DAY_MINUTES)) + clock;
  });
}

function weekdayAfter(word: string, days: number) {
  if (word.length < 2) return word;
  return `周${WEEKDAYS[(WEEKDAYS.indexOf(word[1]) + days + 7) % 7]}`;
}

export const containsClockTime = (text: string) => shiftClockTimes(text, 60) !== text;
