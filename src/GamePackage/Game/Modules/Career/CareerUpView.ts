import { type SpineObj, StringUtil, UICacheManager, type View } from "#core";
import { DynamicConfigData, playEffect, SpineUtil, windowOf } from "#game";
import { appearanceInCareer, newSkillOf } from "./careers";

export interface CareerChange {
  isUp: boolean;
  fromCareer: number;
  toCareer: number;
}

/** Seconds until the light hides the old hero, and until the window closes even if the effect doesn't end. */
const VANISH_DELAY = 2.3;
const TIME_LIMIT = 5;
const TERRACE = "Bg/career_terrace.jpg";
const LIGHT = "Spine/UI/p7_juese_jinjie01";

/**
 * Called while the player is still choosing. Otherwise the window, which waits for its background, would open late, and
 * the old hero could disappear before the light is loaded.
 */
export function preloadCareerUpEffects({ SymbolId }: View) {
  UICacheManager.load(SymbolId, TERRACE, "texture", () => {});
  UICacheManager.load(SymbolId, LIGHT, "skeleton", () => {});
}

/** The old hero disappears in a light, and the new one appears from it. */
export class CareerUpView extends windowOf("Career/CareerUpView") {
  declare _args: CareerChange;
  protected override backgroundPath = TERRACE;
  private figure?: SpineObj;

  private readonly vanish = () => this.figure?.setVisible(false);

  override _initUI() {
    this.ui.scene.url = this.backgroundPath;
    this.scheduleOnce(() => this.closeView(), TIME_LIMIT);
    this.scheduleOnce(this.vanish, VANISH_DELAY);
    this.showCareer(this._args.fromCareer);
    const effect = playEffect(this.ui.effect, LIGHT, "fx_up");
    effect.setCompleteListener((animation) => {
      if (animation === "fx_down") return this.closeView();
      this.unschedule(this.vanish);
      this.showCareer(this._args.toCareer);
      playEffect(this.ui.rays, LIGHT, "fx_rays", true);
      this.play("named");
      effect.setAnimation(0, "fx_down", false);
    });
  }

  private showCareer(id: number) {
    const { Desc, t_Career } = DynamicConfigData;
    const newSkill = newSkillOf(t_Career[id]);
    this.ui.txt_name.text = t_Career[id].name;
    this.ui.txt_gift.text = newSkill ? StringUtil.format(Desc.career_newGift, newSkill.skillName) : "";
    this.figure?.destroy();
    this.figure = SpineUtil.createPlayerObj(this.ui.figure, "stand", id, appearanceInCareer(t_Career[id]));
  }
}
