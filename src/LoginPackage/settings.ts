/** What the login of a build must know. */
export const settings = {
  /** Where uploaded portraits lie, with a slash at the end. */
  portraits: "https://portraits.furnace-and-heroes.example/",
  privacyPolicy: "https://www.furnace-and-heroes.example/privacy.html",
  /** The account that answers players' questions, where a screen names one. */
  customerService: "",
  /** The game server for network tests; developers only. */
  netTestServer: "localhost",
};
