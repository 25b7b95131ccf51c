import type { VersionRecord } from "./LoadingConfig";

export interface ContentAddresses {
  /** Folder of the file lists. */
  lists: string;
  /** Folder of the files themselves. */
  files: string;
}

interface Labels {
  contentHost: string;
  reviewContentHost: string;
}

/** A build under a store's review plays with files of its own. The backend says so as a number or as text. */
export const isUnderReview = ({ verifyApp }: VersionRecord) => [1, 3].includes(Number(verifyApp));

/** Where the content server keeps what; the version record names a folder below the lists. Throws without one. */
export function contentAddresses(record: VersionRecord, isSecure: boolean, labels: Labels): ContentAddresses {
  const { resUrl } = record;
  if (!resUrl) throw new Error("the version record names no content server");
  const pieces = (isSecure ? resUrl.replace(/^http:/, "https:") : resUrl).split("/");
  const folder = (last: number) => pieces.slice(0, last).join("/");
  const ofHost = (address: string) =>
    isUnderReview(record) ? address.replace(labels.contentHost, labels.reviewContentHost) : address;
  return { lists: ofHost(`${folder(-2)}/`), files: ofHost(`${folder(-3)}/GameAssets/`) };
}
