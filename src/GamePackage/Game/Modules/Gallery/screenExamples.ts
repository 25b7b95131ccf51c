/*
 * Turns each page of the widget gallery into a window of the running game. `windowFor` joins a
 * page's layout with the function that fills it, and the resulting classes are registered as
 * views. The examples at the end list the same names and need no preparation.
 */
import { registerFeature, windowOf } from "#game";
import type { Part } from "#uikit";
import { sheets } from "./widgetGalleryPages";

/** Shows a page in the running game, with real currencies, bags and item descriptions. */
function windowFor<Name extends keyof typeof sheets>(
  name: Name,
  fill: (sheet: Part<`Gallery/${Name}`>) => void,
) {
  // The base class is typed for the union of all pages, so the view is narrowed to the one page
  // before `fill` gets it.
  return class extends windowOf<`Gallery/${keyof typeof sheets}`>(`Gallery/${name}`) {
    /**
     * Growth alone keeps the usual currencies; the other pages show none.
     */
    override showMoneyType = name === "Growth" ? this._commonMoneyType : [];

    override _initUI() {
      fill(this.view as Part<`Gallery/${Name}`>);
    }
  };
}

const views = {
  GalleryCells: windowFor("Cells", sheets.Cells),
  GalleryGrowth: windowFor("Growth", sheets.Growth),
  GalleryCosts: windowFor("Costs", sheets.Costs),
  GalleryControls: windowFor("Controls", sheets.Controls),
  GalleryTasks: windowFor("Tasks", sheets.Tasks),
  GalleryFigures: windowFor("Figures", sheets.Figures),
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });

export default {
  GalleryCells: {},
  GalleryGrowth: {},
  GalleryCosts: {},
  GalleryControls: {},
  GalleryTasks: {},
  GalleryFigures: {},
} satisfies Examples;
