/*
 * Puts a rank tier's icon and name on whichever of the four title layouts it is bound to.
 */
import { binderOf, PathConfiger } from "#game";

/** For the ladder and the cross-server contest. */
export class RankTierTitle extends binderOf(
  "Arena/DanTitle",
  "Arena/DanTitleBanner",
  "Arena/DanTitleLine",
  "Arena/DanTitleScene",
) {
  protected show(icon: string | number, name: string) {
    this.ui.iconLoader.url = PathConfiger.getArenaTitlePath(icon);
    this.ui.txt_rank.text = name;
  }
}
