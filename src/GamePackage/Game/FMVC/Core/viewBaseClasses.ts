import { type WithTypedDesign, withDesign } from "#core";
import type { DesignPath } from "#uikit";
import { BindView } from "./BindView";
import { MutiWindow } from "./MutiWindow";
import { Window } from "./Window";

// Base classes for screens and widgets. Each names its design once, and so gets typed children and pages:
// `class BagView extends windowOf("Bag/BagView")`.

export const windowOf = <A extends DesignPath>(address: A) => withDesign(Window, address);

export const tabbedWindowOf = <A extends DesignPath>(address: A) => withDesign(MutiWindow, address);

/** Base class for a page of a tabbed window. It fills the space that the window has for pages. */
export class TabPage extends Window {
  override _isFullScreen = false;
  override isAutoSizeToParent = true;
}

export const tabPageOf = <A extends DesignPath>(address: A) => withDesign<A, Window>(TabPage, address);

/** Base class of a widget for components of this design, or of several designs that share the children it uses. */
export const binderOf = <A extends DesignPath>(..._addresses: A[]) =>
  BindView as new () => BindView as new () => WithTypedDesign<A, BindView>;
