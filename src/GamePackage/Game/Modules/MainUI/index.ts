/*
 * Makes the home screen known to the game by handing its controller, windows and binders to
 * `registerFeature`. This happens on import, and the module exports nothing. The one object
 * `views` serves both the registration and the global `Views` type, so the two can't drift apart.
 */
import { registerFeature } from "#game";
import { MainUIEquipPanel } from "./EquipmentPanels/MainUIEquipPanel";
import { MainUIMagicEquipPanel } from "./EquipmentPanels/MainUIMagicEquipPanel";
import { EquipMakeItem } from "./Furnace/EquipMakeItem";
import { MainActivityBtn } from "./HomeButtons/MainActivityBtn";
import { MainUIMutual } from "./HomeButtons/MainUIMutual";
import { MainUIAttrUpShow } from "./MainUIAttrUpShow";
import { MainUIAvatar } from "./MainUIAvatar";
import { MainUIBless } from "./MainUIBless";
import { MainUIBottom } from "./MainUIBottom";
import { MainUIChat } from "./MainUIChat";
import { MainUIController } from "./MainUIController";
import { MainUIView } from "./MainUIView";
import { MainUIMenuView, PlayerLeftBarView } from "./menus";
import { TitlePanelItem } from "./TitlePanelItem";

/**
 * The shorthand keys are the registered names, so renaming a class here also changes the name
 * under which its window is known.
 */
const views = { MainUIView, MainUIMenuView, PlayerLeftBarView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  controllers: { MainUIController },
  views,
  binders: {
    EquipMakeItem,
    MainUIEquipPanel,
    MainUIMagicEquipPanel,
    MainUIAvatar,
    MainUIAttrUpShow,
    MainUIBless,
    MainUIBottom,
    MainUIChat,
    MainUIMutual,
    MainActivityBtn,
    TitlePanelItem,
  },
});
