import { type ChildProcess, spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { basename } from "node:path";

/** Milliseconds between two looks. */
const PAUSE = 500;
const SHELL = /^-?(ba|da|a|z|k)?sh$/;

/**
 * Calls back when npm has been ended: it tells only the shell between it and this process, which goes without a word, or
 * stays if npm had no time to tell it. Whoever was started in another way may outlive whoever did it.
 */
export function onParentExit(stop: () => void) {
  if (!process.env.npm_lifecycle_event) return;
  const { ppid } = process;
  const above = [ppid, ...behindShell(ppid)];
  const timer = setInterval(() => {
    if (process.ppid === ppid && above.every(isRunning)) return;
    clearInterval(timer);
    stop();
  }, PAUSE).unref();
}

const children = new Set<ChildProcess>();
const endChildren = () => {
  for (const child of children) child.kill();
};

/** Ends a child with this process, which may be told to end while the child works. */
export function killOnExit(child: ChildProcess) {
  if (children.size === 0) process.once("exit", endChildren);
  children.add(child);
  child.once("exit", () => {
    children.delete(child);
    if (children.size === 0) process.off("exit", endChildren);
  });
}

/** As the signal does where nobody listens for it. An orderly end waits for all that is being loaded, which takes seconds. */
export function exitBySignal(signal: NodeJS.Signals) {
  endChildren();
  process.removeAllListeners(signal);
  process.kill(process.pid, signal);
}

/** Who has started this shell; nobody if it is none, or where that can't be told. */
function behindShell(pid: number) {
  const [, parent, name] = /^\s*(\d+) (.+)/.exec(aboutProcess(pid)) ?? [];
  return name && SHELL.test(basename(name.trim())) ? [Number(parent)] : [];
}

/** The number of its parent, and its own name. */
function aboutProcess(pid: number) {
  if (process.platform === "win32") return "";
  // A small system may lack "ps".
  if (process.platform === "linux")
    try {
      return readFileSync(`/proc/${pid}/stat`, "utf8").replace(/^\d+ \((.*)\) \S (\d+).*/s, "$2 $1");
    } catch {
      return "";
    }
  return spawnSync("ps", ["-o", "ppid=,comm=", "-p", `${pid}`], { encoding: "utf8" }).stdout ?? "";
}

/** Where the parent's number stays when it has gone, as on Windows. */
function isRunning(pid: number) {
  try {
    return process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code !== "ESRCH";
  }
}
