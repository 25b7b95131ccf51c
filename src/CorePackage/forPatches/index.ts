import { md5 } from "js-md5";
import { Component, registerComponent } from "#engine";
import { AudioEngine } from "./AudioEngine";
import { DownloadInfoManager } from "./DownloadInfoManager";
import { ResourceManager } from "./ResourceManager";

// Components that only patch scripts use: they may add them to a node, and set their properties.
class AudioComponent extends Component {}
class SchedulerComponent extends Component {}
for (const kind of [AudioComponent, SchedulerComponent]) registerComponent(kind);

/** Returns the MD5 hash of a text. */
class Md5Util {
  static md5 = md5;
}

/** Classes that only patch scripts use. */
export const forPatches = {
  AudioComponent,
  AudioEngine,
  DownloadInfoManager,
  Md5Util,
  ResourceManager,
  SchedulerComponent,
};
