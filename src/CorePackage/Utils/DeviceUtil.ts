/*
 * Derives the operating system from the host's kind or, failing that, its user agent; the first
 * matching check decides.
 */
import { host } from "#host";

export enum OsType {
  Ios = 1,
  Android = 2,
  Other = 3,
}

export class DeviceUtil {
  static getOsType() {
    if (host.kind === "ios") return OsType.Ios;
    if (host.kind === "android") return OsType.Android;
    // Must precede the next check, which would take desktop Linux for Android.
    if (host.kind === "browser" && !/Mobi|Android|\(i/.test(host.userAgent)) return OsType.Other;
    if (/Android|Linux/.test(host.userAgent)) return OsType.Android;
    if (/\(i[^;]+;( U;)? CPU.+Mac OS X/.test(host.userAgent)) return OsType.Ios;
    return OsType.Other;
  }
}
