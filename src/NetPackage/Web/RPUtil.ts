/*
 * Gathers device, build and screen values and merges the device and screen ones into the
 * parameters of a web request. Most device getters return constants, while the rest read the
 * globals, a class of a later bundle or the window at each call. `fillCommonInfos` calls the
 * getters and writes their results into the object it is given.
 */
import { globals } from "../../main/globals";
import { laterClasses } from "./start/classesOfLaterBundles";
import { getDeviceId } from "./start/deviceId";
import type { WebParams } from "./start/SignedHttpClient";

/** Device data for the web backend. A web page can't read most of it, so it sends fixed values. */
export class RPUtil {
  static getDeviceId = getDeviceId;
  static getDeviceModel = () => "1";
  /**
   * The arrow function delays the lookup until the call, so this class can load before `SDKUtil`
   * exists.
   */
  static getOsCode = () => laterClasses.SDKUtil.getOsType();
  static getOsVer = () => "1";
  static getNetType = () => "wifi";
  static getImeiOrIdfa = () => "unknow";
  static getPackageName = () => "unknow";
  static getCpuNum = () => 1;
  static getCpuModel = () => "unknow";
  static getRamSize = () => "-1";
  static getRomSize = () => "-1";
  static getTimeZone = () => "-1";
  static getGameId = () => globals.__GAME_ID__;
  static getGameVer = () => Number(globals.__SCRIPT_VERSION__);
  static getPlatform = () => laterClasses.AgentConfiger.getRealAgent();
  static getChannelId = () => globals.__CHANNEL_ID__;

  /** Of the window, in physical pixels; zeros without a screen. */
  static getResolution() {
    const { innerWidth = 0, innerHeight = 0, devicePixelRatio = 1 } = globalThis;
    // Rounding keeps the pixels whole: a width of 375 at a ratio of 1.5 is 562.5 and becomes 563.
    return {
      width: Math.round(innerWidth * devicePixelRatio),
      height: Math.round(innerHeight * devicePixelRatio),
    };
  }

  static getSreenWidth = () => RPUtil.getResolution().width;
  static getSscreenHeight = () => RPUtil.getResolution().height;

  static fillCommonInfos(params: WebParams) {
    // Changes and returns the caller's own object, and overwrites fields of the same names.
    return Object.assign(params, {
      deviceMac: RPUtil.getDeviceId(),
      deviceName: RPUtil.getDeviceModel(),
      deviceOsType: RPUtil.getOsCode(),
      deviceNetType: RPUtil.getNetType(),
      deviceOsVersion: RPUtil.getOsVer(),
      deviceId: RPUtil.getDeviceId(),
      deviceImeiOrIdfa: RPUtil.getImeiOrIdfa(),
      deviceScreenWidth: RPUtil.getSreenWidth(),
      deviceScreenHeight: RPUtil.getSscreenHeight(),
      deviceCpuAmount: RPUtil.getCpuNum(),
      deviceCpuModel: RPUtil.getCpuModel(),
      deviceRamSize: RPUtil.getRamSize(),
      deviceRomSize: RPUtil.getRomSize(),
    });
  }
}
