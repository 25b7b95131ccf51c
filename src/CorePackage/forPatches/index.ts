import { md5 } from "js-md5";
import { Component, registerComponent } from "#engine";
import { AudioEngine } from "./AudioEngine";
import { DownloadInfoManager } from "./DownloadInfoManager";
import { ResourceManager } from "./ResourceManager";

// Nothing in the game needs these components: scripts may add them to a node, and give them members.
class AudioComponent extends Component {}
class SchedulerComponent extends Component {}
for (const kind of [AudioComponent, SchedulerComponent]) registerComponent(kind);

/** The digest of a text. */
class Md5Util {
  static md5 = md5;
}

/** What only patch scripts use of the framework. */
export const forPatches = {
  AudioComponent,
  AudioEngine,
  DownloadInfoManager,
  Md5Util,
  ResourceManager,
  SchedulerComponent,
};
