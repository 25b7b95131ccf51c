/*
 * Spends what the player has gathered on summons, pets, the handbook, mounts and similar gear,
 * treasures and warrior spirits. Two factories, summoning and feeding, build the routines that
 * differ only in type, window or red dot; the others are written out in the table. Most runs
 * repeat a tap while a red dot is lit or a cost can be paid, and return to a known window after
 * it, because the next tap expects that window on top. The checks for spirits are shared between
 * isDue and run, so both agree on what is left to do.
 */
import { CopyType, ModelManager, type ModuleName, type RecordType, SummonType } from "#game";
import { SummonTimesNeed } from "../../../src/GamePackage/Game/Modules/Summon/summonKindsAndBatches";
import { MINUTE } from "../../driver/ClientDriver";
import { type Finger, HOME, isRed, PAGE } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { enterCopy } from "./fights";
import { canPay, hasRedDot, type Routine, type Routines, taskOf } from "./Routine";

function summoning(
  type: SummonType.Skill | SummonType.Pet | SummonType.GodEquip,
  module: ModuleName,
): Routine {
  // An empty des is required as well as a payable cost list for one summon.
  const hasTickets = () => {
    const { costList, des } = ModelManager.SummonModel.getCostList(type, SummonTimesNeed.One);
    return des === "" && canPay(costList);
  };
  const isMainTask = () => taskOf("SummonCount")?.p1 === type;
  const isRich = (finger: Finger) => finger.client.money("Diamond") > SPARE_DIAMONDS;
  return {
    module,
    serves: ["SummonCount"],
    every: MINUTE,
    // One reason is enough: tickets, a main task that asks for this type of summon, or more than
    // 1000 diamonds.
    isDue: (finger) => hasTickets() || isMainTask() || isRich(finger),
    async run(finger) {
      await finger.page(PAGE.shop);
      if (!finger.client.isSeen("SummonView")) await finger.enter("SummonMainView", "tabBar.0");
      await finger.tap("SummonView", `btn_type${type}`);
      // The first summon happens even without tickets, because the main task or spare diamonds may
      // be the reason for the run. Further ones depend on tickets alone, so diamonds pay for at
      // most one round per run.
      do {
        await finger.enter("SummonView", "btn_summon1");
        if (finger.client.isSeen("AlertView")) await finger.enter("AlertView", "yesBtn");
        await returnToWindow(finger, "SummonMainView");
      } while (hasTickets());
    },
  };
}

/** If the player has more, they are spent on summons. */
const SPARE_DIAMONDS = 1000;

type Kind = "Mount" | "HiddenWeapons" | "BackDecoration";

function feeding(kind: Kind, place: 1 | 2 | 3, serves: keyof typeof RecordType): Routine {
  // Mount's red dot is written in capitals, while the other kinds use their own name, as in
  // M_HiddenWeapons.
  const prefix = kind === "Mount" ? "M_MOUNT" : (`M_${kind}` as const);
  return {
    module: kind,
    serves: [serves],
    every: 2 * MINUTE,
    isDue: hasRedDot(prefix),
    async run(finger) {
      await finger.enter(HOME, `equipPanel.mainEquipBigItem${place}`);
      const page = `${kind}UpgradeView` as const;
      await finger.tapWhileRed<string, string>(page, "btn_use", () => returnToWindow(finger, `${kind}View`));
      await finger.tapWhileRed<string, string>(page, "btn_onkey", () =>
        returnToWindow(finger, `${kind}View`),
      );
      await finger.tapWhileRed<string, string>(page, "btn_upstar", () =>
        returnToWindow(finger, `${kind}View`),
      );
      // Infusion exists here for mounts only, and has a red dot of its own.
      if (kind === "Mount" && hasRedDot("M_MOUNT_tab2")()) {
        await finger.enter("MountView", "tabBar.1");
        await finger.tapWhileRed("MountInfusionView", "btn_onkey", () => returnToWindow(finger, "MountView"));
      }
      await unlockSeniors(finger, kind);
    },
  };
}

