import { type View, ViewManager } from "#core";

type ViewClass = (new () => View) & Pick<typeof View, "design">;

/** The screens that open by name and can be pages of tabbed windows. */
export class ViewGroup {
  private static readonly classes = new Map<string, ViewClass>();

  static addClasses(classes: Record<string, ViewClass>) {
    for (const [name, Kind] of Object.entries(classes)) ViewGroup.classes.set(name, Kind);
    ViewManager.register(classes);
  }

  /** Nothing for screens of the login and the framework: those open by their class alone. */
  static getInfoByName(name: string) {
    if (ViewGroup.classes.has(name)) return { viewClass: name };
    console.log(`${name} is not among the game's screens`);
  }

  static names() {
    return [...ViewGroup.classes.keys()];
  }

  static getClass(name: string) {
    return ViewGroup.classes.get(name);
  }
}
