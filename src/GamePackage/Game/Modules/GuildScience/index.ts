import { LayerDepth } from "#core";
import { BindManager, DynamicConfigData, ModelManager, registerFeature } from "#game";
import { guildWindowOf } from "../Guild/guildWindows";
import { GuildScienceModel } from "./GuildScienceModel";

/** The guild's library: a tree of talents that is paid with what one does for the guild. */
class GuildScienceView extends guildWindowOf("Talent/GuildScienceView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { tree } = this.ui;
    tree.ui.btn_tab1.text = "基础传功";
    tree.ui.btn_tab2.text = "高级传功";
    BindManager.bindTalentTree(tree).setData(
      ModelManager.GuildScienceModel,
      DynamicConfigData.Desc.help_guildScienceDesc,
      { 1: "Bg/guildScience.jpg", 2: "Bg/guildScience_2.jpg" },
    );
  }
}

const views = { GuildScienceView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GuildScienceModel }, views });