async function unlockSeniors(finger: Finger, kind: Kind) {
  // The seniors' tab is taken to be the last one, whatever the number of tabs.
  const tab = finger.find(`${kind}View`, "tabBar").getRows().at(-1);
  if (!isRed(tab)) return;
  const page = `${kind}SeniorView` as const;
  await finger.touch(() => tab, "the seniors' tab");
  await finger.wait();
  // The length is read again on each pass, so the loop follows the list if it changes after an
  // unlock.
  for (let place = 0; place < finger.find(page, "mountList").numItems; place++) {
    if (!isRed(finger.see<string, string>(page, `mountList.${place}`))) continue;
    await finger.tap<string, string>(page, `mountList.${place}`);
    await finger.tapWhileRed<string, string>(page, "btn_unlock", () => returnToWindow(finger, `${kind}View`));
  }
}

/** Returns the spirit's index in the window's list, or -1. */
function spiritToInlay() {
  const { WarriorSpiritModel: model } = ModelManager;
  const fits = (uid: string) => {
    const spirit = model.getCellData(uid);
    const pos = spirit && model.getUpEquipPos(spirit);
    // An empty slot counts as quality 0. The comparison is strict: against a worn spirit of
    // quality 4, another 4 doesn't fit but a 5 does. Without that, two equal spirits could be
    // swapped for ever by the loop in the spirits routine.
    return spirit && pos && spirit.quality > (model.getPosData(pos)?.quality ?? 0);
  };
  return model.getAllCellAndChoseUidList().findIndex(fits);
}

/** Returns the spirit's slot. */
function spiritToRaise() {
  const { WarriorSpiritModel: model } = ModelManager;
  const level = (pos: number) => model.getPosData(pos)?.lv ?? 0;
  // An empty slot has no id and therefore can't rise.
  const canRise = (pos: number) => {
    const { id, lv = 0 } = model.getPosData(pos) ?? {};
    return id && !model.isMaxLv(id, lv) && canPay(model.getLvCostList(id, lv));
  };
  // The lowest level comes first: of slots at levels 7, 3 and 5 that can rise, the one at 3 is
  // returned. The result is undefined if none can. Filtering makes a new array, so sorting doesn't
  // reorder the model's own list.
  return model
    .getOpenlist()
    .filter(canRise)
    .sort((a, b) => level(a) - level(b))[0];
}

/**
 * Copies the first configured cost and replaces its amount, leaving the configuration untouched.
 */
const lanternCost = (amount: number) => [
  { ...ModelManager.WarriorSpiritModel.getCostConfig().consume[0], amount },
];

