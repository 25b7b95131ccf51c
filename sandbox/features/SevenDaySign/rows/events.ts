import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** Ends after the player's seventh sign-in. */
export default [
  {
    name: "七日签到",
    module: "SevenDaySign",
    members: { SevenDaySign: {} },
    when: { ...ALWAYS, since: "SevenDaySign" },
  },
] satisfies TimedEvent[];
