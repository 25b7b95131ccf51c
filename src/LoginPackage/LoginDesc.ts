import { publish } from "#engine";

/** Texts that are needed before the game's own are loaded. Filled by `LoginMain`. */
export const LoginDesc = {} as LoginTexts;

declare global {
  interface PublishedClasses {
    LoginDesc: LoginTexts;
  }
}

publish({ LoginDesc });
