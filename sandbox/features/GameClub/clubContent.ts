import { botAvatars } from "../Appearance/botAvatars";

/**
 * To announce a new picture with a red dot, change the `time` of `gameCircleBanner`; that of the other banners has no
 * effect.
 */
const banner = (name: string, time = 1) => ({ image_name: `UI/GameClub/${name}.png`, red_dot: 1, time });

const post = (id: number, author: string, title: string) => ({
  title,
  head_image: `Icon/appearance/${botAvatars[id].icon}.png`,
  author,
  image_name: `UI/GameClub/post${id}.png`,
  post_id: `post-${id}`,
});

export const clubContent = {
  gameCircleBanner: banner("newcomers"),
  officialAccountBanner: banner("official"),
  homePage: banner("activities"),
  hotPost: {
    list: [
      post(1, "拾柴人", "坐骑怎么喂，长得最快"),
      post(2, "半山听雨", "今晚放风筝，山坡见"),
      post(3, "炉边老猫", "新人第一天，先做这五件事"),
    ],
    red_dot: 1,
    time: 1,
  },
};
