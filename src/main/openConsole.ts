/**
 * Mirrors `console.log` and `console.error` into a panel on the page. `openConsole` swaps both
 * functions for versions that call the original and then append a line made by `textOf`; the close
 * button puts the originals back.
 */
const STYLE = `position: fixed; inset: 0; margin: 0; padding: 16px; overflow: auto; user-select: text;
  font: 12px/1.5 monospace; white-space: pre-wrap; color: #fff3d9; background: #15212bf2`;
const CLOSE_STYLE = "position: sticky; top: 0; float: right; padding: 12px 20px";

/** Shows console output on the page, for devices without developer tools. */
export function openConsole(whenOpen: () => void) {
  const { log, error } = console;
  const panel = document.createElement("pre");
  const close = document.createElement("button");
  panel.style.cssText = STYLE;
  close.style.cssText = CLOSE_STYLE;
  close.textContent = "✕";
  close.onclick = () => {
    Object.assign(console, { log, error });
    panel.remove();
  };
  panel.append(close);
  document.body.append(panel);
  for (const [name, write] of Object.entries({ log, error })) {
    const show = (...what: unknown[]) => {
      write(...what);
      panel.append(`${what.map(textOf).join(" ")}\n`);
    };
    Object.assign(console, { [name]: show });
  }
  // Runs after the swap, so whatever the callback logs is already visible in the panel.
  whenOpen();
}

function textOf(value: unknown) {
  // As JSON, an error would usually be just "{}", because its message and stack aren't enumerable.
  if (value instanceof Error) return value.stack ?? value.message;
  if (typeof value !== "object") return String(value);
  try {
    return JSON.stringify(value);
  } catch {
    // `JSON.stringify` throws on circular objects, and logging must not fail because of them.
    return String(value);
  }
}
