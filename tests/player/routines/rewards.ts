/*
 * Collects what the game hands out: the finished main task, idle rewards, daily tasks, mail, the
 * wheel and the like. Each routine pairs a cheap check, often a red dot or a visible button, with
 * a run that starts on the home screen or in a window already in view. Where several rewards can
 * wait in one list, the loops tap the first row again and cap their repeats by the length counted
 * at the start.
 */
import { DynamicConfigData, ModelManager, TaskState } from "#game";
import { MINUTE, VIDEO_SECONDS } from "../../driver/ClientDriver";
import { type Finger, HOME, isRed } from "../Finger";
import { returnToWindow } from "../windowHandlers";
import { hasRedDot, type Routine, type Routines } from "./Routine";

const HOME_BUTTONS = {
  idle: "MainUIMutual.list_fixed.0",
  preview: "MainUIMutual.list_center.0",
  dailyTasks: "MainUIMutual.list_showMutual.0",
} as const;

/** Until the needle has stopped and the prize is shown. */
const WHEEL_SECONDS = 6;

async function openMenu(finger: Finger, row: number) {
  await finger.enter(HOME, "MainUIAvatar.btnleftbar");
  await finger.enter("PlayerLeftBarView", `list_menu.${row}`);
}

/**
 * Apart from its place in the list of routines, this is also called directly while red dots are
 * followed, whenever the home screen is on top.
 */
export const task: Routine = {
  every: 0,
  isDue: (finger) => ModelManager.MainTaskModel.isFinished && finger.see(HOME, "taskPanel"),
  run: (finger) => finger.enter(HOME, "taskPanel"),
};

export const rewards: Routines = {
  battleSpeed: {
    module: "SpeedPrivilege",
    serves: ["BattleSpeedUp"],
    every: MINUTE,
    isDue: () => ModelManager.SpeedPrivilegeModel.gifts.left > 0,
    async run(finger) {
      await finger.enter(HOME, "speedBtn");
      await finger.enter("SpeedPrivilegeView", "win.btn_free");
    },
  },

  flyingChest: {
    module: "FlyBox",
    every: MINUTE,
    isDue: (finger) => finger.see("FlyView", "way.box"),
    async run(finger) {
      await finger.wait(2);
      await finger.enter("FlyView", "way.box");
      await finger.enter("FlyBoxView", "btn_video");
      // Without the video window there is nothing to wait for or to close.
      if (!finger.client.isSeen("AdView")) return;
      await finger.wait(VIDEO_SECONDS);
      await finger.tap("AdView", "btn_close");
    },
  },

  idleReward: {
    module: "HangUp",
    serves: ["GetHangReward"],
    every: 10 * MINUTE,
    isDue: (finger) => finger.see(HOME, HOME_BUTTONS.idle),
    async run(finger) {
      await finger.enter(HOME, HOME_BUTTONS.idle);
      await finger.enter("HangUpView", "win.btn_ok");
    },
  },

  dailyTasks: {
    module: "DailyTask",
    serves: ["DailyTask"],
    every: 3 * MINUTE,
    isDue: hasRedDot("V_DAILY_TASK"),
    async run(finger) {
      const { DailyTaskModel: model } = ModelManager;
      await finger.enter(HOME, HOME_BUTTONS.dailyTasks);
      // Only the first task is examined, so this relies on ready tasks standing at the front. The
      // count of rows caps the taps: with 5 tasks there are at most 5, even if the first one stays
      // ready.
      for (
        let rows = model.tasks.length;
        rows > 0 && model.records.stateOf(model.tasks[0]) === TaskState.Ready;
        rows--
      ) {
        await finger.tap("DailyTaskView", "win.taskList.0.btn_get");
        await returnToWindow(finger, "DailyTaskView");
      }
      // One chest is opened per run; findIndex gives -1 if none is ready.
      const chest = model.chests.findIndex((one) => model.getActiveRewardState(one) === TaskState.Ready);
      if (chest >= 0) await finger.enter("DailyTaskView", `win.rewardlist.${chest}`);
    },
  },

  preview: {
    every: 3 * MINUTE,
    isDue: (finger) => isRed(finger.see(HOME, HOME_BUTTONS.preview)),
    async run(finger) {
      await finger.enter(HOME, HOME_BUTTONS.preview);
      await finger.enter("FuncPreviewView", "funcList.0.btn_collect");
    },
  },

  mail: {
    module: "Mail",
    every: 10 * MINUTE,
    isDue: hasRedDot("V_MAIL_REWARD"),
    async run(finger) {
      await openMenu(finger, 1);
      await finger.enter("EmailView", "emailWin.btnJustGet");
    },
  },

  wheel: {
    module: "OnlineTurntable",
    every: 5 * MINUTE,
    isDue: hasRedDot("V_ACTIVITY_43"),
    async run(finger) {
      const { Leftbar_OnlineTurntable: title } = DynamicConfigData.Desc;
      await finger.enter(HOME, "MainUIAvatar.btnleftbar");
      const rows = finger.find("PlayerLeftBarView", "list_menu").getRows();
      // The row is found by its title, not by a fixed index as in openMenu.
      await finger.touch(() => rows.find(({ text }) => text === title), "the lucky wheel");
      await finger.wait(1);
      // Any spin that isn't free is declined here, so the routine spends nothing on the wheel.
      if (finger.find("ActivityLuckyPlateView", "btn_lottery").pageOf("btnStateCtrl") !== "free") return;
      await finger.tap("ActivityLuckyPlateView", "btn_lottery");
      await finger.wait(WHEEL_SECONDS);
    },
  },

  friends: {
    module: "friend",
    every: 10 * MINUTE,
    isDue: hasRedDot("M_friend"),
    async run(finger) {
      await openMenu(finger, 2);
      const applicants = () => finger.find("FriendApplyView", "list_info").numItems;
      if (hasRedDot("M_friend_isApplay")()) {
        await finger.tap("FriendMainView", "tabBar.2");
        await finger.wait();
        // The number of applicants is read once. Three applicants mean three taps on row 0, which
        // relies on an accepted one leaving the list.
        for (let left = applicants(); left > 0; left--) {
          await finger.tap("FriendApplyView", "list_info.0.btn_add_friend");
          await finger.wait();
        }
      }
      // Chosen even if there were no applicants, so that the last tap starts from the same tab
      // either way.
      await finger.tap("FriendMainView", "tabBar.0");
      await finger.wait();
      await finger.tap("FriendMainView", "btn_refreshOrGet");
    },
  },
};
