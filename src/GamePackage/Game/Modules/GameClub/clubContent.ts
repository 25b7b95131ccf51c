import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

/**
 * A picture that the operators publish. `time` changes with each new picture. With `red_dot` 1, a red dot announces it.
 */
interface Banner {
  image_name?: string;
  red_dot?: number | string;
  time?: number | string;
}

export interface HotPost {
  /** Title of a news post. Missing if its picture says enough. */
  title?: string;
  head_image: string;
  author: string;
  image_name: string;
  post_id: string;
}

/** The operators' content for the platform's game club. */
interface ClubContent {
  gameCircleBanner?: Banner;
  officialAccountBanner?: Banner;
  qqGroupBanner?: Banner;
  homePage?: Banner;
  hotPost?: Banner & { list?: HotPost[] | Record<string, HotPost> };
}

export const clubContent = (): ClubContent => LoadingConfig.publicSetting?.data ?? {};

/**
 * Returns the time at which the operators have published a picture for the game club; `undefined` if no red dot should
 * announce it.
 */
export const newsTimeOf = (banner?: Banner) =>
  Number(banner?.red_dot) === 1 ? Number(banner?.time) : undefined;

/** A page loaded by https can only load pictures by https. */
export const pictureOf = (address = "") =>
  LoadingConfig.isHttps() ? address.replace("http://", "https://") : address;
