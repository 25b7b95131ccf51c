import { registerFeature } from "#game";
import { MainActivityBtn } from "./Doors/MainActivityBtn";
import { MainUIMutual } from "./Doors/MainUIMutual";
import { EquipMakeItem } from "./Furnace/EquipMakeItem";
import { MainUIAttrUpShow } from "./MainUIAttrUpShow";
import { MainUIAvatar } from "./MainUIAvatar";
import { MainUIBless } from "./MainUIBless";
import { MainUIBottom } from "./MainUIBottom";
import { MainUIChat } from "./MainUIChat";
import { MainUIController } from "./MainUIController";
import { MainUIView } from "./MainUIView";
import { MainUIMenuView, PlayerLeftBarView } from "./menus";
import { MainUIEquipPanel } from "./Shelf/MainUIEquipPanel";
import { MainUIMagicEquipPanel } from "./Shelf/MainUIMagicEquipPanel";
import { TitlePanelItem } from "./TitlePanelItem";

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
