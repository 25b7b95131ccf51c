/*
 * Makes base classes for screens from a design address, which is split once into the package and
 * component names that each instance carries, while the return type adds the design's typed parts.
 */
import { type Designed, type DesignPath, type Part, splitDesignPath } from "#uikit";
import { View } from "./View";

export type WithTypedDesign<A extends DesignPath, Base> = Designed<A> & { view: Part<A> } & Base;

export function withDesign<A extends DesignPath, Base extends View>(Base: new () => Base, address: A) {
  const { packageName, componentName } = splitDesignPath(address);
  // TypeScript can't extend a constructor that returns a bare type parameter, hence the cast.
  class DesignedView extends (Base as new () => View) {
    static design = address;
    override _packName = packageName;
    override _compName = componentName;
  }
  return DesignedView as unknown as new () => WithTypedDesign<A, Base>;
}

/**
 * For the login's screens, and the game's without a window frame: `class LoginView extends viewOf("Login/LoginView")`.
 */
export const viewOf = <A extends DesignPath>(address: A) => withDesign(View, address);
