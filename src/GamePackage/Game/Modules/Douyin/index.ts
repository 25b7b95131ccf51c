/*
 * Registers the model and windows, and adds three home buttons whose visibility depends on
 * DouyinModel. The desktop button has a tap handler of its own, which asks the app for a shortcut
 * and claims the reward on success.
 */
import { homeButtonOf, homeButtons, ModelManager, registerFeature } from "#game";
import { host } from "#host";
import { LoginUtil, SDKUtil } from "#login";
import { DouyinModel } from "./DouyinModel";
import { DouyinView, FacebookView } from "./sideBarAndSocialPageViews";

const views = { DouyinView, FacebookView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { DouyinModel }, views });

function addToDesktop() {
  host.app?.addShortcut?.({
    // Claimed only when the app confirms; after a failure the button stays for another try.
    success: () => ModelManager.DouyinModel.reqGetReward2(),
    fail: (error) => console.warn("no shortcut", error),
  });
}

homeButtons.push(
  homeButtonOf("Douyin", "Douyin_door", {
    redType: "M_DOUYIN",
    checkShowFunc: () => ModelManager.DouyinModel.getIsOpen(),
  }),
  homeButtonOf("AddTable", "Douyin_desktop", {
    redType: "M_ADD_TABLE",
    checkShowFunc: () => ModelManager.DouyinModel.getTableIsOpen(),
    onTap: addToDesktop,
  }),
  homeButtonOf("Facebook", "MainUI_Facebook", {
    redType: "M_FACEBOOK",
    checkShowFunc: () =>
      !SDKUtil.isVerifyApp() && ModelManager.DouyinModel.getFacebookIsOpen() && LoginUtil.getFacebook() === 1,
  }),
);