export const companions: Routines = {
  skillSummons: summoning(SummonType.Skill, "Summon_Skill"),
  petSummons: summoning(SummonType.Pet, "Summon_Pet"),
  magicSummons: summoning(SummonType.GodEquip, "Summon_GodEquip"),

  pets: {
    module: "Pet",
    every: MINUTE,
    isDue: hasRedDot("M_Pet_equip", "M_PetStrengthAll"),
    async run(finger) {
      await finger.page(PAGE.pets);
      await finger.enter("PetMainPageView", "tabList1.0");
      await finger.tapWhileRed("PetMainView", "btn_strengthAll", () =>
        returnToWindow(finger, "PetMainPageView"),
      );
      await finger.enter("PetMainView", "btn_equipAll");
    },
  },

  handbook: {
    module: "Wiki",
    every: 3 * MINUTE,
    isDue: hasRedDot("M_WIKI"),
    async run(finger) {
      await finger.page(PAGE.pets);
      await finger.enter("PetMainPageView", "tabList1.1");
      for (const tab of [0, 1]) {
        await finger.enter("WikiView", `tabList.${tab}`);
        await finger.tapWhileRed("WikiView", "list.0.btn_upgrade");
      }
      // Resonance comes after the upgrades on both tabs, and is skipped unless its own red dot is
      // lit by then.
      if (!hasRedDot("M_WIKI_Resonance")()) return;
      await finger.enter("WikiView", "btn_resonance");
      await finger.enter("WikiResonanceView", "btn_do");
    },
  },

  mount: feeding("Mount", 1, "MountLevel"),
  hiddenWeapon: feeding("HiddenWeapons", 2, "HiddenWeaponsLevelCount"),
  backDecoration: feeding("BackDecoration", 3, "BackLevelCount"),

  treasures: {
    module: "Collection",
    serves: ["ColletionLevelCount"],
    every: 3 * MINUTE,
    isDue: hasRedDot("M_Collection"),
    async run(finger) {
      const back = () => returnToWindow(finger, "CollectionView");
      await finger.enter(HOME, "equipPanel.equipTemp1");
      await finger.tapWhileRed("CollectionView", "win.btn_find", back);
      for (const kind of [1, 2, 3, 4, 5, 6] as const) {
        if (!isRed(finger.see("CollectionView", `win.cell${kind}`))) continue;
        await finger.enter("CollectionView", `win.cell${kind}`);
        for (const cell of finger.find("CollectionUpgradeView", "list").getRows()) {
          // Treasures that the player lacks can't be upgraded, so they aren't opened.
          if (cell.pageOf("state") === "missing") continue;
          await finger.touch(() => cell, "a treasure");
          if (isRed(finger.see("CollectionUpgradeView", "foot.btn_upgrade")))
            await finger.tap("CollectionUpgradeView", "foot.btn_upgrade");
          await returnToWindow(finger, "CollectionUpgradeView");
        }
        // The cells of the next kind are in the main window, so it must be on top again.
        await back();
      }
    },
  },

  wishes: {
    module: "WarriorSpiritLottery",
    serves: ["WarriorSpiritCount"],
    every: 5 * MINUTE,
    isDue: () => canPay(lanternCost(1)),
    async run(finger) {
      await enterCopy(finger, CopyType.WarriorSpirit);
      await finger.enter("WarriorSpiritCopyView", "btn_wish");
      // The cost is checked before every wish. If a wish costs one lantern, 23 of them go as two
      // tens and then three ones.
      while (canPay(lanternCost(1))) {
        await finger.enter("WarriorSpiritLotteryView", canPay(lanternCost(10)) ? "btn_ten" : "btn_one");
        await finger.wait(2);
        await returnToWindow(finger, "WarriorSpiritLotteryView");
      }
    },
  },

  spirits: {
    module: "WarriorSpirit",
    every: 5 * MINUTE,
    // Slots are numbered from 1, so a slot that is found is truthy.
    isDue: () => spiritToInlay() >= 0 || spiritToRaise(),
    async run(finger) {
      const back = () => returnToWindow(finger, "WarriorSpiritMainView");
      await finger.enter(HOME, "equipPanel.equipTemp2");
      // Ends because each inlaid spirit raises its slot's quality, until nothing in the list is
      // better. The index is worked out anew each time, as the list may shift.
      while (spiritToInlay() >= 0) {
        await finger.enter("WarriorSpiritSetView", `win.list_icon.${spiritToInlay()}`);
        await finger.enter("WarriorSpiritItemView", "win.actions.btn_up");
      }
      // The slot is chosen again after each level, which keeps the levels even: from 3 and 5, the
      // first slot rises twice before they tie. The cap of 20 stops a run whose taps have no
      // effect.
      for (let times = 0; times < 20 && spiritToRaise(); times++) {
        // Slot 3 is entry 2, because the list counts from 0.
        await finger.enter("WarriorSpiritSetView", `win.list_equip.${spiritToRaise() - 1}`);
        await finger.tap("WarriorSpiritItemView", "win.btn_lv");
        await back();
      }
    },
  },
};
