import { Dispatcher, LayerDepth, RollTipsUtil, ViewManager, viewOf } from "#core";
import { host } from "#host";
import { AgentConfiger } from "./AgentConfiger";
import { LoginDesc } from "./LoginDesc";

declare global {
  interface EventNames {
    ServiceCommit_testerTapped: [];
  }
}

/** Testers double the speed of fights with so many taps on the hidden spot. */
const TESTERS_TAPS = 20;

/** Names the account that answers players' questions. Where there is none, it leads to the form. */
export class ServiceCommitTipsView extends viewOf("LoginPackage/ServiceCommitTipsView") {
  override _rootDepth = LayerDepth.PopWindow;
  private taps = 0;

  override _initUI() {
    const { blackBg, frame, lbl_desc, btn_copy, btn_form, loader_test } = this.ui;
    const account = AgentConfiger.getService();
    this.setPages({ account: account ? "known" : "none" });
    lbl_desc.text = account;
    for (const wayOut of [blackBg, frame.ui.closeButton]) wayOut.addClickListener(() => this.closeView());
    btn_copy.addClickListener(async () => {
      if (await host.copyText(account)) RollTipsUtil.loginShow(LoginDesc.ServiceCommit_copied);
    });
    btn_form.addClickListener(() => {
      this.closeView();
      ViewManager.open("ServiceCommitView");
    });
    loader_test.addClickListener(() => {
      if (++this.taps === TESTERS_TAPS) Dispatcher.dispatchEvent("ServiceCommit_testerTapped");
    });
  }
}
