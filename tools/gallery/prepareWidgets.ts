/*
 * Sets up the game's configuration and models while it is being imported, then fills sheets on
 * request. The top-level `await` holds importers back until the setup is done.
 */
import { ConfigManager, StringUtil } from "#core";
import { DynamicConfigData, ModelManager, MoneyType } from "#game";
import type { UIObject } from "#uikit";
import "../../src/GamePackage/bundle";
import { sheets } from "../../src/GamePackage/Game/Modules/Gallery/widgetGalleryPages";

await new Promise<void>((loaded) => ConfigManager.initConfig("config", () => {}, loaded));
StringUtil.Desc = DynamicConfigData.Desc;
ModelManager.init();
ModelManager.PlayerModel.updateMoney(MoneyType.Gold, 864_000);
ModelManager.PlayerModel.updateMoney(MoneyType.Diamond, 3280);

/** A sheet is a page with shared widgets in various states. */
export function fillSheet(sheet: UIObject, name: string) {
  // A name without a sheet leaves `sheet` as it is.
  (sheets as Record<string, (sheet: never) => void>)[name]?.(sheet as never);
}
