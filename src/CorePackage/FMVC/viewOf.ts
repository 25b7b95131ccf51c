import { type Designed, type DesignPath, type Part, splitDesignPath } from "#uikit";
import { View } from "./View";

/** Something that shows a design: its children, pages and movements are known to the compiler. */
export type WithTypedDesign<A extends DesignPath, Base> = Designed<A> & { view: Part<A> } & Base;

/** A base class of screens that builds the design at this address. */
export function withDesign<A extends DesignPath, Base extends View>(Base: new () => Base, address: A) {
  const { packageName, componentName } = splitDesignPath(address);
  class DesignedView extends (Base as new () => View) {
    static design = address;
    override _packName = packageName;
    override _compName = componentName;
  }
  return DesignedView as unknown as new () => WithTypedDesign<A, Base>;
}

/** `class LoginView extends viewOf("Login/LoginView")`: a screen without a window's furniture. */
export const viewOf = <A extends DesignPath>(address: A) => withDesign(View, address);
