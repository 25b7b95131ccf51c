/** What each build of the client is told: addresses, keys, ids. These values run against the sandbox. */
export const settings = {
  /** Signs requests to the web backend, which checks them with the same key. */
  signingKey: "sandbox-key-1",
  /** The product, as the backend's gift codes know it. */
  giftCodeProject: "p7",
  /** The product, as the backend's identity check knows it. */
  identityProject: "rq4",
  /** Where the publisher collects what players write in the chat; empty, nothing is reported. */
  chatLogAddress: "",
  /** The game's id at the publisher, for chat reports. */
  publisherGameId: "1",
  /** The store channel's id at the publisher, for chat reports. */
  publisherChannelId: "1",
  /** The app's name in its store, for chat reports. */
  packageName: "sandbox",
};
