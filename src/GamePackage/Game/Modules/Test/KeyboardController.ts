/*
 * Turns key presses reported by the host into actions for testers, such as opening a tool, going
 * back or changing the game's speed. The controller listens from `init` to `clear`, compares each
 * press with a fixed table and runs whatever matches. The helpers keep no state of their own but
 * change shared settings, such as the clock's speed and the switch for the message log.
 */
import { Controller, Dispatcher, TestManager, ViewManager } from "#core";
import { Clock } from "#engine";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import { host, type KeyPress } from "#host";
import { FlowManager } from "#login";
import { AppConfig } from "../../../../main/AppConfig";
import { globals } from "../../../../main/globals";
import { viewOpener } from "./openView";

interface Shortcut extends Partial<KeyPress> {
  key: string;
  run(): void;
}

/** If `alt` or `ctrl` is missing, that key doesn't matter. A key press may trigger several shortcuts. */
const shortcuts: Shortcut[] = [
  { key: "F1", run: viewOpener("CardTestView") },
  { key: "F2", alt: true, run: toggleMessageLog },
  { key: "F2", alt: false, run: viewOpener("GMView") },
  { key: "Backspace", run: () => ViewManager.closeLastView() },
  { key: "Escape", run: () => ViewManager.closeLastView() },
  { key: "F3", run: viewOpener("SpeedPrivilegeView") },
  { key: "F5", alt: true, run: viewOpener("GameHelpTestView") },
  { key: "F7", run: () => changeSpeed(-1) },
  { key: "F8", run: () => changeSpeed(1) },
  {
    key: "p",
    alt: true,
    ctrl: true,
    run: () => console.log("ViewManager.isInMainUIView()", ViewManager.isInMainUIView()),
  },
  { key: "p", run: () => TestManager.sortList() },
  { key: "F6", alt: true, run: () => Dispatcher.dispatchEvent("battle_hideUI") },
  { key: "F6", alt: false, run: () => FlowManager.backToLogin() },
  { key: "F9", run: () => ModuleUtil.openModule(ModuleId.Privilege_Forever) },
  { key: "t", run: viewOpener("WorldMapView") },
  { key: "q", run: () => Dispatcher.dispatchEvent("Close_Top_View") },
  { key: "g", run: logGuideState },
];

export class KeyboardController extends Controller {
  private stopListening?: () => void;

  override init() {
    if (globals.__IS_RELEASE__) return;
    // A host without `onKey` is allowed: then nothing is registered and `stopListening` stays
    // undefined.
    this.stopListening = host.onKey?.((press) => {
      const chosen = shortcuts.filter((shortcut) => isFor(shortcut, press));
      for (const { run } of chosen) run();
      // Tells the host whether the key was used.
      return chosen.length > 0;
    });
  }

  override clear() {
    super.clear();
    // If the old listener stayed, the next `init` would add a second one and each press would run
    // its shortcuts twice.
    this.stopListening?.();
  }
}

/**
 * A missing `alt` or `ctrl` is replaced by the state in the press itself and so always fits.
 * Alt+Ctrl+P therefore runs both entries for "p", while F2 alone runs just the one with `alt:
 * false`. Case is ignored, so "P" typed with Shift counts too.
 */
const isFor = ({ key, alt, ctrl }: Shortcut, press: KeyPress) =>
  key.toLowerCase() === press.key.toLowerCase() &&
  (alt ?? press.alt) === press.alt &&
  (ctrl ?? press.ctrl) === press.ctrl;

function toggleMessageLog() {
  const { Keyboard_desc1, Keyboard_desc2 } = DynamicConfigData.Desc;
  AppConfig.printMsg = !AppConfig.printMsg;
  console.log(AppConfig.printMsg ? Keyboard_desc1 : Keyboard_desc2);
}

/** The game can't run slower than normal. */
function changeSpeed(direction: 1 | -1) {
  // Steps are 0.1 up to normal speed and 1 above it: from 1 the speed goes to 1.1, then 2.1, and
  // back down to 1.1.
  Clock.timeScale += direction * (Clock.timeScale <= 1 ? 0.1 : 1);
  // The speed is read back from the clock, so the toast shows the value after its lower limit was
  // applied. Rounding hides floating-point remainders.
  RollTips.show(`倍速x${Number(Clock.timeScale.toFixed(1))}`);
}

function logGuideState() {
  // `getView` gives false for a window that isn't there, so nothing is logged outside a guide.
  if (!ViewManager.getView("GuideView")) return;
  const { guideName, index, curData } = ModelManager.GuideModel;
  console.log(`引导正在进行中 :${guideName} 步骤:${index}`);
  console.log(curData);
}
