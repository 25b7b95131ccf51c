import type { ValidHandlers } from "#core";
import type { UIComponent } from "#uikit";
import type { BindView } from "./BindView";

declare global {
  /** Widgets by the name of their shorthand: `TextInput` is bound by `BindManager.bindTextInput`. */
  interface Binders {}

  /** The shorthands of widgets that are a single picture, not a component. */
  interface PictureBinders {}
}

/** What a binder can be bound to: a component of its design, if it names one. */
type ComponentOf<Kind extends BindView> = UIComponent & NonNullable<Kind["view"]>;

type Shorthands = {
  readonly [Name in keyof Binders as `bind${Name}`]: (
    component: ComponentOf<Binders[Name]>,
    args?: Binders[Name]["_args"],
  ) => Binders[Name];
};

/** Gives components their behaviour. A component has one binder at most, which stays with it. */
class Binding {
  /** The component's binder of this class, or a new one in place of another class's. */
  static addBind<Kind extends BindView>(
    Binder: (new () => Kind) & ValidHandlers<NoInfer<Kind>>,
    component: ComponentOf<NoInfer<Kind>>,
    args?: NoInfer<Kind>["_args"],
  ): Kind {
    if (component.bindObj && !(component.bindObj instanceof Binder)) {
      component.bindObj.__onExit();
      component.bindObj = undefined;
    }
    const binder: Kind = (component.bindObj ??= new Binder());
    binder.initObj(component, args);
    return binder;
  }

  /** Adds a shorthand for each class. */
  static register(binders: Record<string, new () => BindView>) {
    for (const [name, Binder] of Object.entries(binders)) {
      const bind = (component: UIComponent, args?: unknown) => Binding.addBind(Binder, component, args);
      Object.assign(Binding, { [`bind${name}`]: bind });
    }
  }
}

export const BindManager = Binding as typeof Binding & Shorthands & PictureBinders;
