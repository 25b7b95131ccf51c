/*
 * Provides two pop-up windows, one listing the chances of each quality and one for renaming a set,
 * and two helpers that the main window uses too. The chances are filled in once from the model. A
 * typed name passes the check for spaces, then `BanTextUtil`, then the model's request, and the
 * window closes on the reply.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  BanTextUtil,
  BindManager,
  DynamicConfigData,
  ModelManager,
  PathConfiger,
  playEffect,
  RollTips,
  windowOf,
} from "#game";
import type { UIComponent } from "#uikit";
import { MAX_SCHEME_NAME_LENGTH } from "./sharedWithServer";

const BANNER_SCALE = 3;

export const playBannerEffect = (holder: UIComponent) =>
  playEffect(holder, "Spine/role/zhanqi", "stand", true).setScale(BANNER_SCALE, BANNER_SCALE);

export function inColorOf(quality: number, text?: string) {
  const { color, name } = DynamicConfigData.t_Color[quality];
  return StringUtil.format(DynamicConfigData.Desc.common_color, color, text ?? name);
}

/** Chances of each quality, at the current level and at the next. */
export class ContractHelpView extends windowOf("Contract/ContractHelpView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ContractModel: model } = ModelManager;
    const { contract_help1, contract_help2 } = DynamicConfigData.Desc;
    const { txtlv, txtnextlv, arrow, list } = this.ui;
    const next = model.weightsAt(model.level + 1);
    playBannerEffect(this.ui.camp.ui.buildModel);
    this.play("ContractHelp_show");
    txtlv.text = contract_help1 + model.level;
    txtnextlv.text = contract_help2 + (model.level + 1);
    // No weights for the following level means that the current one is the last, so the arrow and
    // the second heading are hidden.
    txtnextlv.visible = arrow.visible = next.length > 0;
    // Weights are hundredths of a percent: 1250 shows 12.5%. The next level's weight is found by
    // index, so both levels must list the qualities in the same order.
    list.fill(model.weightsAt(model.level), ({ ui }, { quality, weight }, index) => {
      ui.frame.url = PathConfiger.getItemFrame(quality);
      ui.txtquality.text = inColorOf(quality);
      ui.title.text = `${weight / 100}%`;
      ui.dest.text = next[index] ? `${next[index].weight / 100}%` : "";
    });
  }
}

export class ContractNameEditView extends windowOf("Contract/ContractNameEditView") {
  declare _args: { id: number };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const input = BindManager.bindTextInput(this.ui.edittext);
    input.setMaxLength(MAX_SCHEME_NAME_LENGTH);
    this.ui.Btn.addClickListener(() => this.submit(input.getText()));
  }

  private submit(name: string) {
    if (/\s/.test(name)) return RollTips.show(DynamicConfigData.Desc.Roll_Tip1);
    BanTextUtil.ifAllowed(
      name,
      this.whileOpen(() => this.rename(name)),
    );
  }

  private rename(name: string) {
    const close = this.whileOpen(() => this.closeView());
    // The message is shown on any successful reply; only the closing goes through `whileOpen`.
    ModelManager.ContractModel.reqChangeName(this._args.id, name, () => {
      RollTips.show(DynamicConfigData.Desc.Roll_Tip2);
      close();
    });
  }
}
