/*
 * Keeps controller classes apart from the instances made of them. `init` tries to build an
 * instance for each class that has none yet; `clear` drops the instances but keeps the classes, so
 * a later `init` can build them anew.
 */
import type { Controller } from "#core";
import { runSafely } from "#engine";

/** The game's controllers are created, and receive events, in this order. Others follow. */
const order = [
  "ActivityController",
  "GuideController",
  "PlayerController",
  "KeyboardController",
  "BagController",
  "MainUIController",
  "ChatController",
  "StoveController",
];

/** The game's own controllers live from its start until its restart, those of the login longer. */
export class ControllerManager {
  static readonly _controllers = new Map<string, Controller>();
  private static readonly classes = new Map<string, new () => Controller>();

  static addClasses(classes: Record<string, new () => Controller>) {
    for (const [name, Kind] of Object.entries(classes)) ControllerManager.classes.set(name, Kind);
  }

  static init() {
    const { classes, _controllers } = ControllerManager;
    // A set keeps the first insertion, so a listed name that also has a class comes up once, at
    // its listed place.
    for (const name of new Set([...order, ...classes.keys()])) {
      const Kind = classes.get(name);
      if (!Kind || _controllers.has(name)) continue;
      runSafely(`${name} could not be created`, () => {
        const controller = new Kind();
        controller.name = name;
        // Stored before `__init`, so a controller whose `__init` throws stays registered: `clear`
        // still reaches it, and a repeated `init` skips it.
        _controllers.set(name, controller);
        controller.__init();
      });
    }
  }

  static register(name: string, controller: Controller) {
    if (ControllerManager._controllers.has(name)) console.log(`${name} already existed!`);
    else ControllerManager._controllers.set(name, controller);
  }

  static clear() {
    for (const [name, controller] of ControllerManager._controllers)
      runSafely(`${name} could not be cleared`, () => controller.clear());
    ControllerManager._controllers.clear();
  }
}
