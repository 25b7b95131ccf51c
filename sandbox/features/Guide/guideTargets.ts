import { at, HOME, onPage } from "./guideBuilders";

/** Where the training panel covers it. A guide that points there closes the panel first. */
const belowSheet = (node: string) =>
  at(HOME, node, { func: "doEvent#MainUIView_closeOpenPanel", funcType: "2" });

export const FURNACE = { ...belowSheet("equipMakeItem/equipMakeBtn"), pointNode: "0.54,0.42" };
export const FURNACE_LEVEL = belowSheet("equipMakeItem/equipMakeLevelBtn");
export const AUTO_REFINING = belowSheet("equipMakeItem/btnAutoStove");
export const TASK_BAR = at(HOME, "taskPanel", { pointNode: "0.78,0.75" });
export const TRAINING = at(HOME, "btn_train");
export const TREASURES = belowSheet("equipPanel/equipTemp1");
export const WEAPON = belowSheet("equipPanel/equip1");
export const MOUNT = belowSheet("equipPanel/mainEquipBigItem1");
export const GRADE = at(HOME, "titlePanel", { pointNode: "0.9,0.85" });
export const CHAPTER = at(HOME, "MainUIChapter/com_title");
/** Only visible after a lost boss fight. */
export const BOSS = at(HOME, "MainUIChapter/com_title/btn_boss");

export const summonPage = (node: string) => onPage("SummonMainView", "SummonView", node);
export const closeButtonOf = (view: string) => at(view, "frame/closeButton", { pointNode: "0.5,0.5" });

/** Positions in the home screen's bottom bar. */
export const PAGE = { hero: 1, pets: 2, copies: 3, territory: 4, shop: 6 };
