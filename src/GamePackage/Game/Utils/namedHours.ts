/** "周一6:00", "12:30", "每天9点", "至22点"; not "获得1点", nor the duration "00:12:30". */
const NUMBER = /(周[一二三四五六日]|[^\d:]|^)(\d{1,2})(:\d\d(?![\d:])|点)/g;
const NAMES_HOUR = /^周|[天日上至]$|^$/;
const WEEKDAYS = "一二三四五六日";
const DAY = 24 * 60;

/** A text whose hours are told by a clock that is so many minutes ahead, with the weekdays that they have there. */
export function shiftHours(text: string, ahead: number) {
  return text.replace(NUMBER, (said, before: string, hours: string, rest: string) => {
    const isWord = rest === "点";
    if (isWord && !NAMES_HOUR.test(before)) return said;
    const time = 60 * Number(hours) + (isWord ? 0 : Number(rest.slice(1))) + ahead;
    const [days, inDay] = [Math.floor(time / DAY), (time + DAY) % DAY];
    const [hour, minute] = [Math.floor(inDay / 60), inDay % 60];
    const clock = isWord && minute === 0 ? `${hour}点` : `${hour}:${String(minute).padStart(2, "0")}`;
    const weekday = WEEKDAYS.indexOf(before.charAt(1));
    return (before.length < 2 ? before : `周${WEEKDAYS[(weekday + days + 7) % 7]}`) + clock;
  });
}

export const namesHour = (text: string) => shiftHours(text, 60) !== text;
