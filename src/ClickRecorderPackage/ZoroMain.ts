import { AlertUtil, pathOfClick, RollTipsUtil } from "#core";
import { Component } from "#engine";
import { UIRoot } from "#uikit";
import { settings } from "../settings";
import { ClickRecorder } from "./ClickRecorder";

const START = "开始录制";

/** Asks the tester whether to record, and then sends the taps to the recording server. */
export class ZoroMain extends Component {
  private recorder?: ClickRecorder;

  initZoroSDk() {
    this.recorder = new ClickRecorder(settings.clickRecorder);
  }

  showZoroSDk() {
    AlertUtil.show({
      text: "录制器初始化...",
      type: "yes_no",
      noClose: "yes",
      lock: true,
      yesText: "开启回放",
      noText: START,
      onNo: () => this.startRecord(),
    });
  }

  /** The client itself never ends the recording. */
  startRecord() {
    UIRoot.instance.stage.touches.watchers.add((kind, touch) => {
      const path = kind === "click" && pathOfClick(touch);
      if (path) this.recorder?.record_step(0, Date.now(), path, 0, 0);
    });
    this.recorder?.record_start();
    RollTipsUtil.show(START);
  }
}
