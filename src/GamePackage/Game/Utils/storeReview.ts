/** The facade over the host's SDK; a plain page has none. */
const sdk = () => (globalThis as { SDKUtil?: { isVerifyApp(): boolean; isIos(): boolean } }).SDKUtil;

/** While a store looks at the client, what sells or gives away keeps out of sight. */
export const isStoreReview = () => sdk()?.isVerifyApp() ?? false;

export const isIosReview = () => isStoreReview() && sdk()!.isIos();
