/*
 * Traces the browser while `run` is running and works out the CPU time of each marked frame. The
 * events are narrowed to the thread that set the frame marks, ordered by that thread's CPU time
 * and walked once, so each moment gets the time since the one before.
 */
import type { CDPSession } from "playwright-core";
import { type FrameTime, MARKS } from "./pageProtocol";

/** `tts` is the thread's CPU time in microseconds. */
interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  tts?: number;
  args?: { data?: { message?: string } };
}

const TASK = "ThreadControllerImpl::RunTask";

/** Only of the frames whose end the page has marked with `MARKS.frameEnds`. */
export async function frameTimesOf(session: CDPSession, run: () => Promise<void>) {
  const events: TraceEvent[] = [];
  const collect = ({ value }: { value: object[] }) => void events.push(...(value as TraceEvent[]));
  session.on("Tracing.dataCollected", collect);
  await session.send("Tracing.start", {
    traceConfig: { includedCategories: ["toplevel", "devtools.timeline"], excludedCategories: ["*"] },
  });
  await run().finally(async () => {
    // Listens before the end is requested, so the event can't be missed. The last events arrive
    // before it, so `collect` has to stay until then.
    const complete = new Promise((resolve) => session.once("Tracing.tracingComplete", resolve));
    await session.send("Tracing.end");
    await complete;
    session.off("Tracing.dataCollected", collect);
  });
  return framesIn(events);
}

const markOf = ({ name, args }: TraceEvent) => (name === "TimeStamp" ? args?.data?.message : undefined);

function framesIn(events: TraceEvent[]) {
  // Without any such mark no event matches below, and the result is empty.
  const page = events.find((event) => markOf(event) === MARKS.frameBegins);
  const moments = events
    .filter(({ pid, tid }) => pid === page?.pid && tid === page.tid)
    .flatMap((event) =>
      event.tts !== undefined && (markOf(event) || event.name === TASK)
        ? [{ mark: markOf(event), at: event.tts }]
        : [],
    )
    .sort((a, b) => a.at - b.at);

  const frames: FrameTime[] = [];
  let [last, longestTask] = [moments[0]?.at ?? 0, 0];
  // A task is measured until the next one begins, because the callbacks of its promises run after its end.
  for (const { mark, at } of moments) {
    const spent = (at - last) / 1000;
    last = at;
    if (mark === MARKS.frameEnds) frames.push({ own: spent, longestTask });
    // With a task at 1000, `frameBegins` at 5000 and `frameEnds` at 9000, `longestTask` is 4 and
    // `own` is 4.
    const endsFrame = mark === MARKS.frameEnds || mark === MARKS.otherFrameEnds;
    longestTask = endsFrame ? 0 : Math.max(longestTask, spent);
  }
  return frames;
}
