/*
 * Lets tests run the client's download code against a content server in the same process, which
 * serves files from a temporary folder through a replaced host. The server's clock and the
 * engine's clock advance together in steps of a quarter of a second, so slow transfers and
 * timeouts pass in simulated time. Starting it changes the global host and fields of `AssetUtil`,
 * so a test has to call `close` at the end.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { blankSource, Clock, setImageDecoder } from "#engine";
import { type HttpRequest, host, setHost } from "#host";
import { Content } from "../../../sandbox/servers/content";
import { ManualClock } from "../../../sandbox/servers/ManualClock";
import { FaultInjector, type Faults } from "../../../sandbox/servers/networkFaults";
import { Output } from "../../../tools/content/Output";
import { readFileList } from "../../LoadingPackage/fileList";
import { AssetUtil } from "../Utils/AssetUtil";
import { ConfigManager } from "./ConfigManager";
import { ExtendManager } from "./ExtendManager";

const ADDRESS = "http://content/";
const SECOND_MS = 1000;

/** Connects the client to a content server with these files. */
export async function startContent(addFiles: (output: Output) => void, faults: Partial<Faults> = {}) {
  const folder = mkdtempSync(join(tmpdir(), "content-"));
  const clock = new ManualClock();
  let content!: Content;
  let names!: ReadonlyMap<string, string>;
  const faultInjector = new FaultInjector(clock, faults);
  /** Open requests that are answered only when the simulated time advances. */
  let sleeping = 0;

  async function simulateSlowTransfer(
    time: number,
    body: Uint8Array,
    onProgress?: HttpRequest["onProgress"],
  ) {
    // A transfer of 2500 ms waits 1000, 1000 and 500 ms and reports 0, 1000 and 2000 ms as passed,
    // with the matching share of the body. With a time of 0 there is neither a wait nor a report.
    for (let passed = 0; passed < time; passed += SECOND_MS) {
      await new Promise<void>((resolve) => clock.after(Math.min(SECOND_MS, time - passed), resolve));
      onProgress?.(passed, time, body.subarray(0, (body.length * passed) / time));
    }
  }

  async function respond({ address, timeout = Number.POSITIVE_INFINITY, onProgress }: HttpRequest) {
    const { slow } = faultInjector.active;
    const reply = content.answer(address.replace(ADDRESS, ""));
    sleeping++;
    // Waits no longer than the timeout: with `slow` at 5000 and a timeout of 3000, the request
    // fails after 3000 ms.
    await simulateSlowTransfer(Math.min(slow, timeout), reply.body, onProgress);
    sleeping--;
    if (slow > timeout) throw new DOMException("too slow", "TimeoutError");
    // The faults are read again after the wait, so one that was set meanwhile also hits requests
    // that are already under way. A server that is gone makes the request throw, whereas a failing
    // one still replies, with status 503.
    if (faultInjector.active.gone) throw new Error("the server is gone");
    if (faultInjector.fails()) return { status: 503, body: new Uint8Array() };
    return reply;
  }

  const requestedPaths: string[] = [];
  const open = new Map<string, number>();
  const openCount = () => [...open.values()].reduce((sum, one) => sum + one, 0);
  const seen = { atOnce: 0, twiceAtOnce: 0 };
  const before = host;
  const pathOf = (address: string) => [...names].find(([, name]) => address.includes(name))?.[0] ?? address;

  /** The old files stay, for clients with an older file list. */
  function update(addFiles: (output: Output) => void) {
    const output = new Output();
    addFiles(output);
    output.write(folder);
    content = new Content(folder);
    // The list goes through the client's own parser. `names` is replaced as well, so that `pathOf`
    // and `nameOf` know the files of the new version.
    const list = readFileList(content.fileList().join("\n"));
    AssetUtil.FileMd5Map = names = list.nameByPath;
    AssetUtil.parcels = list.parcelByName;
  }

  update(addFiles);
  ExtendManager.doExtend();
  AssetUtil.serverAddress = `${ADDRESS}GameAssets/`;
  // Tests tell the pictures apart by their width.
  setImageDecoder(async (bytes) => blankSource(bytes.length, 1));
  setHost({
    ...before,
    async request(request: HttpRequest) {
      const path = pathOf(request.address);
      requestedPaths.push(path);
      const count = (open.get(path) ?? 0) + 1;
      open.set(path, count);
      seen.atOnce = Math.max(seen.atOnce, openCount());
      // Counts requests for a path that still has another request open.
      seen.twiceAtOnce += count > 1 ? 1 : 0;
      try {
        return await respond(request);
      } finally {
        // Has to happen after failures too. Otherwise the count of open requests would stay above
        // `sleeping`, and `advance` would never leave its inner loop.
        open.set(path, open.get(path)! - 1);
      }
    },
  });

  /** Advances client and server. Downloads are completed, unless a fault delays them. */
  async function advance(seconds: number, isDone = () => false) {
    for (let time = 0; time < seconds && !isDone(); time += 0.25) {
      clock.advance(250);
      Clock.tick(0.25);
      // Each timeout lets pending promise callbacks run. This repeats until the requests still
      // open are all waiting for the clock, so requests that were started by a finished download
      // are completed in the same step.
      do await new Promise((resolve) => setTimeout(resolve));
      while (openCount() > sleeping);
    }
  }

  /** Advances only the client's clock, without waiting for downloads. */
  function skip(seconds: number) {
    for (let time = 0; time < seconds; time += 0.25) Clock.tick(0.25);
  }

  return {
    /** For some milliseconds, or until they are changed. */
    setFaults: (next: Partial<Faults>, milliseconds?: number) => faultInjector.set(next, milliseconds),
    update,
    advance,
    skip,
    async loadTables() {
      let isComplete = false;
      ConfigManager.initConfig(
        "config",
        () => {},
        () => (isComplete = true),
      );
      // Ends early once the tables are complete. After 30 simulated seconds it returns in any
      // case, without an error.
      await advance(30, () => isComplete);
    },
    /** On the content server. */
    nameOf: (path: string) => names.get(path.toLowerCase()) ?? "",
    requestedPaths,
    seen,
    close() {
      setHost(before);
      AssetUtil.FileMd5Map = AssetUtil.parcels = undefined;
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
