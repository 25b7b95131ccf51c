/** What a build must know before it has loaded anything. These values run against the sandbox. */
export const settings = {
  /** Patch scripts run only when the owner of this Ed25519 key has signed them. */
  patchKey: "a7c918c3fce4cfcf09f79840b0f21b55d4d56e93789f23ebf59fb08e51b872b7",
};
