/** A duration taken apart, each part a whole number. */
export function splitDuration(seconds: number) {
  const whole = Math.max(Math.floor(Number(seconds) || 0), 0);
  return {
    day: Math.floor(whole / 86400),
    hour: Math.floor(whole / 3600) % 24,
    min: Math.floor(whole / 60) % 60,
    sec: whole % 60,
    /** Hours with those of the days. */
    totalHours: Math.floor(whole / 3600),
  };
}

/** "01:02:05": each part with at least two digits. */
export function clockText(...parts: number[]) {
  return parts.map((part) => String(part).padStart(2, "0")).join(":");
}
