/*
 * Turns a guide's progress into short on-screen messages for test mode. Each line is built from
 * the record's position, its target and the kind of event, and is shown once per instance.
 */
import { DynamicConfigData, RollTips } from "#game";
import type { GuideRecord } from "./guideTableTypes";

const TEXTS = {
  searching: "descAuto128",
  found: "descAuto130",
  guided: "descAuto131",
  timedOut: "descAuto132",
  vanished: "descAuto133",
  faulty: "descAuto134",
} as const;

export type GuideLogKind = keyof typeof TEXTS;

const SHOWN_FOR = 6;
/** Seconds. */
const SEARCH_LINE_EVERY = 5;

/** Shows designers in test mode what the guide is doing. */
export class GuideDebugToasts {
  private readonly testArr = new Set<string>();

  write(position: string, { desc, view, node }: GuideRecord, kind: GuideLogKind, elapsed: number) {
    const { Desc } = DynamicConfigData;
    // Search time is rounded down, 13 seconds to 10, so that repeated calls build the same line
    // and a new one appears only every five seconds.
    const times: Partial<Record<GuideLogKind, number>> = {
      searching: elapsed - (elapsed % SEARCH_LINE_EVERY),
      found: elapsed,
    };
    const time = kind in times ? Desc.descAuto129 + times[kind] : "";
    const line = `[${position}]${Desc[TEXTS[kind]]}${desc ?? ""})[/color]${view}->${node}${time}`;
    if (this.testArr.has(line)) return;
    this.testArr.add(line);
    RollTips.show(line, SHOWN_FOR);
  }
}
