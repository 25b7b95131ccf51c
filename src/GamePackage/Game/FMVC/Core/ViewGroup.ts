import { type View, ViewManager } from "#core";

type ViewClass = (new () => View) & Pick<typeof View, "design">;

/** Screens, and pages of tabbed windows, that features have registered. */
export class ViewGroup {
  private static readonly classes = new Map<string, ViewClass>();

  static addClasses(classes: Record<string, ViewClass>) {
    for (const [name, Kind] of Object.entries(classes)) ViewGroup.classes.set(name, Kind);
    ViewManager.register(classes);
  }

  /** Undefined for screens that are only registered in `ViewManager`, such as those of the login. */
  static getInfoByName(name: string) {
    if (ViewGroup.classes.has(name)) return { viewClass: name };
    console.log(`there is no view named ${name}`);
  }

  static names() {
    return [...ViewGroup.classes.keys()];
  }

  static getClass(name: string) {
    return ViewGroup.classes.get(name);
  }
}
