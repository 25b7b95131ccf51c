/*
 * Gathers the classes that are meant for patch scripts into one object, which `published.ts`
 * spreads into everything it publishes.
 */
import { md5 } from "js-md5";
import { Component, registerComponent } from "#engine";
import { AudioEngine } from "./AudioEngine";
import { DownloadInfoManager } from "./DownloadInfoManager";
import { ResourceManager } from "./ResourceManager";
import { TableUtil } from "./TableUtil";

// Patch scripts may add them to a node.
class AudioComponent extends Component {}
class SchedulerComponent extends Component {}
for (const kind of [AudioComponent, SchedulerComponent]) registerComponent(kind);

class Md5Util {
  /**
   * Scripts call the library's function as `Md5Util.md5(...)`.
   */
  static md5 = md5;
}

export const forPatches = {
  AudioComponent,
  AudioEngine,
  DownloadInfoManager,
  Md5Util,
  ResourceManager,
  SchedulerComponent,
  TableUtil,
};
