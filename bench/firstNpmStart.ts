import { availableParallelism, loadavg } from "node:os";
import { launchBrowser } from "../tools/launchBrowser";
import { startAfresh } from "../tools/startAfresh";
import type { Report } from "./timing";

/** Of the process that becomes the server, not of those that build the game. User and system time in microseconds. */
const PRINT_CPU_TIME = `data:text/javascript,process.on("exit", () => console.log("usage", ...Object.values(process.cpuUsage())))`;

/** `npm start` without any earlier build, until it prints the game's address, and until the login screen is open. */
export default async function (report: Report) {
  const load = `load ${loadavg()[0].toFixed(0)} on ${availableParallelism()} cores`;
  const browser = await launchBrowser();
  const page = await browser.newPage();
  const start = performance.now();
  const secondsSinceStart = () => (performance.now() - start) / 1000;
  try {
    const output = await startAfresh(
      async (address) => {
        report("first start, seconds", secondsSinceStart(), 20, load);
        await page.goto(address);
        await page.waitForFunction(() => (globalThis as any).ViewManager?.getView("LoginView")?.inited);
        report("login screen open, seconds", secondsSinceStart(), 30);
      },
      ["--import", PRINT_CPU_TIME],
    );
    const [, user, system] = [...output.matchAll(/^usage (\d+) (\d+)/gm)].at(-1) ?? [];
    report("CPU time of its main process, seconds", (Number(user) + Number(system)) / 1e6);
  } finally {
    await browser.close();
  }
}
