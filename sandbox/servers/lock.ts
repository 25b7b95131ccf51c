import { spawnSync } from "node:child_process";
import { mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { CannotStart } from "./CannotStart";

/** The locks of this process. One that an earlier process of the same number has left is not among them. */
const held = new Set<string>();

/** Keeps other sandboxes off a file until the answer is called, or this process is gone. */
export function lock(file: string) {
  const mark = resolve(`${file}.lock`);
  mkdirSync(dirname(mark), { recursive: true });
  if (!create(mark)) {
    const [pid, begun] = readFileSync(mark, "utf8").split(" ", 2);
    const holder = Number(pid);
    const isLeftOver = holder === process.pid ? !held.has(mark) : !isRunning(holder, begun);
    if (isLeftOver) rmSync(mark, { force: true });
    if (!isLeftOver || !create(mark))
      throw new CannotStart(
        `Another sandbox (process ${holder}) keeps its players in ${file}. Stop it, or set STATE_FILE. If none runs, delete ${mark}.`,
      );
  }
  held.add(mark);
  return () => {
    // One that stays costs nothing: the next start sees that its process is gone.
    try {
      if (held.delete(mark)) rmSync(mark, { force: true });
    } catch {}
  };
}

function create(mark: string) {
  try {
    writeFileSync(mark, `${process.pid} ${beginningOf(process.pid)}`, { flag: "wx" });
    return true;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === "EEXIST") return false;
    throw error;
  }
}

/** A process of that number may be another one by now. */
function isRunning(pid: number, begun = "") {
  const now = beginningOf(pid);
  if (begun && now) return begun === now;
  try {
    return pid > 0 && process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === "EPERM";
  }
}

/** Tells processes of one number apart, where the system tells when they began. */
function beginningOf(pid: number) {
  if (process.platform === "win32") return "";
  if (process.platform !== "linux") {
    const { stdout } = spawnSync("ps", ["-o", "lstart=", "-p", `${pid}`], { encoding: "utf8" });
    return stdout?.trim().replace(/\s+/g, "-") ?? "";
  }
  try {
    // Its name, in brackets, may hold spaces. The time since the machine's start is the twentieth entry after it.
    return readFileSync(`/proc/${pid}/stat`, "utf8").split(") ").at(-1)?.split(" ")[19] ?? "";
  } catch {
    return "";
  }
}
