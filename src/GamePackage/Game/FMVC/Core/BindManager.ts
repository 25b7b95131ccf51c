import type { ValidHandlers } from "#core";
import type { UIComponent } from "#uikit";
import type { BindView } from "./BindView";

declare global {
  /** Widget classes. Each gets a method of `BindManager`: `TextInput` is bound by `BindManager.bindTextInput`. */
  interface Binders {}

  /** Methods of `BindManager` for widgets that are bound to a single picture, not to a component. */
  interface PictureBinders {}
}

/** Of one of the widget's designs, if it names any. */
type ComponentOf<Kind extends BindView> = UIComponent & NonNullable<Kind["view"]>;

type Shorthands = {
  readonly [Name in keyof Binders as `bind${Name}`]: (
    component: ComponentOf<Binders[Name]>,
    args?: Binders[Name]["_args"],
  ) => Binders[Name];
};

/** Attaches widget classes ("binders") to components. A component has at most one binder, which is reused. */
class Binding {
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

  static register(binders: Record<string, new () => BindView>) {
    for (const [name, Binder] of Object.entries(binders)) {
      const bind = (component: UIComponent, args?: unknown) => Binding.addBind(Binder, component, args);
      Object.assign(Binding, { [`bind${name}`]: bind });
    }
  }
}

export const BindManager = Binding as typeof Binding & Shorthands & PictureBinders;
