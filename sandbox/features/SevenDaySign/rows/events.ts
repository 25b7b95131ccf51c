import { ALWAYS, type TimedEvent } from "../../Activity/event";

/** It ends with the seventh sign-in, on whatever day that falls. */
export default [
  {
    name: "七日签到",
    module: "SevenDaySign",
    members: { SevenDaySign: {} },
    when: { ...ALWAYS, since: "SevenDaySign" },
  },
] satisfies TimedEvent[];
