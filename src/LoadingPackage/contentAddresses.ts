import type { VersionRecord } from "./LoadingConfig";

export interface ContentAddresses {
  /** URL of the folder with the file lists. */
  lists: string;
  files: string;
}

interface Labels {
  contentHost: string;
  reviewContentHost: string;
}

/** Builds under review use their own content. The backend sends `verifyApp` as a number or as text. */
export const isUnderReview = ({ verifyApp }: VersionRecord) => [1, 3].includes(Number(verifyApp));

export function contentAddresses(record: VersionRecord, isSecure: boolean, labels: Labels): ContentAddresses {
  const { resUrl } = record;
  if (!resUrl) throw new Error("the version record names no content server");
  const pieces = (isSecure ? resUrl.replace(/^http:/, "https:") : resUrl).split("/");
  const folder = (last: number) => pieces.slice(0, last).join("/");
  const withReviewHost = (address: string) =>
    isUnderReview(record) ? address.replace(labels.contentHost, labels.reviewContentHost) : address;
  return { lists: withReviewHost(`${folder(-2)}/`), files: withReviewHost(`${folder(-3)}/GameAssets/`) };
}
