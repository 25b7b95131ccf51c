/*
 * Opens the guild's talent window and registers it together with its model. The window sets the
 * two tab titles and hands the rest to the shared talent tree, which works on GuildScienceModel.
 */
import { LayerDepth } from "#core";
import { BindManager, DynamicConfigData, ModelManager, registerFeature } from "#game";
import { guildWindowOf } from "../Guild/guildWindowParts";
import { GuildScienceModel } from "./GuildScienceModel";

/** Two talent trees, paid for with currency earned in the guild. */
class GuildScienceView extends guildWindowOf("Talent/GuildScienceView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { tree } = this.ui;
    const { guildScience_basic, guildScience_advanced, help_guildScienceDesc } = DynamicConfigData.Desc;
    tree.ui.btn_tab1.text = guildScience_basic;
    tree.ui.btn_tab2.text = guildScience_advanced;
    // The keys 1 and 2 of the backgrounds are the tree numbers used in the model's treeSettings.
    BindManager.bindTalentTree(tree).setData(ModelManager.GuildScienceModel, help_guildScienceDesc, {
      1: "Bg/guildScience.jpg",
      2: "Bg/guildScience_2.jpg",
    });
  }
}

const views = { GuildScienceView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GuildScienceModel }, views });
