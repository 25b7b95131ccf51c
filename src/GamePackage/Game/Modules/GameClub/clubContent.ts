import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

/** A picture that the operators show. `time` changes with it, and `red_dot` 1 tells players of that. */
interface Banner {
  image_name?: string;
  red_dot?: number | string;
  time?: number | string;
}

export interface HotPost {
  /** Its picture may tell enough. */
  title?: string;
  head_image: string;
  author: string;
  image_name: string;
  post_id: string;
}

/** What the operators show in the game's club. */
interface ClubContent {
  gameCircleBanner?: Banner;
  officialAccountBanner?: Banner;
  qqGroupBanner?: Banner;
  homePage?: Banner;
  hotPost?: Banner & { list?: HotPost[] | Record<string, HotPost> };
}

export const clubContent = (): ClubContent => LoadingConfig.publicSetting?.data ?? {};

/** The time of what is new, or nothing to tell of. */
export const newsOf = (banner?: Banner) => (Number(banner?.red_dot) === 1 ? Number(banner?.time) : undefined);

/** Pages that were loaded by https can't show others. */
export const pictureOf = (address = "") =>
  LoadingConfig.isHttps() ? address.replace("http://", "https://") : address;
