import { BaseModel, FileCacheManager, OsType, SoundManager, SpineObj, ViewManager } from "#core";
import { ModelManager, RedManager, RedUpdateManager } from "#game";
import { host } from "#host";
import { FileDataType, SDKUtil } from "#login";
import { globals } from "../../../../main/globals";
import { stage } from "../../../../main/stage";

declare global {
  interface Models {
    SettingModel: SettingModel;
  }
  interface RedDots {
    V_MAINUIROLE: true;
  }
}

export enum SoundKind {
  Music = 1,
  Effects = 2,
}

/** Stored on the device, shared by all accounts. */
export interface GameSetting {
  /** 0 evening, 1 morning. No screen changes with it yet, and reading the stored settings resets it to 1. */
  scene: number;
  /** In percent. */
  sound: Record<SoundKind, number>;
  minMap?: number;
  /** 1 if the screen may shake and flash. */
  blink?: number;
  /** Frame rate: 0 for 30 frames per second, otherwise 60. */
  zl?: number;
  /** 0: the power-saving screen opens when the player is inactive; 1: it doesn't. */
  sd?: number;
  sp?: number;
}

const [LOW_FPS, HIGH_FPS] = [30, 60];
const SEEN_KEY = "MainUIRoleRed";

const fullVolumes = () => ({ [SoundKind.Music]: 100, [SoundKind.Effects]: 100 });
const zeroFilled = (): GameSetting => ({
  scene: 1,
  sound: fullVolumes(),
  minMap: 0,
  blink: 0,
  zl: 0,
  sd: 0,
  sp: 0,
});
const isWeChatOnIos = () => host.kind === "wechat" && globals.ENGINE_WECHAT_SYS === "ios";

/** The settings windows change `data`, apply it at once, and save it when they close. */
export class SettingModel extends BaseModel {
  data = zeroFilled();
  settingFps = LOW_FPS;
  settingFrameTime = Math.floor(1000 / LOW_FPS);

  override init() {
    this.resetData();
    this.readSettingData();
  }

  resetData() {
    this.data = zeroFilled();
  }

  readSettingData() {
    const text = FileCacheManager.getStringForKey(FileDataType.SETTING, "", false, true);
    this.data = text ? (parseSettings(text) ?? this.data) : forThisDevice();
    this.updateSound(SoundKind.Music);
    this.updateSound(SoundKind.Effects);
    this.updateZL();
    ViewManager.openPowerSaveMode = !this.data.sd;
  }

  saveSettingData() {
    FileCacheManager.setStringForKey(FileDataType.SETTING, JSON.stringify(this.data), false, true);
  }

  updateSound(kind: SoundKind) {
    if (kind === SoundKind.Music) SoundManager.setBgMusicVolume(this.data.sound[kind]);
    else SoundManager.setSoundVolume(this.data.sound[kind]);
  }

  updateZL() {
    this.updateSD();
  }

  /** Applies the frame rate of the game and of skeletons. */
  updateSD() {
    const { zl, sd } = this.data;
    const fps = zl === 0 && !SDKUtil.isVerifyApp() ? LOW_FPS : HIGH_FPS;
    if (isWeChatOnIos()) host.app?.setPreferredFramesPerSecond?.(fps);
    stage.frameRate = fps;
    this.settingFps = fps;
    this.settingFrameTime = RedUpdateManager.frameTime = Math.floor(1000 / fps);
    SpineObj._triggerDropFramerate_ = 1 / fps / SpineObj.triggerDropFrameratePct;
    // Only strong devices that don't save power update skeletons in all 60 frames.
    const isStrong =
      host.kind === "wechat" && globals.ENGINE_WECHAT_SYS !== "android" && SDKUtil.isHighPerMode() === 1;
    SpineObj.defaultFramerate = fps === HIGH_FPS && !(isStrong && sd !== 0) ? 1 / LOW_FPS : 0;
  }

  /** @published */
  useMinMapMode() {
    return (this.data.minMap ?? 0) >= 1;
  }

  updateSettingRed() {
    RedManager.updateValue(
      "V_MAINUIROLE",
      FileCacheManager.getStringForKey(SEEN_KEY, "0", false, true) === "0",
    );
  }

  /** @published */
  clearSettingRed() {
    FileCacheManager.setStringForKey(SEEN_KEY, "1", false, true);
    RedManager.updateValue("V_MAINUIROLE", false);
  }

  /** @published */
  openSceneSetting() {
    const { userid } = ModelManager.PlayerModel;
    if (ModelManager.GuideModel.IsGuiding()) return;
    const wasAsked = FileCacheManager.getStringForKey(`SceneModeSettingView${userid}`, "0") !== "0";
    if (userid && !wasAsked && this.data.scene === 0) ViewManager.open("SceneModeSettingView");
  }
}

function parseSettings(text: string): GameSetting | undefined {
  try {
    const record = JSON.parse(text);
    if (typeof record !== "object" || record === null || Array.isArray(record)) return undefined;
    return { ...record, scene: 1, sound: { ...fullVolumes(), ...record.sound } };
  } catch {
    return undefined;
  }
}

function forThisDevice(): GameSetting {
  const isWeak = (SDKUtil.isIos() && !SDKUtil.isHighPerMode()) || isWeChatOnIos();
  const isPhone = [OsType.Ios, OsType.Android].includes(SDKUtil.getOsType());
  return { ...zeroFilled(), blink: 1, zl: isWeak ? 0 : 1, sd: isPhone ? 0 : 1, sp: 30 };
}
