/*
 * Decides what to do with whatever window lies on top, one step at a time. A window with a handler
 * gets its own answer, such as collecting a reward or choosing between two pieces; any other is
 * left through the best exit in reach. returnToWindow repeats such steps until the wanted window
 * is on top, and throws TapBlocked if that can't work. Handlers needn't finish the job, since
 * whatever they open is dealt with by the next step.
 */
import { ViewManager } from "#core";
import { ModelManager } from "#game";
import type { UIObject } from "#uikit";
import { FIGHT_TIMEOUT_SECONDS } from "../../src/GamePackage/Game/Modules/Battle/endFightForTests";
import { FightWindow } from "../../src/GamePackage/Game/Modules/Battle/FightWindow";
import { shownView, tapPointOf } from "../driver/visibleUi";
import { allIn, type Finger, pageButtons, TapBlocked, topWindow } from "./Finger";

/** Other windows are just closed, except fights. */
const windowHandlers: Partial<Record<string, (finger: Finger) => Promise<unknown>>> = {
  GuideNameView: (finger) => finger.enter("GuideNameView", "btn_ok"),
  OfflineHangView: (finger) => finger.enter("OfflineHangView", "win.btn_ok"),
  SevenDaySignView: (finger) => finger.enter("SevenDaySignView", "btn_sure"),
  MountCopySelectView: (finger) => finger.enter("MountCopySelectView", "item2"),

  /** Closing the team's window asks whether to leave the team. */
  async TeamReadyView(finger) {
    await finger.enter("TeamReadyView", "btn_close");
    if (finger.client.isSeen("AlertView")) await finger.enter("AlertView", "yesBtn");
  },

  ArenaDailyRewardView: (finger) => finger.enter("ArenaDailyRewardView", "btn_get"),
  ArenaRewardView: (finger) => finger.enter("ArenaRewardView", "btn_get"),

  // The window stays open if there are too few fragments.
  async BagExchangeView(finger) {
    await finger.enter("BagExchangeView", "btn_ok");
    if (topWindow() === "BagExchangeView") await leave(finger);
  },

  EquipComparisonView(finger) {
    const { ui } = ViewManager.getView("EquipComparisonView") || {};
    // Selling goes first if it is advised; otherwise the piece is put on, in the second place if
    // that button is shown.
    if (ui?.btnSell.pageOf("advised") === "yes") return finger.tap("EquipComparisonView", "btnSell");
    const isSecond = finger.see("EquipComparisonView", "btnReplace2");
    return finger.tap("EquipComparisonView", isSecond ? "btnReplace2" : "btnReplace");
  },

  MagicEquipComparisonView(finger) {
    const MAGIC = "MagicEquipComparisonView";
    const wear = finger.see(MAGIC, "btnReplace") ? "btnReplace" : "btnReplace2";
    const isAdvised = finger.find(MAGIC, wear).pageOf("advised") === "yes";
    // Magic equipment that the player doesn't wear is dismantled later, all at once.
    return isAdvised ? finger.enter(MAGIC, wear) : leave(finger);
  },

  /** If the window was opened from the fish handbook, it has neither of the two buttons. */
  FishInfoView(finger) {
    const buttons = ["win.btn_collect", "win.btn_sell"] as const;
    const button = buttons.find((one) => finger.see("FishInfoView", one));
    return button ? finger.tap("FishInfoView", button) : leave(finger);
  },

  EquipHasView(finger) {
    const { EquipModel } = ModelManager;
    // The first better piece is opened for comparison. The batch is sold only when none is better,
    // so nothing useful is lost with it.
    const better = EquipModel.getFirstBatch().findIndex((piece) => EquipModel.isBetter(piece));
    return finger.enter("EquipHasView", better < 0 ? "win.btn_Sell" : `win.list_equip.${better}`);
  },
};

export const confirmAlert = (finger: Finger, alert: string) =>
  finger.enter(alert, finger.see(alert, "okBtn") ? "okBtn" : "yesBtn");

/** By preference. */
const EXITS = [
  "noBtn",
  "closeButton",
  "btn_close",
  "btnClose",
  "btn_ok",
  "okBtn",
  "btn_cancel",
  "blackBg",
  "blackbg",
  "blackbgCloseTemp",
  "btn_back",
  "yesBtn",
];

/**
 * The order of names in EXITS decides, not the position in the window. The button of the page that
 * is currently chosen is the last resort. Exits for which tapPointOf gives a string can't be
 * tapped and are passed over.
 */
function exitOf(root: UIObject) {
  const parts = allIn(root);
  const chosenPage = pageButtons().filter((button) => button.pageOf("chooseCtrl") === "yes");
  const exits = [...EXITS.flatMap((exit) => parts.filter(({ name }) => name === exit)), ...chosenPage];
  return exits.find((exit) => typeof tapPointOf(exit) !== "string");
}

async function leave(finger: Finger) {
  const view = shownView(topWindow());
  // A fight has no exit here, so leave just waits and the fight goes on.
  const exit = view?.view && !(view instanceof FightWindow) ? exitOf(view.view) : undefined;
  if (exit) await finger.touch(() => exit, `the way out of ${topWindow()}`);
  // Waits even if no way out was found, so that a caller's loop gives the game time to change.
  await finger.wait();
}

/** One step towards the home screen. */
export const handleTopWindow = (finger: Finger) => (windowHandlers[topWindow()] ?? leave)(finger);

/**
 * Succeeds at once if the window is already on top after the first wait. Otherwise it gives up
 * when the window is no longer open beneath the others, when the guide's hand appears, or when the
 * time for a fight has run out. The limit is checked between steps, so a step in progress isn't
 * cut short.
 */
export async function returnToWindow(finger: Finger, name: string) {
  await finger.wait();
  for (const end = Date.now() + 1000 * FIGHT_TIMEOUT_SECONDS; topWindow() !== name; ) {
    if (!ViewManager.isOpenView(name) || finger.seesHand() || Date.now() > end)
      throw new TapBlocked(`the way back from ${topWindow()} to ${name}`);
    await handleTopWindow(finger);
  }
}
