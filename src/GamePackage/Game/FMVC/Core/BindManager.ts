import type { ValidHandlers } from "#core";
import type { UIComponent } from "#uikit";
import type { BindView } from "./BindView";

declare global {
  /**
   * Widget classes by the name with which `BindManager` has a method for them: `TextInput` for
   * `BindManager.bindTextInput`.
   */
  interface Binders {}

  /** Methods of `BindManager` for widgets that are bound to a single picture, not to a component. */
  interface PictureBinders {}
}

/** The component type to which a widget class can be bound: the one of its design, if it names one. */
type ComponentOf<Kind extends BindView> = UIComponent & NonNullable<Kind["view"]>;

type Shorthands = {
  readonly [Name in keyof Binders as `bind${Name}`]: (
    component: ComponentOf<Binders[Name]>,
    args?: Binders[Name]["_args"],
  ) => Binders[Name];
};

/** Attaches widget classes ("binders") to components. A component has at most one binder, which is reused. */
class Binding {
  /**
   * Returns the component's binder of this class. If there is none, creates one, which replaces a binder of another
   * class.
   */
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

  /** Adds a shorthand method to `BindManager` for each class, such as `bindItemCell`. */
  static register(binders: Record<string, new () => BindView>) {
    for (const [name, Binder] of Object.entries(binders)) {
      const bind = (component: UIComponent, args?: unknown) => Binding.addBind(Binder, component, args);
      Object.assign(Binding, { [`bind${name}`]: bind });
    }
  }
}

export const BindManager = Binding as typeof Binding & Shorthands & PictureBinders;
