import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

/** `time` changes with each new picture. Unless `red_dot` is 1, no red dot announces it. */
interface Banner {
  image_name?: string;
  red_dot?: number | string;
  time?: number | string;
}

export interface HotPost {
  /** Missing if the picture says enough. */
  title?: string;
  head_image: string;
  author: string;
  image_name: string;
  post_id: string;
}

/** Published by the operators. */
interface ClubContent {
  gameCircleBanner?: Banner;
  officialAccountBanner?: Banner;
  qqGroupBanner?: Banner;
  homePage?: Banner;
  hotPost?: Banner & { list?: HotPost[] | Record<string, HotPost> };
}

export const clubContent = (): ClubContent => LoadingConfig.publicSetting?.data ?? {};

export const newsTimeOf = (banner?: Banner) =>
  Number(banner?.red_dot) === 1 ? Number(banner?.time) : undefined;

/** A page loaded by https can only load pictures by https. */
export const pictureOf = (address = "") =>
  LoadingConfig.isHttps() ? address.replace("http://", "https://") : address;
