import { type ChildProcess, spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { basename } from "node:path";

/** Milliseconds. */
const CHECK_INTERVAL = 500;
const SHELL = /^-?(ba|da|a|z|k)?sh$/;

/**
 * When npm ends, this process may get no signal: npm signals only the shell between itself and this process, and nobody
 * if npm is killed.
 */
export function onParentExit(stop: () => void) {
  if (!process.env.npm_lifecycle_event) return;
  const { ppid } = process;
  const ancestors = [ppid, ...parentOfShell(ppid)];
  const timer = setInterval(() => {
    if (process.ppid === ppid && ancestors.every(isRunning)) return;
    clearInterval(timer);
    stop();
  }, CHECK_INTERVAL).unref();
}

const children = new Set<ChildProcess>();
const endChildren = () => {
  for (const child of children) child.kill();
};

export function killOnExit(child: ChildProcess) {
  if (children.size === 0) process.once("exit", endChildren);
  children.add(child);
  child.once("exit", () => {
    children.delete(child);
    if (children.size === 0) process.off("exit", endChildren);
  });
}

/** A normal exit would wait for modules that are still loading, which takes seconds. */
export function exitBySignal(signal: NodeJS.Signals) {
  endChildren();
  process.removeAllListeners(signal);
  process.kill(process.pid, signal);
}

function parentOfShell(pid: number) {
  const [, parent, name] = /^\s*(\d+) (.+)/.exec(aboutProcess(pid)) ?? [];
  return name && SHELL.test(basename(name.trim())) ? [Number(parent)] : [];
}

/** The id of the parent process, then the name. */
function aboutProcess(pid: number) {
  if (process.platform === "win32") return "";
  // Small systems may not have the program "ps".
  if (process.platform === "linux")
    try {
      return readFileSync(`/proc/${pid}/stat`, "utf8").replace(/^\d+ \((.*)\) \S (\d+).*/s, "$2 $1");
    } catch {
      return "";
    }
  return spawnSync("ps", ["-o", "ppid=,comm=", "-p", `${pid}`], { encoding: "utf8" }).stdout ?? "";
}

/**
 * For the parent process this is only needed on Windows, where a process keeps its parent's id after the parent has
 * ended.
 */
function isRunning(pid: number) {
  try {
    return process.kill(pid, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code !== "ESRCH";
  }
}
