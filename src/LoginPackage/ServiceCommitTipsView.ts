import { Dispatcher, LayerDepth, ViewManager, viewOf } from "#core";
import { AgentConfiger } from "./AgentConfiger";
import { copyAndTell } from "./copyAndTell";
import { LoginDesc } from "./LoginDesc";

declare global {
  interface EventNames {
    ServiceCommit_testerTapped: [];
  }
}

/** On a hidden spot. They turn on fights at double speed. */
const TESTERS_TAPS = 20;

/** Shows the contact for customer service. Without one, its button opens the problem form. */
export class ServiceCommitTipsView extends viewOf("LoginPackage/ServiceCommitTipsView") {
  override _rootDepth = LayerDepth.PopWindow;
  private taps = 0;

  override _initUI() {
    const { blackBg, frame, lbl_desc, btn_copy, btn_form, loader_test } = this.ui;
    const account = AgentConfiger.getService();
    this.setPages({ account: account ? "known" : "none" });
    lbl_desc.text = account;
    for (const closeTarget of [blackBg, frame.ui.closeButton])
      closeTarget.addClickListener(() => this.closeView());
    btn_copy.addClickListener(() => copyAndTell(account, LoginDesc.ServiceCommit_copied));
    btn_form.addClickListener(() => {
      this.closeView();
      ViewManager.open("ServiceCommitView");
    });
    loader_test.addClickListener(() => {
      if (++this.taps === TESTERS_TAPS) Dispatcher.dispatchEvent("ServiceCommit_testerTapped");
    });
  }
}
