/*
 * Builds a list of buttons from a fixed table. A tap runs the entry's action and then shows its
 * name as a tip.
 */
import { LayerDepth, RollTipsUtil, viewOf } from "#core";
import { publish } from "#engine";
import { globals } from "../main/globals";
import { AgentConfiger } from "./AgentConfiger";

/**
 * The two release mode entries set the same global flag, so the last one tapped wins.
 * `openShareCode` has no counterpart here that turns it off.
 */
const switches = [
  { name: "testApi", label: "测试后台", turn: () => AgentConfiger.useTestApi() },
  { name: "realApi", label: "正式后台", turn: () => AgentConfiger.useRealApi() },
  { name: "releaseMode", label: "发布模式", turn: () => void (globals.__IS_RELEASE__ = true) },
  { name: "debugMode", label: "调试模式", turn: () => void (globals.__IS_RELEASE__ = false) },
  { name: "openShareCode", label: "分享码", turn: () => publish({ openShareCode: true }) },
];

/** Lets developers switch the web backend and the release mode, until the client restarts. */
export class GmTestView extends viewOf("LoginPackage/GmTestView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { blackbg, frame, list_btn } = this.ui;
    for (const closeTarget of [blackbg, frame.ui.closeButton])
      closeTarget.addClickListener(() => this.closeView());
    list_btn.fill(switches, (button, { name, label, turn }) => {
      button.text = label;
      button.addClickListener(() => {
        // Runs before the tip, so an action that throws shows none.
        turn();
        RollTipsUtil.loginShow(name);
      });
    });
  }
}
