/*
 * Checks how SettingModel turns the stored text into volumes, frame rate and power saving. The
 * first test writes a text and runs init again on the same client; the second saves through the
 * model and enters with another account.
 */
import { expect, test } from "vitest";
import { FileCacheManager, SoundManager, SpineObj, ViewManager } from "#core";
import { ModelManager, RedUpdateManager } from "#game";
import { playing } from "../../../../../tests/client";
import { stage } from "../../../../main/stage";
import { SoundKind } from "./SettingModel";

const client = playing("fresh");

/**
 * Reads the managers and the stage instead of the model's data, so a value that is read but never
 * applied is noticed.
 */
const appliedSettings = () => ({
  volumes: [SoundManager.bgMusicVolume, SoundManager.soundVolume],
  fps: stage.frameRate,
  savesPower: ViewManager.openPowerSaveMode,
});

// A missing field differs from a zero: "{}" gives 60 frames because zl is undefined, while
// unreadable text keeps the zero-filled record, with zl 0 and thus 30.
test.each([
  ["nothing, on a computer", "", { volumes: [100, 100], fps: 60, savesPower: false }],
  [
    "a complete record",
    '{"sound":{"1":0,"2":40},"zl":0,"sd":1}',
    { volumes: [0, 40], fps: 30, savesPower: false },
  ],
  ["a record without volumes", "{}", { volumes: [100, 100], fps: 60, savesPower: true }],
  ["only one of the volumes", '{"sound":{"2":7},"sd":1}', { volumes: [100, 7], fps: 60, savesPower: false }],
  ["invalid JSON", "{sound", { volumes: [100, 100], fps: 30, savesPower: true }],
  ["null", "null", { volumes: [100, 100], fps: 30, savesPower: true }],
])("if the device has stored %s, the right settings apply", (_case, text, expected) => {
  FileCacheManager.setStringForKey("game_setting", text, false, true);
  ModelManager.SettingModel.init();
  expect(appliedSettings()).toEqual(expected);
});

test("saved settings also apply to the next account, and the time limits per frame follow the frame rate", async () => {
  const settings = ModelManager.SettingModel;
  const sound = { [SoundKind.Music]: 35, [SoundKind.Effects]: 100 };
  Object.assign(settings.data, { sound, zl: 1, sd: 1, scene: 0 });
  settings.saveSettingData();
  await client.enter("another");
  expect(appliedSettings()).toEqual({ volumes: [35, 100], fps: 60, savesPower: false });
  // Scene was saved as 0, but reading always sets it to 1.
  expect(ModelManager.SettingModel.data.scene).toBe(1);
  // At 60 frames per second a frame has floor(1000 / 60) = 16 ms. Skeletons stay at 30 updates per
  // second on this device.
  expect([RedUpdateManager.frameTime, SpineObj.defaultFramerate]).toEqual([16, 1 / 30]);
});
